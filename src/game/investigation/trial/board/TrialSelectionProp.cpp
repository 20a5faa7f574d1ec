// The board's modes, its phases, and the judgement of a card.
#include "game/investigation/trial/board/TrialSelectionProp.h"

#include "game/investigation/trial/TrialInteraction.h"
#include "game/investigation/trial/board/TrialHoloModelController.h"
#include "game/investigation/trial/board/TrialSelectionItem.h"
#include "game/investigation/trial/board/TrialSelectionTarget.h"
#include "game/menus/MenuFeedback.h"
#include "host/base/Log.h"
#include "host/base/Math.h"
#include "host/content/Assets.h"
#include "host/frame/Waits.h"
#include "host/objects/Transform.h"
#include "host/tweens/TransformTweens.h"

namespace Fennic::Velin::Props::Inspection {
namespace {

using Solvane::PlayMenuCue;

constexpr const char* PhaseCue = "SE_cmn_UIprosecute_on";
constexpr double SecondsBeforeReady = 0.2;
constexpr double SecondsBeforeSuccess = 0.5;

// With this preset one holo model makes room for the others.
constexpr std::string_view SubjectPreset = "Velin/Data/TrialSelectPreset_Ch01_subject";
constexpr std::string_view AsideModel = "DoctorHouseBasement";
constexpr float AsideX = -5;
constexpr float AsideSeconds = 0.5f;

}  // namespace

void TrialSelectionProp::OnEntityPropAwake() {
    // Recorded by index before a phase moves any card, since `SetupNextPhaseAsync` puts cards
    // under slots that need not be their own.
    for (const Card& card : m_items) {
        m_itemParents.push_back(card->Place()->Parent());
    }
}

// Only `Load` hands its work back to the caller and heeds `token`. `Start` runs on under the token
// of `m_flows`, so the caller goes on at once, and the next `Load` or `Complete` ends it.
Host::Task<> TrialSelectionProp::ChangeModeAsync(FactTableMode mode, Token token) {
    switch (mode) {
        case FactTableMode::Load:
            return LoadAsync(std::move(token));
        case FactTableMode::Step:
            SetupTarget();
            break;
        case FactTableMode::Start:
            StartAsync(m_flows.Token()).Forget();
            break;
        case FactTableMode::Complete:
            Complete();
            break;
    }
    return {};
}

const TrialSelectionProp::Card& TrialSelectionProp::CardOf(std::string_view factId) const {
    // Needs a loaded preset and an id that it lists, because the index goes straight into
    // `m_items`.
    return m_items[m_preset->IndexOf(factId)];
}

bool TrialSelectionProp::IsSolved(const TargetAnchor& anchor) const {
    return std::ranges::count(m_placedCards, CardOf(anchor.CorrectFactId)) > 0;
}

// ---- Loading ----

Host::Task<> TrialSelectionProp::LoadAsync(Token token) {
    const std::string address = ArgumentString();
    const auto wanted = Host::CancellationSource::Linked(token, Lifetime());
    const auto run = m_loading.Start(wanted.Token());
    const auto handle = Host::Assets::LoadAsync<TrialSelectPreset>(address);
    const Host::Ref<TrialSelectPreset> preset = co_await handle.Async(run.Token());
    handle.Release();  // the preset stays for as long as the board refers to it

    // Checked before `m_preset` changes, because from then on card and position indices are used
    // without a further check.
    const std::string fault = preset->FindFault(static_cast<int>(m_items.size()), static_cast<int>(m_targets.size()));
    if (!fault.empty()) {
        throw Host::InvalidOperationException(fmt::format("\"{}\", {}", address, fault));
    }
    m_preset = preset;
    SetArgumentString({});
    ResetHoloModels(address);
    ResetBoard();
}

void TrialSelectionProp::ResetHoloModels(std::string_view address) {
    m_trialHoloModelController->Self()->SetActive(!m_preset->ShouldDisableModel());
    m_trialHoloModelController->SetInactiveAll();
    if (const auto* const model =
            address == SubjectPreset ? m_trialHoloModelController->GetDataSets(AsideModel) : nullptr) {
        // Both looks get the same move, to keep the normal and the highlighted one together.
        for (const auto& look : {model->Normal.Parent, model->Highlight.Parent}) {
            Host::TweenLocalPositionAlong(look->Place(), Host::Axis::Right, AsideX, AsideSeconds);
        }
    }
}

void TrialSelectionProp::ResetBoard() {
    // The new source is in place before the old one is cancelled, so whatever the cancellation
    // sets running finds a live token. Ending the flows comes first, before the state they work on
    // is cleared.
    std::exchange(m_flows, Host::CancellationSource::Linked(Lifetime())).Cancel();
    m_compositeDisposable.Clear();
    if (isHolding()) {
        DropCard();
    }
    // Needed without a card in hand too: a solved target stays current after its card was placed.
    ChangeCurrentTarget({});
    m_placedCards.clear();
    m_shownTargets.clear();
    m_nextSetupTargetIndex = 0;
    m_currentPhaseTargetIndex = 0;
    for (const Target& target : m_targets) {
        target->Hide();
    }
    for (const ItemData& data : m_preset->ItemDataList()) {
        const Card card = CardOf(data.FactId);
        const ItemData& look = m_preset->LookOf(data);
        card->Setup(data.FactId, look.FactId, look.Sprite);
        // Kept in the group that is cleared above, so a second `Load` does not leave a card with
        // two subscriptions.
        m_compositeDisposable.Add(card->OnInteractionAsObservable().TakeUntilDestroyed(this).Subscribe(
            [this, card](Platform::VRDefine::HandType hand) { AttachToHand(card, hand); }));
    }
    m_handOffset = m_items.empty() ? glm::vec3(0) : m_items.front()->Offset();
}

// ---- The other modes ----

void TrialSelectionProp::SetupTarget() {
    // Steps and solved phases are counted apart. After two steps this index is 2 while
    // `m_currentPhaseTargetIndex` is still 0, so the targets of later phases can be set up early.
    if (!m_preset || m_nextSetupTargetIndex >= std::ssize(m_preset->TargetDataList())) {
        return Host::Log::Error(fmt::format("The board has no phase {} to step to.", m_nextSetupTargetIndex), this);
    }
    const auto& phase = m_preset->TargetDataList()[m_nextSetupTargetIndex++];
    for (const TargetAnchor& anchor : phase->Anchors) {
        const Target target = m_targets[anchor.PositionIndex];
        target->Init(phase, anchor);
        m_shownTargets.push_back(target);
        m_compositeDisposable.Add(
            target->Completed()
                .TakeUntilDestroyed(this)
                .Where([this, target] { return isHolding() && m_isHit && target == m_currentTarget; })
                .Subscribe([this, target] { OnHitAsync(target, m_flows.Token()).Forget(); }));
    }
}

Host::Task<> TrialSelectionProp::StartAsync(Token token) {
    if (!m_preset || m_currentPhaseTargetIndex >= std::ssize(m_preset->TargetDataList())) {
        co_return Host::Log::Error("The board has no phase to start.", this);
    }
    // `Init` has left the targets in `Normal`, so all are put out of play here and those of the
    // current phase are brought back by `ShowOpenTargets`.
    for (const Target& target : m_shownTargets) {
        target->Disable();
    }
    co_await SetupNextPhaseAsync(token);
}

// A phase that still runs would bring its cards back at the next general interaction.
void TrialSelectionProp::Complete() {
    if (!m_preset) {
        return;
    }
    std::exchange(m_flows, Host::CancellationSource::Linked(Lifetime())).Cancel();
    for (const ItemData& data : m_preset->ItemDataList()) {
        Retire(CardOf(data.FactId));
    }
    for (const Target& target : m_shownTargets) {
        target->Complete();
    }
}

/// Lets a card vanish unless it has solved a target.
void TrialSelectionProp::Retire(const Card& card) {
    // Dropped first, so that `m_currentItem` does not go on referring to a card that has vanished.
    if (card == m_currentItem) {
        DropCard();
    }
    if (std::ranges::count(m_placedCards, card) == 0) {
        card->Disappear();
    }
}

// ---- Phases ----

Host::Task<> TrialSelectionProp::SetupNextPhaseAsync(Token token) {
    // Copies, so that the code and the data stay those of one phase across the waits.
    const int index = m_currentPhaseTargetIndex;
    const auto phase = m_preset->TargetDataList()[index];
    co_await TrialInteraction::WaitForPlayersTurnAsync(token);
    ShowOpenTargets(*phase);
    PlayMenuCue(PhaseCue);
    co_await Host::Delay(SecondsBeforeReady, token);
    co_await TrialInteraction::ReportAsync(ReadyCode + index, token);

    // The sequence may react to the ready code, 201 for the second phase, before the cards come.
    co_await TrialInteraction::WaitForPlayersTurnAsync(token);
    for (const auto& [factId, slot] : phase->EnableFactSets) {
        const Card& card = CardOf(factId);
        card->Show();
        card->Place()->SetParent(m_itemParents[slot]);
        card->ResetPosition();
    }
    PlayMenuCue(PhaseCue);
}

// Showing the target on which a card lies would stop its gauge for good.
void TrialSelectionProp::ShowOpenTargets(const TargetData& phase) const {
    for (const Target& target : m_shownTargets) {
        if (target->Data().get() == &phase && !IsSolved(target->Anchor()) && target != m_currentTarget) {
            target->Show();
        }
    }
}

// ---- The judgement ----

// A gauge that fills while the sequence is still reacting to another card is judged as soon as that is over.
Host::Task<> TrialSelectionProp::OnHitAsync(Target target, Token token) {
    // The player can drop or change the card during the wait, so it is remembered here and
    // compared afterwards. `m_isHit` is tested as well, since a card pulled off its target may
    // still hover over the same one.
    const Card card = m_currentItem;
    co_await TrialInteraction::WaitForPlayersTurnAsync(token);
    if (card != m_currentItem || target != m_currentTarget || !m_isHit) {
        co_return;
    }
    const TargetAnchor anchor = target->Anchor();
    if (card->Id() != anchor.CorrectFactId) {
        target->Incorrect();
        DropCard();
        // `card` outlives the drop, which has emptied `m_currentItem`. The bare index stays apart
        // from the success codes only while it is below 100.
        co_return co_await TrialInteraction::ReportAsync(m_preset->IndexOf(card->Id()), token);
    }
    // Entered before the next wait, so that `GetNearTarget` passes over the solved target from the
    // next frame on and `Retire` spares the card.
    m_placedCards.push_back(card);
    target->Correct(anchor.LocalizeAfterKey.IsEmpty() ? card->GetNameLocalizedString() : anchor.LocalizeAfterKey);
    Vibrate(m_triggerVibrationDuration, m_triggerVibrationAmplitude, m_triggerVibrationFrequency);
    // Not `DropCard`, which would send the card back to its slot.
    DetachFromHand()->Fix();

    co_await Host::Delay(SecondsBeforeSuccess, token);
    PlayMenuCue("SE_cmn_UIevidence_ok");
    m_trialHoloModelController->SwitchToActive(anchor.HoloModelIds);
    co_await TrialInteraction::ReportAsync(SuccessCode + anchor.PositionIndex, token);
    co_await GoOnAfterSuccessAsync(target->Data(), token);
}

Host::Task<> TrialSelectionProp::GoOnAfterSuccessAsync(std::shared_ptr<const TargetData> phase, Token token) {
    const auto& phases = m_preset->TargetDataList();
    // Two cards placed in quick succession each get here. If both were entered by then, the first
    // finds the phase solved and raises the index, say from 0 to 1; the second then sees another
    // phase and stops, where it would otherwise skip one.
    if (m_currentPhaseTargetIndex >= std::ssize(phases) || phases[m_currentPhaseTargetIndex] != phase) {
        co_return;  // a card that was placed just before has ended the phase
    }
    if (!std::ranges::all_of(phase->Anchors, [this](const TargetAnchor& anchor) { return IsSolved(anchor); })) {
        co_await TrialInteraction::WaitForPlayersTurnAsync(token);
        co_return ShowOpenTargets(*phase);
    }
    for (const FactSet& offer : phase->EnableFactSets) {
        Retire(CardOf(offer.FactId));
    }
    // After the last of three phases the index stands at 3, and a further `Start` is only logged.
    if (++m_currentPhaseTargetIndex < std::ssize(phases)) {
        co_await SetupNextPhaseAsync(token);
    }
}

}  // namespace Fennic::Velin::Props::Inspection
