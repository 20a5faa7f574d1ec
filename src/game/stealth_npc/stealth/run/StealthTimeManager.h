// The clock of a stealth scene. It stands still while the system menu is open, and freezes the scene meanwhile. Every
// routine of the section asks it first:
//
//     if (StealthTimeManager::IsPaused()) { return; }
//     co_await StealthTimeManager::Delay(2s, token);      // paused frames do not count
//
// Without a clock the section counts as paused. The clock freezes what stands in its own scene when it starts, and what
// `Add` names, but only the kinds that are switched on. Leave `m_pauseTweens` off in the game: the pause system holds
// the tweens already, and this later hold would catch those of the menu.
#pragma once

#include "host/objects/Component.h"

#include <chrono>

namespace Host {
class Body;
class Particles;
class PathWalker;
class SceneObject;
class StateAnimator;
}  // namespace Host

namespace Fennic::Velin {
class EntityAddonPickup;
}

namespace Fennic::Solvane::Lever {
class LeverObject;
}

namespace Fennic::Solvane::RemoteAction {
class RemoteActionEmitter;
}

namespace Fennic::Solvane::Stealth {

class StealthTimeManager final : public Host::Component {
    HOST_TYPE(StealthTimeManager, Host::Component, HOST_FIELD(m_pauseRigidbody), HOST_FIELD(m_pauseParticleSystem),
              HOST_FIELD(m_pauseAnimator), HOST_FIELD(m_pauseNavMeshAgent), HOST_FIELD(m_pauseTweens),
              HOST_FIELD(m_pauseEntityAddonPickup), HOST_FIELD(m_pauseLeverObject),
              HOST_FIELD(m_pauseRemoteActionEmitter))

public:
    /// The seconds of all frames or fixed steps that were not paused. Without a clock they are 0.
    static float Time() { return s_active ? s_active->m_time : 0; }
    static float FixedTime() { return s_active ? s_active->m_fixedTime : 0; }
    static float UnscaledTime() { return s_active ? s_active->m_unscaledTime : 0; }
    static float FixedUnscaledTime() { return s_active ? s_active->m_fixedUnscaledTime : 0; }

    /// Changes only at the end of a frame.
    static bool IsPaused() { return !s_active || s_active->m_isPaused; }

    /// Ask for a change at the end of this frame. It lasts one frame, unless the pause system agrees.
    static void Pause();
    static void Resume();

    /// Waits for at least one frame, and until this much of the clock's time has passed. It ends at once without a
    /// clock, and early when the clock is destroyed.
    static Host::Task<> Delay(std::chrono::duration<double> duration, Host::CancellationToken token = {});
    static Host::Task<> Delay(int milliseconds, Host::CancellationToken token = {});

    /// Lets the clock also freeze the bodies and particles of an object that was created after the clock's start, such
    /// as a shot.
    static void Add(const Host::SceneObject& created);

private:
    template <class T>
    using List = std::vector<Host::Ref<T>>;

    void OnCreated() override;
    void OnStarted() override;
    void OnFixedStep() override;
    void OnFrame() override;
    void OnDestroyed() override { m_tweenHold.End(); }

    template <class T>
    void Gather(bool isWanted, List<T>& list) const;
    Host::Task<> FollowRequestsAsync();
    void Freeze();
    void Thaw();

    static inline Host::Ref<StealthTimeManager> s_active;

    bool m_pauseRigidbody = false;
    bool m_pauseParticleSystem = false;
    bool m_pauseAnimator = false;
    bool m_pauseNavMeshAgent = false;
    bool m_pauseTweens = false;
    bool m_pauseEntityAddonPickup = false;
    bool m_pauseLeverObject = false;
    bool m_pauseRemoteActionEmitter = false;

    List<Host::Body> m_rigidbodys;
    List<Host::Particles> m_particleSystems;
    List<Host::StateAnimator> m_animators;
    List<Host::PathWalker> m_navMeshAgents;
    List<Velin::EntityAddonPickup> m_entityAddonPickups;
    List<Lever::LeverObject> m_leverObjects;
    List<RemoteAction::RemoteActionEmitter> m_remoteActionEmitters;

    float m_time = 0;
    float m_fixedTime = 0;
    float m_unscaledTime = 0;
    float m_fixedUnscaledTime = 0;
    bool m_isPaused = false;
    bool m_isPauseRequested = false;
    std::vector<std::function<void()>> m_thawSteps;  // each puts one frozen thing back as it was
    Host::Subscription m_tweenHold;
};

}  // namespace Fennic::Solvane::Stealth
