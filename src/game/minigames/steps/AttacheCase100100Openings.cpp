// The three openings, each as a few stages, and the steps of which those are made.
#include "game/minigames/steps/AttacheCase100100.h"

#include "engine/entities/addons/EntityPropAnimationAddon.h"
#include "game/exploration/dive/MemoryDiveManager.h"
#include "game/interaction/object/InteractableObject.h"
#include "game/minigames/steps/PlayIfSetAsync.h"
#include "host/animation/states/StateAnimator.h"
#include "host/frame/Clock.h"
#include "host/frame/Waits.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane::StateSequence {
namespace {

constexpr float AuthoredTransition = -1;  // in place of a cross-fade's seconds

/// Switches scene objects, and the objects of components.
template <class... Parts>
void SetActive(bool isActive, const Parts&... parts) {
    (parts->Place()->Self()->SetActive(isActive), ...);
}

/// Lets the player take the thing, and makes its present place its home.
void Offer(InteractableObject::InteractableObject& thing) {
    // Call this after the clip that moves the thing has ended, as the first opening does. The home
    // is wherever the thing is now, and one taken mid-clip would bring it back to a place in
    // mid-air.
    thing.ResetRespawnPosition();
    thing.SetAllowInteractable(true);
}

void TellPanel(const Host::SceneObject& panel, bool isShown) {
    // A panel without an animator is left as it is. The number is set before the trigger fires, so
    // that the transition reads the new state and not the last one.
    if (const auto animator = panel.Get<Host::StateAnimator>()) {
        animator->Set("State", isShown ? 1 : 2);
        animator->Fire("StateTrigger");
    }
}

}  // namespace

// ---- The first opening ----

Host::Task<> AttacheCase100100::FirstOpen() {
    // The stages below dereference the references without checks, so this has to come first. The
    // stages run strictly one after the other, each relying on what the last one left:
    // `UnlockAsync` locks all the things, and each later stage offers its own.
    ThrowIfIncomplete();
    AllowIndications(false);
    co_await PlaySequence(m_sequences.Sequence_Congraturation);
    co_await UnlockAsync();
    co_await FitRightBraceletAsync();
    co_await FitLeftBraceletAsync();
    co_await SealAsync();
    co_await OfferPinAsync();
    AllowIndications(true);
    PlayIfSet(m_references.PinTouchableSE);
    // This fires once the pin can be taken, without waiting for the player to take it.
    AfterEvent.Invoke();
}

Host::Task<> AttacheCase100100::UnlockAsync() {
    const References& parts = m_references;
    parts.LockPanelAnimator->Play("DisableToEnable");
    PlayIfSet(parts.KeyActiveSE);
    // An unlock noted before this point is dropped. The wait ends only when the flag is set again
    // while the lock panel is enabled.
    m_unlock = false;
    co_await Host::WaitUntil([this] { return m_unlock; }, Lifetime());

    Vibrate(m_unlockHandType, {.intensity = 0.2f, .duration = 0.1f});
    PlayIfSet(parts.KeyUnLockSE);
    parts.LockPanelAnimator->Play("EnableToDecide");
    co_await WaitAsync(1);

    SetActive(true, parts.Barrier, parts.LeftUdewa, parts.RightUdewa, parts.Rur_Pin_memoryDive);
    SetActive(false, parts.Rur_Pin_after, parts.Rur_Pin_inventory);
    // The things have just been switched on and would otherwise be within reach while the case
    // opens. Each stays locked until its stage passes it to `Offer`.
    LockThings();
    PlayIfSet(parts.CaseOpenSE);
    // The task is kept instead of awaited, so that the barrier's sound starts 0.6 seconds after
    // the clip does. Awaiting it afterwards holds the stage until the clip is over, however long
    // it is.
    const auto opening = ChangeCaseAnimation(CaseAnimationList::BoxOpen);
    co_await WaitAsync(0.6f);
    PlayIfSet(parts.CaseBarrier_LP_SE);
    co_await opening;
    co_await WaitAsync(1);

    co_await PlaySequence(m_sequences.Sequence_BoxInfo);
    ShowPanel(parts.CautionPanel, true);
    co_await WaitAsync(0.5f);
}

Host::Task<> AttacheCase100100::FitRightBraceletAsync() {
    const References& parts = m_references;
    PlayIfSet(parts.RightUdewaUnlockSE);
    // The clip's letter is the opposite of the bracelet's side: `WatchLOpen` goes with the right
    // bracelet, `WatchROpen` with the left.
    co_await ChangeCaseAnimation(CaseAnimationList::WatchLOpen);
    Offer(*parts.RightUdewa);
    m_right.isEquipable = true;
    co_await WaitAsync(0.5f);

    // Neither window is awaited here, because the player may put the bracelet on before they have
    // finished opening.
    const auto pickWindow = OpenTutWindowAnimation(parts.TUT_PickRightUdewa, parts.TutPanelOpenSE_L);
    co_await WaitAsync(0.5f);
    const auto putWindow = OpenTutWindowAnimation(parts.TUT_PutRightUdewa, parts.TutPanelOpenSE_R);
    co_await PutOnAsync(HandType::Right);

    // Opening a window ends with its `Wait` clip. If a quick player got to the closing first, that
    // clip would start after `FrameOut` and bring the window back, so both openings must be over
    // before either closes.
    co_await Host::WhenAll(pickWindow, putWindow);
    CloseTutWindowAnimation(parts.TUT_PickRightUdewa, parts.TutPanelCloseSE_L).Forget();
    CloseTutWindowAnimation(parts.TUT_PutRightUdewa, parts.TutPanelCloseSE_R).Forget();
    co_await PlaySequence(m_sequences.Sequence_RightUdewaInfo);
    co_await PlaySequence(m_sequences.Sequence_RightUdewaCheckStart);
}

Host::Task<> AttacheCase100100::FitLeftBraceletAsync() {
    const References& parts = m_references;
    // This window stays open through the whole stage, until the bracelet is on. The tag's window
    // opens and closes in the meantime.
    const auto pickWindow = OpenTutWindowAnimation(parts.TUT_PickLeftUdewa, parts.TutPanelOpenSE_R);
    PlayIfSet(parts.LeftUdewaUnlockSE);
    const auto rising = ChangeCaseAnimation(CaseAnimationList::WatchROpen);
    co_await WaitAsync(1.4f);
    const auto tagWindow = OpenTutWindowAnimation(parts.TUT_InfoTag, parts.TutPanelOpenSE_R);
    co_await rising;
    // The bracelet can be taken from here on, but it is marked equipable only after the tag has
    // been read and the check sequence has played.
    Offer(*parts.LeftUdewa);
    co_await ReadTagAsync();

    // Only the tag's window closes next, but the pick window's opening is awaited here too. That
    // is why the end of the stage awaits `putWindow` alone before it closes both.
    co_await Host::WhenAll(pickWindow, tagWindow);
    CloseTutWindowAnimation(parts.TUT_InfoTag, parts.TutPanelCloseSE_R).Forget();
    // The pause gives a lower bound: with a sequence of 0.2 seconds, or none, the stage still
    // takes 0.6 seconds here.
    co_await Host::WhenAll(PlaySequence(m_sequences.Sequence_RightUdewaCheckComplete), WaitAsync(0.6f));

    const auto putWindow = OpenTutWindowAnimation(parts.TUT_PutLeftUdewa, parts.TutPanelOpenSE_L);
    m_left.isEquipable = true;
    co_await PutOnAsync(HandType::Left);

    co_await putWindow;
    CloseTutWindowAnimation(parts.TUT_PickLeftUdewa, parts.TutPanelCloseSE_R).Forget();
    CloseTutWindowAnimation(parts.TUT_PutLeftUdewa, parts.TutPanelCloseSE_L).Forget();
    co_await WaitAsync(0.5f);
    co_await PlaySequence(m_sequences.Sequence_LeftUdewaInfo);
    HidePanel(parts.CautionPanel);
}

/// Only the frames count in which the tag shows, whatever lies between them.
Host::Task<> AttacheCase100100::ReadTagAsync() {
    constexpr float ReadingSeconds = 0.3f;
    // The sum must exceed the limit. With frames of 0.04 seconds, seven that show the tag give
    // 0.28 and the loop goes on; the eighth gives 0.32 and ends it. A hidden frame adds 0 and does
    // not reset the sum.
    for (float seconds = 0; seconds <= ReadingSeconds;) {
        co_await Host::NextFrame(Lifetime());
        seconds += m_references.LeftUdewa->IsInfomationActive() ? Host::Clock::FrameTime() : 0;
    }
}

Host::Task<> AttacheCase100100::PutOnAsync(HandType side) {
    const bool isLeft = side == HandType::Left;
    // This must stay a reference: the flag changes during the wait, and a copy would never show
    // it. A flag that is already set ends the wait at once.
    const Fitting& fitting = isLeft ? m_left : m_right;
    co_await Host::WaitUntil([&fitting] { return fitting.isSet; }, Lifetime());
    Vibrate(side, {.intensity = 0.2f, .duration = 0.1f});
    PlayIfSet(isLeft ? m_references.LeftUdewaAttachSE : m_references.RightUdewaAttachSE);
    SetActive(false, isLeft ? m_references.LeftUdewa : m_references.RightUdewa);
    co_await PlaySequence(isLeft ? m_sequences.Sequence_LeftUdewaAttach : m_sequences.Sequence_RightUdewaAttach);
}

Host::Task<> AttacheCase100100::SealAsync() {
    const References& parts = m_references;
    co_await PlaySequence(m_sequences.Sequence_UdewaActivePre);
    ShowPanel(parts.EnableUdewaPanel, true);
    co_await WaitAsync(0.1f);
    // Each strong pulse lasts 0.15 seconds, and the pause counts from its start. The second pulse
    // comes 0.5 seconds after the first, and the sealing 1.4 seconds after that.
    for (const float pause : {0.5f, 1.4f}) {  // two beats
        Vibrate(HandType::Both, {.intensity = 1, .duration = 0.15f});
        co_await WaitAsync(pause);
    }

    PlayIfSet(parts.BangleOnSE);
    SetActive(true, parts.SealEffect_L, parts.SealEffect_R);
    const auto sealing = PlaySequence(m_sequences.Sequence_UdewaActive);
    Vibrate(HandType::Both, {.intensity = 0.2f, .duration = 1.6f});
    co_await WaitAsync(1.6f);
    // The weak vibration lasts 1.6 seconds. This short gap lets it run out, so that the strong
    // pulse at the end is felt as a separate one.
    co_await WaitAsync(0.05f);
    Vibrate(HandType::Both, {.intensity = 1, .duration = 0.1f});
    // The seals are switched off below, so the sequence has to be over first, even if it outlasts
    // the vibrations.
    co_await sealing;

    SetActive(false, parts.SealEffect_L, parts.SealEffect_R);
    co_await WaitAsync(1);
    HidePanel(parts.EnableUdewaPanel);
    co_await WaitAsync(0.5f);
}

Host::Task<> AttacheCase100100::OfferPinAsync() {
    const References& parts = m_references;
    PlayIfSet(parts.CenterUnlockUpSE);
    co_await ChangeCaseAnimation(CaseAnimationList::KeyOpen);
    co_await WaitAsync(1.5f);

    PlayIfSet(parts.CaseBarrier_LPE_SE);
    PlayIfSet(parts.CenterBarrierDisableSE);
    parts.BarrierAnimation->Play("v0079_Casebarrier_clear");
    // The pin is offered as the barrier starts to clear, since `Play` is not awaited. `KeyOpen`
    // has ended by then, so the pin's home is its raised place.
    Offer(*parts.Rur_Pin_memoryDive);
    ShowPanel(parts.MemoryDiveTutorialPanel, true);
    co_await WaitAsync(0.4f);
}

// ---- The second opening ----

Host::Task<> AttacheCase100100::SecondOpen() {
    ThrowIfIncomplete();
    const References& parts = m_references;
    AllowIndications(false);
    // This opening does not count on the first having just run. It switches off whatever that may
    // have left, and the idle clip then shows the case open without the opening clips.
    SetActive(false, parts.Barrier, parts.LeftUdewa, parts.RightUdewa, parts.CautionPanel, parts.EnableUdewaPanel,
              parts.MemoryDiveTutorialPanel, parts.MemoryDivePermissionCautionPanel, parts.LockPanel);
    co_await ChangeCaseAnimation(CaseAnimationList::AllOpenIdle);
    co_await SocketPinAsync();
    co_await ActivateAsync();
    co_await HandOverPinAsync();
    AfterEvent.Invoke();
}

Host::Task<> AttacheCase100100::SocketPinAsync() {
    const References& parts = m_references;
    // The panel was deactivated at the start of this opening, so `ShowPanel` activates it instead
    // of telling its animator. It does so without the sound.
    ShowPanel(parts.MemoryDivePermissionCautionPanel, false);
    SetActive(false, parts.Rur_Pin_memoryDive, parts.Rur_Pin_inventory);
    SetActive(true, parts.Rur_Pin_after);
    Offer(*parts.Rur_Pin_after);
    parts.Rur_Pin_after->Place()->Turn({0, 60, 0});
    co_await ChangeCaseAnimation(CaseAnimationList::AllOpenIdle);
    SetActive(false, parts.Barrier);
    co_await PlaySequence(m_sequences.Sequence_PinInfo);
    co_await PlaySequence(m_sequences.Sequence_ActivationPre);

    HidePanel(parts.MemoryDivePermissionCautionPanel);
    // The pin could be taken since `Offer`, but it is marked equipable only now, after both
    // explanations.
    m_pin.isEquipable = true;
    parts.ActivationPanelAnimator->Play("Idle_EnableGauge");
    co_await Host::WaitUntil([this] { return m_pin.isSet; }, Lifetime());

    // The pin that is an item takes the place of the one in the socket.
    parts.Rur_Pin_after->SetAllowInteractable(false);
    // The pose is copied before the swap, so that the item appears exactly where the other pin
    // was. The item's respawn position is reset after this, which makes the socket its home.
    parts.Rur_Pin_inventory->Place()->SetPose(parts.Rur_Pin_after->Place()->GetPose());
    SetActive(false, parts.Rur_Pin_after);
    SetActive(true, parts.Rur_Pin_inventory);
    parts.Rur_Pin_inventory->ResetRespawnPosition();
    // The item stays locked through the activation and the monologues. `HandOverPinAsync` releases
    // it.
    parts.Rur_Pin_inventory->SetAllowInteractable(false);
    m_pin.isEquipable = false;
}

Host::Task<> AttacheCase100100::ActivateAsync() {
    const References& parts = m_references;
    PlayIfSet(parts.ActivationInitializeSE);
    parts.ActivationPanelAnimator->Play("DisableToIdle_PreActivae");
    // The gauge is compared in seconds: with an `ActivationTime` of 5, a value of 4.9 keeps
    // waiting and 5 ends it.
    co_await Host::WaitUntil([this] { return m_activateGauge >= m_params.ActivationTime; }, Lifetime());

    // The gauge is locked before the first pause, so that no frames pass between its being full
    // and the lock.
    m_lockActivateGauge = true;
    SetCharging(false);
    co_await WaitAsync(0.2f);
    parts.ActivationPanelAnimator->Play("Complete");
    PlayIfSet(parts.ActivationCompleteSE);
    co_await WaitAsync(0.5f);

    PlayIfSet(parts.ActivationCompletePanelOpenSE);
    SetActive(true, parts.Registration, parts.PinEffect);
    co_await ChangeRegistrationAnimation(RegistrationAnimationList::FrameIn);
    co_await PlaySequence(m_sequences.Sequence_Activation);
    PlayIfSet(parts.ActivationCompletePanelCloseSE);
    co_await ChangeRegistrationAnimation(RegistrationAnimationList::FrameOut);
    co_await WaitAsync(1.1f);
}

Host::Task<> AttacheCase100100::HandOverPinAsync() {
    const Thing pin = m_references.Rur_Pin_inventory;
    co_await PlaySequence(m_sequences.Sequence_RurMonologue1);
    co_await PlaySequence(m_sequences.Sequence_RurMonologue2);
    ShowPanel(m_references.InventoryTutorialPanel, true);
    pin->SetAllowInteractable(true);
    // The item counts as handed over when its own object is inactive. An item that no longer
    // exists ends the wait too, which is why the reference is tested first.
    co_await Host::WaitWhile([pin] { return pin && pin->Self()->IsActiveSelf(); }, Lifetime());
    HidePanel(m_references.InventoryTutorialPanel);
}

// ---- The third opening, and the plain ways to open and shut the case ----

Host::Task<> AttacheCase100100::ThirdOpen() {
    ThrowIfIncomplete();
    const References& parts = m_references;
    SetActive(false, parts.Barrier, parts.LeftUdewa, parts.RightUdewa, parts.Rur_Pin_memoryDive, parts.Rur_Pin_after,
              parts.Rur_Pin_inventory, parts.CautionPanel, parts.LockPanel);
    co_await ChangeCaseAnimation(CaseAnimationList::AllOpenIdle);
    // The component is disabled only after the clip has ended, and before listeners hear of the
    // opening.
    SetEnabled(false);
    AfterEvent.Invoke();
}

Host::Task<> AttacheCase100100::TestOpenAsync() {
    using enum CaseAnimationList;
    // These are the clips of the first opening in the same order, without its stages, so nothing
    // here waits for the player.
    for (const CaseAnimationList clip : {BoxOpen, WatchLOpen, WatchROpen, KeyOpen}) {
        co_await ChangeCaseAnimation(clip);
    }
}

Host::Task<> AttacheCase100100::SetClosedAsync() {
    co_await ChangeCaseAnimation(CaseAnimationList::CloseIdle);
    LockThings();
}

// Unlike `SetClosedAsync`, this cannot wait for the clip, so it locks the things while the clip
// may still be playing.
void AttacheCase100100::Initialize() {
    ChangeCaseAnimation(CaseAnimationList::CloseIdle).Forget();
    LockThings();
}

// ---- Steps ----

Host::Task<> AttacheCase100100::WaitAsync(float seconds) const {
    return Host::Delay(seconds, Lifetime());
}

// Content may leave a sequence empty, so a stage that needs a minimum time has to bring its own
// delay.
Host::Task<> AttacheCase100100::PlaySequence(const Host::Ref<Velin::BaseSequenceComponent>& sequence) const {
    return PlayIfSetAsync(sequence, Lifetime());
}

Host::Task<> AttacheCase100100::ChangeCaseAnimation(CaseAnimationList anim) const {
    // The enum's value is the number of the clip. Reordering the enum would play other clips.
    return m_references.CaseAnimation->PlayMotionAsync(std::to_underlying(anim), false, AuthoredTransition, Lifetime());
}

Host::Task<> AttacheCase100100::ChangeRegistrationAnimation(RegistrationAnimationList anim) const {
    return m_references.RegistrationAnimation->PlayMotionAsync(std::to_underlying(anim), false, AuthoredTransition,
                                                               Lifetime());
}

Host::Task<> AttacheCase100100::ChangeTutWindowAnimation(const Window& addon, TutWindowAnimationList anim) const {
    // Windows change clips with a cross-fade of 0 seconds, where the case and the registration use
    // the authored one.
    return addon->PlayMotionAsync(std::to_underlying(anim), false, 0, Lifetime());
}

// The window and the sound are taken by value, because callers keep or forget the task and the
// coroutine needs them after the call has returned.
Host::Task<> AttacheCase100100::OpenTutWindowAnimation(Window addon, Sound sound) const {
    SetActive(true, addon);
    PlayIfSet(sound);
    co_await ChangeTutWindowAnimation(addon, TutWindowAnimationList::FrameIn);
    co_await ChangeTutWindowAnimation(addon, TutWindowAnimationList::Wait);
}

Host::Task<> AttacheCase100100::CloseTutWindowAnimation(Window addon, Sound sound) const {
    PlayIfSet(sound);
    co_await ChangeTutWindowAnimation(addon, TutWindowAnimationList::FrameOut);
    co_await ChangeTutWindowAnimation(addon, TutWindowAnimationList::Hide);
    // Deactivation comes last, as it would cut off the clips that take the window away.
    SetActive(false, addon);
}

void AttacheCase100100::ShowPanel(const ObjectRef& panel, bool callSE) const {
    if (callSE) {
        PlayIfSet(m_references.PanelOpenSE);
    }
    // A hidden panel is still active, because `HidePanel` only tells its animator. Such a panel
    // gets state 1 again, while one that is inactive is simply activated.
    if (panel->IsActiveSelf()) {
        TellPanel(*panel, true);
    } else {
        panel->SetActive(true);
    }
}

void AttacheCase100100::HidePanel(const ObjectRef& panel) {
    if (panel->IsActiveSelf()) {
        TellPanel(*panel, false);
    }
}

void AttacheCase100100::LockThings() const {
    const References& parts = m_references;
    for (const Thing& thing :
         {parts.LeftUdewa, parts.RightUdewa, parts.Rur_Pin_memoryDive, parts.Rur_Pin_after, parts.Rur_Pin_inventory}) {
        thing->SetAllowInteractable(false);
    }
}

void AttacheCase100100::AllowIndications(bool isAllowed) {
    // Without a dive manager the request is dropped, and the openings go on.
    if (const auto& dive = MemoryDive::MemoryDiveManager::Instance()) {
        dive->SetCanEmitIndicateEffect(isAllowed);
    }
}

}  // namespace Fennic::Solvane::StateSequence
