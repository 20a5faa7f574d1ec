// The extended dream replaces the area around the player by a dream version of it, its "twin". To switch, he holds the
// right hand's `Decide` button inside an area trigger, or a sequence plays `CommandChangeExtendedDream`. If he walks
// out of the area, the dream ends.
//
//     if (const auto dream = ExtendedDreamSystem::Find(); dream && dream->IsBusy()) { ... }
//
// Use `Find()`, because `Instance()` would create a system. The only one is in the permanent scene, with an
// `ExtendedDreamTable`. Its object needs a trigger collider and a kinematic `Body`. It follows the avatar's chest, and
// so detects the area triggers, which are on the layer "ExtendedDreamArea".
//
// The game does not auto-save in the dream, so the auto-save of a story node that ends there is lost.
#pragma once

#include "foundation/animation/FNEase.h"
#include "foundation/core/SingletonComponent.h"
#include "game/exploration/dream/BaseExtendedDreamSwitcher.h"
#include "host/base/Color.h"
#include "host/frame/RunSlot.h"
#include "host/frame/Task.h"
#include "host/physics/ContactReceiver.h"
#include "host/streams/Stream.h"

#include <functional>
#include <memory>
#include <optional>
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

/// Passes the scenario command's call to the system.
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

    /// The time in seconds in which the sphere of the transition effect opens or closes.
    static constexpr float TRANSITION_DURATION = 1.5f;

    // ==== The mode, the hold and the area triggers: ExtendedDreamSystem.cpp ====

    /// Returns the system, or an empty reference if there is none.
    static Host::Ref<ExtendedDreamSystem> Find() { return HasInstance() ? Instance() : nullptr; }

    bool IsExtendedDream() const { return m_reactiveIsExtendedDream.Value(); }
    Host::ReadOnlyValue<bool> ReactiveIsExtendedDream() const { return m_reactiveIsExtendedDream.ReadOnly(); }

    /// Publishes each time the player has woken because he left the area, once he sees the normal area again.
    Host::Observable<Host::Unit> ThrownBackAsObservable() const { return m_thrownBack; }

    /// Whether the player's hold or a command is switching the dream on or off. False while the dream ends because the
    /// player has left the area.
    bool IsTransitionPlaying() const { return m_toggleCount > 0; }

    /// Whether `IsTransitionPlaying()` is true, or the player is holding the pin device.
    bool IsBusy() const { return _isProcessingPinDevice || IsTransitionPlaying(); }

    /// The lock is a saved file switch. While it is on, the player cannot switch the dream by the button, and leaving
    /// the area does not end it. Commands still work.
    bool IsLocked() const;
    void Lock();
    void Unlock();

    /// Makes the right hand's controller vibrate once.
    void SetHapticImpulse();

    // ==== Transitions: ExtendedDreamSystemTransitions.cpp ====

    /// Switches the dream on or off, regardless of the lock and of where the player is. If another switch is under way,
    /// waits for its end first. If switching fails or is cancelled, the old area is restored before the task ends.
    Host::Task<> TryExtendedDreamAsync(Token token);

    /// Plays the fades and effects of entering the dream around `transition`, which changes the scene. Then turns on
    /// the file switch that marks the dream. `IsExtendedDream()` does not change.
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
    Host::Task<> LeaveUnlessInsideAsync();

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
    void StartEffect();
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
    Host::Ref<Host::SceneObject> _forcedCancellationAreaMessage;  // its animator needs "isOn" and a state "anm@Off"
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
    Host::Subject<Host::Unit> m_thrownBack;
    Area m_dreamedArea;          // the area whose dream version is shown; null outside the dream
    Host::Scene m_dreamedScene;  // the event scene from which the last dream was entered

    std::vector<Host::Ref<Host::SceneObject>> m_attachingColliders;  // the area triggers that the player touches
    bool _isStayingInExtendedDreamArea = false;
    bool _isShowforcedCancellationAreaMessage = false;

    bool _isPreviousDecide = false;
    bool m_isForceCancel = false;  // the player has left the area since he began to hold the button
    bool _isProcessingPinDevice = false;
    int m_toggleCount = 0;                       // the number of switches that are running or waiting
    std::optional<Host::RunSlot::Run> m_effect;  // that of the last switch
    bool m_isFlowRunning = false;                // a switch, or the forced end of a dream, is running
};

}  // namespace Fennic::Solvane::Visor
