/*
 * Drives a memory dive as a state machine. The hand's static operations move it between idle,
 * touched and grabbed, and `OnFrame` takes it through the trigger and the charge. A full charge
 * waits for the clip's event, after which the next frame starts the transition as a coroutine. The
 * grab's handle is the link to the caller: it is completed in the middle of the transition, or
 * cancelled on the ways that lead back. State changes go through `SetStatus`, so that the
 * manager's busy flag keeps step.
 */
#include "game/interaction/memory/MemoryDiveAnimationController.h"

#include "foundation/core/Required.h"
#include "foundation/math/Ramp.h"
#include "game/exploration/dive/MemoryDiveManager.h"
#include "game/interaction/hands/PlayerHands.h"
#include "game/interaction/object/GameState.h"
#include "host/animation/states/StateAnimator.h"
#include "host/frame/Clock.h"
#include "host/frame/Finally.h"
#include "host/objects/SceneObject.h"
#include "platform/RenderingController.h"
#include "platform/VRPlatformManager.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::InteractableObject {
namespace {

using Platform::VRPlatformManager;
using Solvane::MemoryDive::MemoryDiveManager;

constexpr double HidingDelay = 1;  // seconds for which the clock stays, so that it can fade out

bool IsTriggerPressed() {
    return GameState::IsTriggerPressed(Platform::VRDefine::HandType::Left);
}

}  // namespace

// ---- Its life ----

void MemoryDiveAnimationController::OnCreated() {
    Required(*this, m_Animator).Self()->SetActive(false);
    Required(*this, m_HandEffectEventReceiver)
        .OnHandEffectCompleteEvent()
        .Subscribe([this] { OnHandEffectComplete(); })
        .AddTo(this);
    s_Instance = this;
    SetStatus(State::Idle);
}

void MemoryDiveAnimationController::OnDestroyed() {
    // Takes back the busy state, which the manager would otherwise keep after a controller that
    // was destroyed during a grab.
    SetStatus(State::Idle);
}

void MemoryDiveAnimationController::SetStatus(State state) {
    m_Status = state;
    if (const auto& manager = MemoryDiveManager::Instance()) {
        manager->SetMemoryDiveBusyState(IsMemoryDiveBusy(state));
    }
}

bool MemoryDiveAnimationController::IsMemoryDivable() {
    return !GameState::IsAnySequencePlaying();
}

// ---- The hand ----

MemoryDiveAnimationController* MemoryDiveAnimationController::Listening() {
    return s_Instance && s_Instance->CanCancel() ? s_Instance.Get() : nullptr;
}

void MemoryDiveAnimationController::TouchEnter() {
    // Recorded even while the controller ignores the hand, because `Release` later has to know
    // whether the hand still lies on a memory.
    if (s_Instance) {
        s_Instance->m_isTouching = true;
    }
    // With a handle a grab is already under way, and resetting the animator would disturb it.
    if (auto* const self = Listening(); self && !self->m_Handle) {
        self->ResetParams();
        self->ShowClock();
        self->SetStatus(State::Touched);
    }
}

void MemoryDiveAnimationController::TouchExit() {
    if (s_Instance) {
        s_Instance->m_isTouching = false;
    }
    if (auto* const self = Listening()) {
        // Leaving the memory also ends a grab, whose caller learns of it here, before the state
        // goes back to idle.
        self->CancelHandle();
        self->ResetParams();
        self->RequestHiding();
    }
}

std::shared_ptr<MemoryDiveAnimationController::Handle> MemoryDiveAnimationController::Grab() {
    auto* const self = Listening();
    if (!self || self->m_Handle) {
        return nullptr;
    }
    // A grab can come without a touch that showed the clock, so it is shown here as well.
    self->ShowClock();
    self->m_Animator->Set(IS_COMPLETE, false);
    self->m_Animator->Set(IS_GRAB, true);
    self->SetStatus(State::Grabed);
    return self->m_Handle = std::make_shared<Handle>();
}

void MemoryDiveAnimationController::Release() {
    auto* const self = Listening();
    if (!self) {
        return;
    }
    // Empties `m_Handle`, so that the next `Grab` is not refused. The state is still the old one
    // afterwards, and the test below relies on that.
    self->CancelHandle();
    self->m_Animator->Set(IS_COMPLETE, false);
    self->m_Animator->Set(IS_GRAB, false);
    if (self->m_Status == State::Grabed && self->m_isTouching) {
        self->SetStatus(State::Touched);
    } else {
        self->ResetParams();  // the hand left before it opened, or lay there before there was a memory
        self->RequestHiding();
    }
}

void MemoryDiveAnimationController::CancelHandle() {
    if (!m_Handle) {
        return;
    }
    if (const auto rendering = VRPlatformManager::RenderingController()) {
        rendering->ChangeRenderer(0);
    }
    // The member is emptied before the subscribers hear of it, so one that calls back in finds no
    // handle, and the same handle cannot be cancelled twice.
    std::exchange(m_Handle, nullptr)->Cancel();
}

// ---- Each frame ----

void MemoryDiveAnimationController::OnFrame() {
    // Read before `UpdateState`, which may change the state: the frame in which the charge becomes
    // full still counts as charging. From the next one on the charge drains, also while the last
    // clip plays.
    const bool isCharging = m_Status == State::Triggered && IsTriggerPressed();
    UpdateState();
    if (!isCharging) {
        // With a damping of 1, a charge of 0.5 falls to 0.48 in a frame of 0.02 seconds.
        m_progressRate = Host::Clamp(m_progressRate - m_Speeddamping * Host::Clock::FrameTime(), 0, 1);
    }
    ShowCharge();
}

void MemoryDiveAnimationController::UpdateState() {
    switch (m_Status) {
        case State::Idle:
            return UpdateIdle();
        case State::Grabed:
            if (IsTriggerPressed()) {
                SetStatus(State::Triggerbegin);
            }
            return;
        case State::Triggerbegin:
            // The trigger has to be down in a second frame as well before the charge begins;
            // otherwise the grab simply goes on.
            return IsTriggerPressed() ? BeginCharging() : SetStatus(State::Grabed);
        case State::Triggered:
            return UpdateCharging();
        case State::TransitionBegin:
            ResetParams();
            // The call moves the state on to `Transition`, which keeps the next frame from
            // requesting a second dive.
            return RequestMemoryDiveAsync().Forget();
        case State::TransitionEnd:
            return SetStatus(State::Idle);
        // These states wait for something outside this switch: the hand, the clip's event or the
        // end of the coroutine.
        default:
            return;
    }
}

void MemoryDiveAnimationController::UpdateIdle() {
    // Tested only while idle, so a hand that returns within the second keeps the clock. Its next
    // departure sets a new time.
    if (m_DeactiveRequestTime && Host::Clock::Time() - *m_DeactiveRequestTime > HidingDelay) {
        m_DeactiveRequestTime.reset();
        m_Animator->Self()->SetActive(false);
    }
    CancelHandle();  // of a transition that never came to its middle
}

void MemoryDiveAnimationController::BeginCharging() {
    if (const auto& manager = MemoryDiveManager::Instance()) {
        manager->SetMemoryDiveStartForward();
    }
    PlayIfSet(MemoryDiveFastRotation);
    m_TriggerStartTime = Host::Clock::Time();
    SetStatus(State::Triggered);
}

void MemoryDiveAnimationController::UpdateCharging() {
    if (!IsTriggerPressed()) {
        SetStatus(State::Grabed);
        PlayIfSet(MemoryDiveFastRotationEnd);
        return;
    }
    const float progress = Ramp(0, m_TransitionTime, static_cast<float>(Host::Clock::Time() - m_TriggerStartTime));
    // A charge left over from an earlier try is kept until the new one overtakes it. Let go at 0.8
    // and pressed again 0.3 seconds later, it stands near 0.5 and stays there until the trigger
    // has been held for 1.25 of the 2.5 seconds.
    m_progressRate = std::max(m_progressRate, progress);
    // The time held decides, not the displayed charge, so a leftover charge does not shorten the
    // wait. If a sequence plays, the full charge is held, and the dive begins once that has ended
    // and the trigger is still down.
    if (progress >= 1 && IsMemoryDivable()) {
        m_Animator->Set(IS_COMPLETE, true);
        SetStatus(State::WaitEffectComplete);
    }
}

// ---- The transition ----

void MemoryDiveAnimationController::OnHandEffectComplete() {
    // Ignores the event in any other state. The transition itself starts in the next `OnFrame`,
    // not inside the animator's callback.
    if (m_Status == State::WaitEffectComplete) {
        SetStatus(State::TransitionBegin);
    }
}

Host::Task<> MemoryDiveAnimationController::RequestMemoryDiveAsync() {
    // The controller may be destroyed while the manager plays the transition, so the code that
    // runs later tests this reference before it touches a member.
    const Host::Ref self(this);
    SetStatus(State::Transition);
    const Host::Finally end([&] {
        if (self) {
            SetStatus(State::TransitionEnd);
        }
    });
    // Without a manager nothing is awaited: the state goes straight to `TransitionEnd`, then to
    // idle, where the handle is cancelled.
    if (const auto manager = MemoryDiveManager::Instance()) {
        const auto onPreComplete = [self] {
            if (self) {
                self->OnPreComplete();
            }
        };
        co_await manager->MemoryDiveRurAsync(false, {}, onPreComplete);
    }
}

void MemoryDiveAnimationController::OnPreComplete() {
    // Taking the handle out keeps `UpdateIdle` from cancelling a dive that has already been
    // reported as completed.
    if (const auto handle = std::exchange(m_Handle, nullptr)) {
        handle->Complete();
    }
    ResetParams();
}

// ---- The clock ----

void MemoryDiveAnimationController::ShowClock() const {
    m_Animator->Self()->SetActive(true);
    m_Animator->Set(IS_HOVER, true);
}

void MemoryDiveAnimationController::RequestHiding() {
    m_DeactiveRequestTime = Host::Clock::Time();
    // Needed for the hiding itself, since the time is looked at only in the idle state.
    SetStatus(State::Idle);
}

void MemoryDiveAnimationController::ResetParams() const {
    for (const char* const flag : {IS_HOVER, IS_GRAB, IS_TRIGGER, IS_COMPLETE}) {
        m_Animator->Set(flag, false);
    }
    m_Animator->Set(CLOCK_SPEED, 0);
}

void MemoryDiveAnimationController::ShowCharge() const {
    constexpr float WeakestVibration = 0.05f;
    constexpr float VibrationSeconds = 0.03f;
    if (const auto& hub = VRPlatformManager::Instance(); hub && m_progressRate > 0.001f) {
        // The cube keeps the vibration faint until late in the charge: 0.5 gives 0.125, while 0.3
        // gives 0.027 and is raised to 0.05. Each pulse is short and renewed every frame, so it
        // dies away soon after the charge does.
        const float intensity = std::max(m_progressRate * m_progressRate * m_progressRate, WeakestVibration);
        Solvane::Interaction::PlayerHands::Vibrate(hub->LeftHandGrabInteractor(),
                                                   {.intensity = intensity, .duration = VibrationSeconds});
    }
    if (m_Animator->IsActiveAndEnabled()) {
        // With the default values half a charge gives a speed of 1 + 0.5 * 10 = 6.
        m_Animator->Set(CLOCK_SPEED, m_BaseSpeed + m_progressRate * m_SpeedRate);
    }
}

void MemoryDiveAnimationController::SetConstParent(const Host::Ref<Host::Transform>& target) {
    if (s_Instance) {
        s_Instance->m_constTarget = target;
    }
}

void MemoryDiveAnimationController::OnLateFrame() {
    if (m_clockParent && m_constTarget) {
        // Written anew each time, so that the clock keeps up with a target that moves.
        m_clockParent->Place()->SetPose(m_constTarget->GetPose());
    } else if (m_clockParent) {
        m_clockParent->Place()->SetLocalPose({});
    }
}

}  // namespace Fennic::InteractableObject
