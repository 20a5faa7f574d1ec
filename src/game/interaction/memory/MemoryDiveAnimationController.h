// Turns the left hand's grab of a memory into a dive. A clock appears on the hand and spins up while the trigger is
// held; then `MemoryDiveManager` plays the transition, in the middle of which the grab's handle completes:
//
//     if (const auto handle = MemoryDiveAnimationController::Grab()) {
//         m_waiting = handle->OnCompleted().Subscribe([this](bool isCancelled) { ... });
//     }
//
// One stands in the permanent scene. Without it the static operations do nothing; without the manager a full charge
// cancels the handle. Once the charge is full, nothing that the hand does can stop the dive.
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/streams/Stream.h"

#include <memory>
#include <optional>

namespace Host {
class StateAnimator;
}

namespace FNSound {
class FNSSource;
}

namespace Fennic::InteractableObject {

/// Stands beside the animator of the clock. The clip that "IsComplete" leads to has to call `OnHandEffectComplete`, or
/// the dive waits for ever.
class MemoryDiveHandEffectAnimEventReceiver final : public Host::Component {
    HOST_TYPE(MemoryDiveHandEffectAnimEventReceiver, Host::Component, HOST_OPERATION(OnHandEffectComplete))

public:
    void OnHandEffectComplete() { m_onComplete.Publish(); }
    Host::Observable<Host::Unit> OnHandEffectCompleteEvent() const { return m_onComplete; }

private:
    Host::Subject<Host::Unit> m_onComplete;
};

class MemoryDiveAnimationController final : public Host::Component {
    HOST_TYPE(MemoryDiveAnimationController, Host::Component, HOST_FIELD(m_clockParent), HOST_FIELD(m_Animator),
              HOST_FIELD(m_HandEffectEventReceiver), HOST_FIELD(m_TransitionTime), HOST_FIELD(m_SpeedRate),
              HOST_FIELD(m_BaseSpeed), HOST_FIELD(m_Speeddamping), HOST_FIELD(MemoryDiveFastRotation),
              HOST_FIELD(MemoryDiveFastRotationEnd))

public:
    HOST_INNER_ENUM(State,
                    Idle,                // the hand touches no memory
                    Touched,             // it touches one
                    Grabed,              // it holds one
                    Triggerbegin,        // the trigger went down in the last frame
                    Triggered,           // the charge builds up
                    WaitEffectComplete,  // the charge is full, and the clock plays its last clip
                    TransitionBegin,     // that clip has ended
                    Transition,          // the manager plays the transition
                    TransitionEnd,       // the transition has ended or failed
                    Complete)            // is never entered

    // The parameters that the animator needs: four flags and a number.
    static constexpr const char* IS_HOVER = "IsHover";
    static constexpr const char* IS_GRAB = "IsGrab";
    static constexpr const char* IS_TRIGGER = "IsTrigger";
    static constexpr const char* IS_COMPLETE = "IsComplete";
    static constexpr const char* CLOCK_SPEED = "ClockSpeed";

    /// Tells the caller of `Grab` how the dive has ended.
    class Handle {
    public:
        /// Emits true if the dive was cancelled, and false if it was completed.
        Host::Observable<bool> OnCompleted() const { return m_onCompleted; }
        void Complete() { m_onCompleted.Publish(false); }
        void Cancel() { m_onCompleted.Publish(true); }

    private:
        Host::Subject<bool> m_onCompleted;
    };

    // ---- What the left hand does with a memory ----

    static void TouchEnter();
    static void TouchExit();

    /// Returns the handle of the new grab. Null while another grab has a handle, or a dive is under way.
    static std::shared_ptr<Handle> Grab();
    static void Release();

    /// Makes the clock follow `target`. An empty reference returns it to its parent's origin.
    static void SetConstParent(const Host::Ref<Host::Transform>& target);

    // ---- Its state ----

    State Status() const { return m_Status; }

    /// Also tells the manager whether the new state is a busy one.
    void SetStatus(State state);

    static bool IsMemoryDiveBusy(State state) { return state >= State::Grabed; }

    /// Whether the hand can still cancel the dive. False from the full charge to the end of the transition.
    bool CanCancel() const { return m_Status < State::WaitEffectComplete || m_Status > State::TransitionEnd; }

    /// Whether a fully charged dive may begin: only while no sequence plays, not even a parallel one.
    static bool IsMemoryDivable();

    /// Clears the animator's flags, and stops its clock.
    void ResetParams() const;

    /// Plays the transition. The state is `TransitionEnd` afterwards, also after a failure.
    Host::Task<> RequestMemoryDiveAsync();

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnDestroyed() override;

private:
    /// Null when there is no controller, or it ignores the hand.
    static MemoryDiveAnimationController* Listening();

    void ShowClock() const;
    void RequestHiding();
    void CancelHandle();
    void OnHandEffectComplete();
    void OnPreComplete();

    void UpdateState();
    void UpdateIdle();
    void BeginCharging();
    void UpdateCharging();
    void ShowCharge() const;

    static inline Host::Ref<MemoryDiveAnimationController> s_Instance;

    Host::Ref<Host::SceneObject> m_clockParent;
    Host::Ref<Host::StateAnimator> m_Animator;  // its scene object is active only while it is needed
    Host::Ref<MemoryDiveHandEffectAnimEventReceiver> m_HandEffectEventReceiver;
    float m_TransitionTime = 2.5f;                            // seconds for which the trigger has to be held
    float m_SpeedRate = 10;                                   // what a full charge adds to the clock's speed
    float m_BaseSpeed = 1;                                    // the clock's speed without a charge
    float m_Speeddamping = 1;                                 // the share of a full charge that is lost per second
    Host::Ref<FNSound::FNSSource> MemoryDiveFastRotation;     // plays when charging begins
    Host::Ref<FNSound::FNSSource> MemoryDiveFastRotationEnd;  // plays when charging is cancelled

    State m_Status = State::Idle;
    bool m_isTouching = false;
    std::shared_ptr<Handle> m_Handle;
    float m_progressRate = 0;  // the charge, from 0 to 1
    double m_TriggerStartTime = 0;
    std::optional<double> m_DeactiveRequestTime;
    Host::Ref<Host::Transform> m_constTarget;
};

}  // namespace Fennic::InteractableObject
