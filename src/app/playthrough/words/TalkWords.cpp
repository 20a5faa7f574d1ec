// Talking to townspeople.
#include "app/playthrough/SimulatedPlayer.h"
#include "app/playthrough/Words.h"
#include "engine/characters/SubQuestManager.h"
#include "engine/player/PlayerMath.h"
#include "engine/player/TrackingSpace.h"
#include "game/stealth_npc/npc/NPCTalkPanelController.h"
#include "game/stealth_npc/npc/NPCTalkProcessor.h"
#include "host/base/Math.h"
#include "host/interaction/Interactable.h"

namespace Fennic::Solvane {
namespace {

/// The touchable part of the partner's talk mark, while the mark is open.
Host::Ref<Host::Interactable> OpenMarkOf(const NPC::NPCTalkProcessor& partner) {
    // A mark that is still opening or closing counts as none, since only the state Opened passes.
    const auto mark = partner.Self()->GetBelow<NPC::NPCTalkPanelController>();
    const bool isOpen = mark && mark->State() == NPC::NPCTalkPanelController::FadeState::Opened;
    return isOpen ? mark->Self()->GetBelow<Host::Interactable>() : nullptr;
}

// The steps build on each other: come near, look at the partner, wait for the mark to open, touch
// it, and wait for the talk to begin. With a headset the hand does the touching, otherwise the
// mouse.
Host::Task<> TalkToAsync(std::string name) {
    constexpr float ChestHeight = 1.2f;  // metres
    constexpr float HandsReach = 1.1f;   // metres from the partner, from where a real hand reaches the mark
    const bool hasHeadset = static_cast<bool>(Host::SimulatedHeadset::Current());
    const glm::vec3 feet = co_await PositionOfAsync(name);
    // Flattened, so that the height of the head above the feet does not add to the distance.
    const glm::vec3 way = Velin::PlayerMath::Flat(feet - Velin::TrackingSpace::Head().Position());
    if (hasHeadset && glm::length(way) > HandsReach) {
        // He stops 1.1 metres short: from 3 metres away he walks 1.9. The length was tested above,
        // so normalize does not get a zero vector.
        co_await SimulatedPlayer::WalkToAsync(feet - glm::normalize(way) * HandsReach);
    }
    co_await SimulatedPlayer::LookAtAsync(feet + Host::Axis::Up * ChestHeight);
    const auto partner = FindNamed(name)->Self()->GetBelow<NPC::NPCTalkProcessor>();
    // The test for a partner comes first, as the lambda dereferences it. The mark is looked up
    // anew at each check, because it may open later.
    if (!partner || !co_await ComesTrueAsync([&] { return static_cast<bool>(OpenMarkOf(*partner)); })) {
        throw Host::TimeoutException(fmt::format("No talk mark opens. {} is {}.", name, WhereIs(*FindNamed(name))));
    }
    const glm::vec3 mark = OpenMarkOf(*partner)->Place()->Position();
    // The resting place is noted before the hand moves, as it could not be found out afterwards.
    const glm::vec3 handAtRest = Velin::TrackingSpace::RightHand().Position();
    if (hasHeadset) {
        co_await SimulatedPlayer::ReachAsync(Host::Hand::Right, mark);
    } else {
        co_await SimulatedPlayer::PointAtAsync(mark);
        co_await SimulatedPlayer::ClickAsync();
    }
    if (!co_await ComesTrueAsync([&] { return partner->Talking(); })) {
        throw Host::TimeoutException("He has touched the mark, but no talk begins.");
    }
    if (hasHeadset) {
        // The hand goes back only once the talk has begun, so that it does not leave the mark too
        // soon.
        co_await SimulatedPlayer::ReachAsync(Host::Hand::Right, handAtRest);
    }
}

Host::Task<> HearOutAsync() {
    constexpr int MostClicks = 100;
    constexpr double SecondsAfterClick = 0.2;
    // The loop asks before each click, so without a talk nothing is clicked. After 100 clicks,
    // with 0.2 seconds of waiting each and so at least 20 seconds in all, a talk that still goes
    // on is given up.
    for (int click = 0; SubQuest::SubQuestManager::Instance()->IsNPCTalking(); ++click) {
        if (click == MostClicks) {
            throw Host::TimeoutException("The talk does not end.");
        }
        co_await SimulatedPlayer::ClickAsync();
        // The pause lets the game act on the click before the loop asks again whether the talk
        // goes on.
        co_await SimulatedPlayer::WaitAsync(SecondsAfterClick);
    }
}

}  // namespace

void AddTalkWords(Words& words) {
    words.AddDeed("talk to", TalkToAsync);
    words.AddDeed("hear out", [](Arguments) { return HearOutAsync(); });
}

}  // namespace Fennic::Solvane
