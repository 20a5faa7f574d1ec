// The extended dream: exchanges the area in which the player stands for its dream twin, and back. He holds the right
// hand's `Decide` button inside an area trigger, or a sequence plays `CommandChangeExtendedDream`. Walking out of the
// area throws him back.
//
//     if (const auto dream = ExtendedDreamSystem::Find(); dream && dream->IsBusy()) { ... }
//
// Use `Find()`, because `Instance()` would make one. The one system stands in the permanent scene,
// with an `ExtendedDreamTable`. Its object needs a trigger and a kinematic `Body`; it follows the avatar's chest, and
// so notices the area triggers, which lie on the layer "ExtendedDreamArea".
//
// Auto-saves are skipped in the dream, so a node that ends there loses its own.
#pragma once

#include "foundation/animation/FNEase.h"
#include "foundation/core/SingletonComponent.h"
#include "game/exploration/dream/BaseExtendedDreamSwitcher.h"
#include "host/base/Color.h"
#include "host/frame/Task.h"
#include "host/physics/ContactReceiver.h"
#include "host/streams/Stream.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Host {
class HandController;
class StateAnimator;
}  // namespace Host

namespace Fennic::Solvane::MemoryRoom {
class IMemoryRoomTransitioner;
}

namespace Fennic::Solvane::Visor {

class ExtendedDreamModel;
class ExtendedDreamTable;
class PinDeviceDisplayer;

/// Leads the scenario command to the system.
class ExtendedDreamSwither final : public Base::BaseExtendedDreamSwitcher {
public:
    Host::Task<> TryExtendedDreamAsync(Host::CancellationToken token) override;
};

class ExtendedDreamSystem final : public SingletonComponent<ExtendedDreamSystem>, public Host::ContactReceiver {
    HOST_TYPE(ExtendedDreamSystem, SingletonComponent, HOST_FIELD(_durationRegardedAsCompleteExtendedDream),
              HOST_FIELD(_fadeOutWaitForSeconds), HOST_FIELD(_hapticAmplitude), HOST_FIELD(_hapticDuration),
              HOST_FIELD(_forcedCancellationAreaMessage), HOST_FIELD(_pinDeviceDisplayer),
              HOST_FIELD(_rightHandController), HOST_FIELD(m_idLockFileFlag), HOST_FIELD(m_idIsInDreamFileFlag),
              HOST_FIELD(m_TransitionParticlePrefab), HOST_FIELD(m_TransitionEdgeColor),
              HOST_FIELD(m_TransitionEdgeWidth), HOST_FIELD(m_TransitionEasing), HOST_FIELD(m_seEnter),
              HOST_FIELD(m_seExit), HOST_INJECT(m_memoryRoomTransitioner), HOST_OPERATION(Lock), HOST_OPERATION(Unlock),
              HOST_OPERATION(SetHapticImpulse))

    using Token = Host::CancellationToken;
    using Area = std::shared_ptr<ExtendedDreamModel>;

public:
    using Transition = std::function<Host::Task<>()>;

    /// The seconds in which the sphere of the transition effect opens, or closes.
    static constexpr float TRANSITION_DURATION = 1.5f;

    // ==== The mode, the hold and the area triggers: ExtendedDreamSystem.cpp ====

    /// Returns the system, or an empty reference when there is none.
    static Host::Ref<ExtendedDreamSystem> Find() { return HasInstance() ? Instance() : nullptr; }

    bool IsExtendedDream() const { return m_reactiveIsExtendedDream.Value(); }
    Host::ReadOnlyValue<bool> ReactiveIsExtendedDream() const { return m_reactiveIsExtendedDream.ReadOnly(); }

    /// True from the start of a toggle, by hold or by command, to its end. A forced return does not count.
    bool IsTransitionPlaying() const { return m_toggleCount > 0; }

    /// True during such a toggle, and while the player holds the pin device.
    bool IsBusy() const { return _isProcessingPinDevice || IsTransitionPlaying(); }

    /// The lock is a file switch. It stops the hold and the forced return, but not the command.
    bool IsLocked() const;
    void Lock();
    void Unlock();

    /// Makes the right hand's controller vibrate once.
    void SetHapticImpulse();

    // ==== Transitions: ExtendedDreamSystemTransitions.cpp ====

    /// Toggles the mode, whatever the lock, the blockers and the area triggers say. It waits for a toggle or a forced
    /// return that is under way. A swap that fails or is cancelled is taken back before the task ends.
    Host::Task<> TryExtendedDreamAsync(Token token);

    /// Plays the entry's fades and effects around a change of scene of the caller's own, and turns the in-dream file
    /// switch on. The mode's flag stays as it is.
    Host::Task<> ChangeToDreamAsync(Transition transition, Token token);

protected:
    void OnAwakeSingleton() override;
    void OnShutdownSingleton() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnInside(const Host::Ref<Host::Collider>& other) override;
    void OnLeft(const Host::Ref<Host::Collider>& other) override;

private:
    Host::Task<> SubscribeToVelinAsync();
    void OnSceneChanged(const Host::Scene& scene);
    Area CurrentArea() const;

    // The hold
    static bool PollDecide();
    bool IsBlockedByOthers() const;
    void TryDisplayPinDevice();
    Host::Task<> BootPinDeviceAsync(Area area);
    Host::Task<bool> FillGaugeAsync();

    // The way out of the area
    Host::Task<> LeaveAfterTeleportAsync();
    void LeaveUnlessInside();

    // The warning on the area's border
    void FindNearWall();
    void SetMessageActive(bool state, bool forceOff);

    // The flows and their effects
    Host::Task<> TryPlayEndEffectExtendedDreamAsync(Token token);
    Host::Task<> TryForcedCancelExtendedDreamAsync(Token token);
    Host::Task<> InTurnAsync(Transition flow, Token token);
    Host::Task<> EnterOrLeaveAsync(Token token);
    Host::Task<> PlayEntryAsync(Transition transition, Token token);
    Host::Task<> ChangeToNormalAsync(Token token);
    Host::Task<> ThrowBackAsync(Token token);
    Host::Task<> PlayTransitionParticleAsync();
    Host::Task<> RampEffectAsync(glm::vec3 centre, bool isOpening);
    void SetEffect(const glm::vec3& centre, float t) const;
    void SwitchEffectsOff() const;

    // The swap and the flag
    Host::Task<> ChangeExtendedDreamSceneAsync(bool isEntering, Token token);
    void SetDreamedArea(Area area);
    void SetExtendedFlagMode(bool flag);
    void SetInDreamSwitch(bool isOn) const;

    // ---- Authored. Times are in seconds ----

    float _durationRegardedAsCompleteExtendedDream = 2;  // how long the button must be held
    float _fadeOutWaitForSeconds = 1;                    // real time from the full gauge to the device's fade-out
    float _hapticAmplitude = 1;
    float _hapticDuration = 1;
    Host::Ref<Host::SceneObject> _forcedCancellationAreaMessage;  // its animator has "isOn", and a state "anm@Off"
    Host::Ref<PinDeviceDisplayer> _pinDeviceDisplayer;
    Host::Ref<Host::HandController> _rightHandController;
    int m_idLockFileFlag = 999900;
    int m_idIsInDreamFileFlag = 999910;
    Host::Ref<Host::SceneObject> m_TransitionParticlePrefab;
    Host::Color m_TransitionEdgeColor{0, 0, 1};
    float m_TransitionEdgeWidth = 0.5f;
    FNEase m_TransitionEasing;
    std::string m_seEnter = "SE_cmn_dream_in";
    std::string m_seExit = "SE_cmn_dream_out";

    // ---- At run time ----

    Host::Ref<MemoryRoom::IMemoryRoomTransitioner> m_memoryRoomTransitioner;
    Host::Ref<ExtendedDreamTable> _table;
    int _extendedDreamAreaLayer = -1;
    Host::Ref<Host::StateAnimator> m_messageAnimator;
    Host::Ref<Host::SceneObject> m_TransitionParticle;
    std::unique_ptr<ExtendedDreamSwither> m_swither;
    bool m_isReady = false;

    Host::ReactiveValue<bool> m_reactiveIsExtendedDream{false};
    Area m_dreamedArea;          // the area whose twin is shown; null while the flag is off
    Host::Scene m_dreamedScene;  // the base event scene from which the last dream began

    std::vector<Host::Ref<Host::SceneObject>> m_attachingColliders;  // the area triggers that the player touches
    bool _isStayingInExtendedDreamArea = false;
    bool _isShowforcedCancellationAreaMessage = false;

    bool _isPreviousDecide = false;
    bool m_isForceCancel = false;  // the player has left the area since the hold began
    bool _isProcessingPinDevice = false;
    int m_toggleCount = 0;         // toggles that run, or wait for their turn
    bool m_isFlowRunning = false;  // a toggle or a forced return has its turn
};

}  // namespace Fennic::Solvane::Visor
