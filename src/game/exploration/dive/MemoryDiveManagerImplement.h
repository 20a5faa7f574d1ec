// The game's memory dive. Its state sets four flags of an animator, which drives the sepia of a `MemoryDiveEffect`:
//
// | state                        | MemoryDiving | Actionable | LockActionable | ActionExecuted |
// |------------------------------|--------------|------------|----------------|----------------|
// | `NoMemoryDive`               |              |            |                |                |
// | `MemoryDivePlaying`          | yes          |            |                |                |
// | `MemoryDiveLockedActionable` | yes          |            | yes            |                |
// | `MemoryDiveActionable`       | yes          | yes        |                |                |
// | `MemoryDiveAfterAction`      | yes          | yes        |                | yes            |
//
// Any state may follow any other, but only `MemoryDivePlaying` starts the tint, and only `NoMemoryDive` ends it.
// Callers use the base class; see MemoryDiveManager.h.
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
        /// Authored inactive, with a `MemoryDiveTransitionAnimEventReciver`. Its clip must call "OnTransitionComplete".
        Host::Ref<Host::SceneObject> Effect;

        Host::Ref<FNSound::FNSSource> Sound;
        float WaitSecond = 0;  // from the start of the sound to that of the effect

        int playCount = 0;  // the transitions that use it now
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

    /// Applies a pending request now, instead of in the next frame hook.
    void UpdateRequest();

    bool CanEmitIndicateEffect() const override { return m_canEmitIndicateEffect; }
    void SetCanEmitIndicateEffect(bool canEmit) override { m_canEmitIndicateEffect = canEmit; }

    /// Both fail with `InvalidOperationException`, before they hold anything, without an effect that has a relay. Of
    /// transitions that overlap, the last to end gives the player back.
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
    float m_memoryDiveDirectionThreshold = 30;  // directions within so many degrees of the rig's front count as it

    MemoryDiveState m_requestedState = MemoryDiveState::Invalid;  // stands for no request
    MemoryDiveState m_currentState = MemoryDiveState::NoMemoryDive;
    std::shared_ptr<MonochromeController::Handle> m_handle;
    glm::vec3 m_startForward{0};  // horizontal, of length 1; zero when none is noted
    bool m_canEmitIndicateEffect = true;
    bool m_isMemoryDiveBusy = false;
};

}  // namespace Fennic::Solvane::MemoryDive
