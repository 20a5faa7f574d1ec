/*
 * Runs as one coroutine from spawn to end: it waits for the player's turn, takes the completed
 * cards from the board it finds, and moves them one after the other into the slots. Two guards do
 * the clean-up when their scope is left, be it by success, error or cancellation. One ends the
 * interaction, the other returns the cards to their former parents.
 */
#include "game/investigation/trial/hud/TrialHudArrangerInAdv.h"

#include "game/investigation/trial/TrialInteraction.h"
#include "game/investigation/trial/board/TrialSelectionItem.h"
#include "game/investigation/trial/board/TrialSelectionProp.h"
#include "game/investigation/trial/hud/TrialHudArranger.h"
#include "game/menus/MenuFeedback.h"
#include "host/base/Log.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/frame/EachFrameFor.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"
#include "host/tweens/TransformTweens.h"

namespace Fennic::Velin::Props::Inspection {
namespace {

constexpr float HopSeconds = 0.5f;
constexpr float HopHeight = 0.2f;  // metres
// For a card that starts at 0 this is a full turn and a quarter, 360 + 90 degrees, about the x
// axis.
constexpr glm::vec3 Somersault{-450, 0, 0};
constexpr float SecondsToLandingCue = 0.5f;
constexpr float SecondsOnShow = 1;

Host::Task<> PlayLandingCueAsync(Host::CancellationToken token) {
    co_await Host::Delay(SecondsToLandingCue, token);
    Solvane::PlayMenuCue("SE_cmn_UIevidence_on");
}

/// The card hops, and then flies for a second. Each step starts from where it is, so it arrives early and settles.
Host::Task<> MoveAsync(Host::Ref<Host::Transform> card, Host::Ref<Host::Transform> slot,
                       Host::CancellationToken token) {
    Solvane::PlayMenuCue("SE_cmn_UIoperation_20");
    co_await Host::Sequence()
        .Append(Host::TweenPositionAlong(card, Host::Axis::Up, card->Position().y + HopHeight, HopSeconds))
        .Join(Host::TweenLocalEulerAngles(card, Somersault, HopSeconds))
        .Async(token, Host::OnCancel::StopAndThrow);

    // Is not awaited, so the cue sounds halfway through the flight of one second.
    PlayLandingCueAsync(token).Forget();
    const auto fly = [&](float progress) {
        const float share = Host::Clock::FrameShare(progress);
        card->SetPose({Host::Lerp(card->Position(), slot->Position(), share),
                       Host::Nlerp(card->Rotation(), slot->Rotation(), share)});
        card->SetLocalScale(Host::Lerp(card->LocalScale(), slot->LocalScale(), share));
    };
    co_await Host::EachFrameFor(1, fly, token);
    // The flight may leave a small distance to go. As a child with an empty local pose, the card
    // stands exactly in its slot.
    card->SetParent(slot);
    card->SetLocalPose({});
}

}  // namespace

Host::Task<> TrialHudArrangerInAdv::PlayOnSpawnAsync(Token despawned) {
    co_await TrialInteraction::WaitForPlayersTurnAsync(despawned);

    // A cancelled wait ends a frame late, when the next interaction may have begun. So a despawn acts at once.
    const Host::Subscription endingEarly = despawned.Register([] { TrialInteraction::End(0); });
    // Covers a normal end, a missing board and a board that vanishes during the flight. After a
    // despawn the callback above has already ended the interaction, and a second `End` could hit
    // the next one.
    const Host::Finally ending([&] {
        if (!despawned.IsCancelled()) {
            TrialInteraction::End(0);
        }
    });
    const auto board = Host::SceneObject::FindFirst<TrialSelectionProp>();
    if (!board) {
        co_return Host::Log::Error("There is no board whose cards could be handed over.", this);
    }
    // The cards come from the board, so the hand-over also stops when the board's lifetime ends.
    co_await HandOverAsync(board->CompleteItems(),
                           Host::CancellationSource::Linked(despawned, board->Lifetime()).Token());
}

Host::Task<> TrialHudArrangerInAdv::HandOverAsync(std::vector<Host::Ref<TrialSelectionItem>> cards, Token token) {
    for (const auto& slot : m_guideParent) {
        m_hudArranger->AddHud(slot);
    }
    m_hudArranger->UpdateHudPosition(-1);
    if (cards.size() > m_guideParent.size()) {
        Host::Log::Error(fmt::format("{} cards are too many for {} slots.", cards.size(), m_guideParent.size()), this);
    }

    // The board may play another round with its cards.
    std::vector<std::pair<Host::Ref<TrialSelectionItem>, Host::Ref<Host::Transform>>> moved;
    // Is declared after `moved`, so it runs while that list still exists. A card that is gone by
    // then, or whose parent is gone, is passed over.
    const Host::Finally givenBack([&] {
        for (const auto& [card, home] : moved) {
            if (card && home) {
                card->JoinWindow();
                card->SetEnabled(true);
                card->Place()->SetParent(home);
            }
        }
    });
    for (std::size_t i = 0; i < std::min(cards.size(), m_guideParent.size()); ++i) {
        // Is noted before the card is changed, so that a cancelled flight still gives it back.
        moved.emplace_back(cards[i], cards[i]->Place()->Parent());
        cards[i]->SplitWindow(Place());
        cards[i]->SetEnabled(false);
        co_await MoveAsync(cards[i]->Place(), m_guideParent[i], token);
    }
    co_await Host::Delay(SecondsOnShow, token);
    // Goes over all cards, also those without a slot: with 5 cards for 3 slots, three fly and five
    // disappear.
    for (const auto& card : cards) {
        card->Disappear();
    }
}

}  // namespace Fennic::Velin::Props::Inspection
