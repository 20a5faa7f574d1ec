// The game's memory dive. Its state sets four flags of an animator, which changes the sepia of a `MemoryDiveEffect`:
//
// | state                        | MemoryDiving | Actionable | LockActionable | ActionExecuted |
// |------------------------------|--------------|------------|----------------|----------------|
// | `NoMemoryDive`               |              |            |                |                |
// | `MemoryDivePlaying`          | yes          |            |                |                |
// | `MemoryDiveLockedActionable` | yes          |            | yes            |                |
// | `MemoryDiveActionable`       | yes          | yes        |                |                |
// | `MemoryDiveAfterAction`      | yes          | yes        |                | yes            |
//
// Any state may follow any other, but only `MemoryDivePlaying` starts the tint, and only `NoMemoryDive` ends it. Other
// code uses the base class; see MemoryDiveManager.h.
#pragma once

#include "effects/shading/MonochromeController.h"
#include "game/exploration/dive/MemoryDiveManager.h"

#include <glm/vec3.hpp>

#include <memory>

namespace Host {
class StateAnimator;
}

namespace FNSound {
class FNSSource;
}

namespace Fennic::Solvane::MemoryDive {

class MemoryDiveEffect;

class MemoryDiveManagerImplement final : public MemoryDiveManager {
    HOST_TYPE(MemoryDiveManagerImplement, MemoryDiveManager, HOST_FIELD(m_references),
              HOST_FIELD(m_memoryDiveDirectionThreshold))

public:
    /// One transition.
    struct MemoryDiveObject {
        HOST_TYPE(MemoryDiveObject, void, HOST_FIELD(Effect), HOST_FIELD(Sound), HOST_FIELD(WaitSecond))

    public:
        /// Must be inactive at first, and have a `MemoryDiveTransitionAnimEventReciver`. Its clip must call
        /// "OnTransitionComplete".
        Host::Ref<Host::SceneObject> Effect;

        Host::Ref<FNSound::FNSSource> Sound;
        float WaitSecond = 0;  // seconds from the start of the sound to the start of the effect

        int playCount = 0;  // the number of running transitions that use it
    };

    struct References {
        HOST_TYPE(References, void, HOST_FIELD(TransitionAnimator), HOST_FIELD(Effecter), HOST_FIELD(MemoryDiveRur),
                  HOST_FIELD(MemoryDiveDade))

    public:
        Host::Ref<Host::StateAnimator> TransitionAnimator;
        Host::Ref<MemoryDiveEffect> Effecter;
        MemoryDiveObject MemoryDiveRur;
        MemoryDiveObject MemoryDiveDade;
    };

    static bool IsMemoryDiving(MemoryDiveState state);
    static bool IsLookActionable(MemoryDiveState state);
    static bool IsActionable(MemoryDiveState state) { return state == MemoryDiveState::MemoryDiveActionable; }

    bool IsMemoryDiveMode() const override { return IsMemoryDiving(m_currentState); }
    void RequestState(MemoryDiveState state) override { m_requestedState = state; }

    /// Applies a requested state now, instead of in the next frame.
    void UpdateRequest();

    bool CanEmitIndicateEffect() const override { return m_canEmitIndicateEffect; }
    void SetCanEmitIndicateEffect(bool canEmit) override { m_canEmitIndicateEffect = canEmit; }

    /// Both throw `InvalidOperationException` if the transition's `Effect` is empty or has no
    /// `MemoryDiveTransitionAnimEventReciver`. If several transitions overlap, the player can move again when the last
    /// one ends.
    Host::Task<> MemoryDiveRurAsync(bool playSound, Callback finishEvent, Callback preCompleteEvent,
                                    Callback fadeOutEvent) override;
    Host::Task<> MemoryDiveDadeAsync(bool playSound, Callback finishEvent, Callback preCompleteEvent,
                                     Callback fadeOutEvent) override;
    void SetMemoryDiveStartForward() override;

    bool IsExtendedDreamIsBusy() const override;
    bool IsMemoryDiveBusy() const override { return m_isMemoryDiveBusy; }
    void SetMemoryDiveBusyState(bool state) override { m_isMemoryDiveBusy = state; }

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override { EndTint(); }

private:
    struct Callbacks {
        Callback finish;
        Callback preComplete;
        Callback fadeOut;
    };

    void ChangeState(MemoryDiveState next);
    void EndTint();

    Host::Task<> PlayTransitionAsync(MemoryDiveObject& dive, bool playSound, Callbacks callbacks);
    void Hold(MemoryDiveObject& dive);
    void Release(MemoryDiveObject& dive);
    void PlaceAroundPlayer(Host::Transform& effect);

    References m_references;
    float m_memoryDiveDirectionThreshold = 30;  // degrees from the rig's front that still count as the front

    MemoryDiveState m_requestedState = MemoryDiveState::Invalid;  // `Invalid` while nothing is requested
    MemoryDiveState m_currentState = MemoryDiveState::NoMemoryDive;
    std::shared_ptr<MonochromeController::Handle> m_handle;
    glm::vec3 m_startForward{0};  // horizontal, of length 1; zero if none is stored
    bool m_canEmitIndicateEffect = true;
    bool m_isMemoryDiveBusy = false;
};

}  // namespace Fennic::Solvane::MemoryDive
