/*
 * Runs a clock for the stealth scene that stands still during a pause, and freezes the scene's
 * moving things along with it. `Pause`, `Resume` and the poll of the pause system only set a
 * request; a loop at the end of the frame compares it with the actual state and then freezes or
 * thaws. Each frozen thing leaves behind a function that restores it, and the thaw runs these and
 * discards them. The lists are filled from the scene at the start, and `Add` extends them with
 * bodies and particles that are created later.
 */
#include "game/stealth_npc/stealth/run/StealthTimeManager.h"

#include "engine/entities/events/EntityAddonPickup.h"
#include "game/devices/facility/LeverObject.h"
#include "game/devices/scene/remote/RemoteActions.h"
#include "game/menus/pause/PauseSystem.h"
#include "host/animation/states/StateAnimator.h"
#include "host/frame/Clock.h"
#include "host/frame/Waits.h"
#include "host/navigation/PathWalker.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Body.h"
#include "host/picture/particles/Particles.h"
#include "host/tweens/Tween.h"

namespace Fennic::Solvane::Stealth {
namespace {

// Each of these freezes one thing, and returns the function that thaws it.

/// A body that is free again already has been let go by a hand that opened during the pause.
auto Frozen(Host::Body& body) {
    // Has to be read before the body is made kinematic below. Afterwards every body would seem to
    // have been kinematic, and none would be set free again.
    const auto thaw = [wasKinematic = body.IsKinematic(), velocity = body.Velocity(),
                       spin = body.AngularVelocity()](Host::Body& frozen) {
        if (frozen.IsKinematic()) {
            frozen.SetIsKinematic(wasKinematic);  // first, since a kinematic body takes no speed
            frozen.SetVelocity(velocity);
            frozen.SetAngularVelocity(spin);
        }
    };
    body.SetIsKinematic(true);
    return thaw;
}

auto Frozen(Host::PathWalker& walker) {
    const bool isActive = walker.Self()->IsActiveSelf();
    const auto thaw = [isActive, wasStopped = walker.IsStopped(),
                       velocity = walker.Velocity()](Host::PathWalker& frozen) {
        // Goes by the state at the freeze: a walker that was inactive then was not stopped, so
        // there is nothing to restore.
        if (isActive) {
            frozen.SetVelocity(velocity);
            frozen.SetIsStopped(wasStopped);
        }
    };
    if (isActive) {
        walker.SetIsStopped(true);
        walker.SetVelocity({});  // a stopped walker only brakes
    }
    return thaw;
}

/// What stands still already is left to whoever stopped it, such as the pause that stops all props.
auto Frozen(Host::StateAnimator& animator) {
    const float speed = animator.Speed();
    animator.SetSpeed(0);
    return [speed](Host::StateAnimator& frozen) {
        if (speed != 0) {
            frozen.SetSpeed(speed);
        }
    };
}

auto Frozen(Host::Particles& particles) {
    const float speed = particles.SimulationSpeed();
    particles.SetSimulationSpeed(0);
    return [speed](Host::Particles& frozen) { frozen.SetSimulationSpeed(speed); };
}

/// For classes with a `SetIsPaused` of their own.
template <class Pausable>
auto Frozen(Pausable& thing) {
    // Overload resolution prefers the plain functions above where they fit, so this one serves the
    // pickups, levers and remote emitters.
    thing.SetIsPaused(true);
    return [](Pausable& frozen) { frozen.SetIsPaused(false); };
}

template <class T>
void FreezeAll(const std::vector<Host::Ref<T>>& things, std::vector<std::function<void()>>& thawSteps) {
    for (const Host::Ref<T>& thing : things) {
        if (thing) {
            // `Frozen` runs while the capture is made, so the thing freezes now and only its thaw
            // is put off. The thing may be destroyed during the pause, hence the second test
            // inside.
            thawSteps.emplace_back([thing, thaw = Frozen(*thing)] {
                if (thing) {
                    thaw(*thing);
                }
            });
        }
    }
}

}  // namespace

// ---- Requests ----

void StealthTimeManager::Pause() {
    if (s_active) {
        s_active->m_isPauseRequested = true;
    }
}

void StealthTimeManager::Resume() {
    if (s_active) {
        s_active->m_isPauseRequested = false;
    }
}

Host::Task<> StealthTimeManager::Delay(std::chrono::duration<double> duration, Host::CancellationToken token) {
    // Without an active manager the loop is not entered, and the delay ends at once.
    const auto clock = s_active;
    for (double elapsed = 0; clock;) {
        co_await Host::NextFrame(token);
        if (!IsPaused()) {
            elapsed += Host::Clock::FrameTime();
            // Only frames outside a pause count. With frames of 0.02 s, a delay of 0.05 s ends
            // after the third, at 0.06 s. The tolerance saves a further frame when rounding leaves
            // the sum just short, and a delay of 0 still takes one frame.
            if (elapsed + Host::Clock::Tolerance >= duration.count()) {
                break;
            }
        }
    }
}

Host::Task<> StealthTimeManager::Delay(int milliseconds, Host::CancellationToken token) {
    return Delay(std::chrono::milliseconds(milliseconds), std::move(token));
}

void StealthTimeManager::Add(const Host::SceneObject& created) {
    const auto add = [&]<class T>(bool isWanted, List<T>& list) {
        if (isWanted) {
            std::erase_if(list, [](const Host::Ref<T>& known) { return !known; });  // shots come and go
            std::ranges::copy(created.GetAllBelow<T>(Host::Inactive::Include), std::back_inserter(list));
        }
    };
    if (s_active) {
        // This only extends the lists. What is added during a pause is first frozen by the next
        // one.
        add(s_active->m_pauseRigidbody, s_active->m_rigidbodys);
        add(s_active->m_pauseParticleSystem, s_active->m_particleSystems);
    }
}

// ---- Its life ----

void StealthTimeManager::OnCreated() {
    // The first manager keeps the role, and a second one does not displace it.
    if (!s_active) {
        s_active = this;
    }
}

void StealthTimeManager::OnStarted() {
    Gather(m_pauseRigidbody, m_rigidbodys);
    Gather(m_pauseParticleSystem, m_particleSystems);
    Gather(m_pauseAnimator, m_animators);
    Gather(m_pauseNavMeshAgent, m_navMeshAgents);
    Gather(m_pauseEntityAddonPickup, m_entityAddonPickups);
    Gather(m_pauseLeverObject, m_leverObjects);
    Gather(m_pauseRemoteActionEmitter, m_remoteActionEmitters);
    FollowRequestsAsync().Forget();
}

template <class T>
void StealthTimeManager::Gather(bool isWanted, List<T>& list) const {
    if (!isWanted) {
        return;
    }
    // Inactive objects are included, so that one which is switched on later is known, too. An
    // object that went through `Add` before this start can be gathered again here, which is how a
    // thing gets into a list twice.
    for (const auto& root : Self()->InScene().Roots()) {
        std::ranges::copy(root->GetAllBelow<T>(Host::Inactive::Include), std::back_inserter(list));
    }
}

void StealthTimeManager::OnFixedStep() {
    if (!m_isPaused) {
        m_fixedTime += Host::Clock::FixedStep();
        m_fixedUnscaledTime += Host::Clock::UnscaledFixedStep();
    }
}

void StealthTimeManager::OnFrame() {
    const bool isWanted = Solvane::Pause::PauseSystem::IsPaused(Solvane::Pause::PauseCategory::Stealth);
    // Where the pause system disagrees with the actual state, its wish replaces whatever was
    // requested before.
    if (isWanted != m_isPaused) {
        m_isPauseRequested = isWanted;
    }
    if (!m_isPaused) {
        m_time += Host::Clock::FrameTime();
        m_unscaledTime += Host::Clock::UnscaledFrameTime();
    }
}

// ---- Freezing ----

Host::Task<> StealthTimeManager::FollowRequestsAsync() {
    while (Self()->IsActiveSelf()) {
        // At the end of the frame, so that the state does not change between the updates of one
        // frame. A `Pause` and a `Resume` within the same frame cancel out.
        co_await Host::NextPass(Host::FramePoint::End, Lifetime());
        if (m_isPauseRequested != m_isPaused) {
            m_isPauseRequested ? Freeze() : Thaw();
        }
    }
}

void StealthTimeManager::Freeze() {
    FreezeAll(m_rigidbodys, m_thawSteps);
    FreezeAll(m_navMeshAgents, m_thawSteps);
    FreezeAll(m_animators, m_thawSteps);
    FreezeAll(m_particleSystems, m_thawSteps);
    FreezeAll(m_entityAddonPickups, m_thawSteps);
    FreezeAll(m_leverObjects, m_thawSteps);
    FreezeAll(m_remoteActionEmitters, m_thawSteps);
    if (m_pauseTweens) {
        m_tweenHold = Host::HoldTweens();
    }
    m_isPaused = true;
}

// In reverse order, because a body can be in the list twice. Its first entry has the state from before the pause, and
// has to be applied last.
void StealthTimeManager::Thaw() {
    // A particle system that is listed twice stores its speed of 1 first and then 0. Backwards, 0
    // is set and then 1; forwards, it would be left at 0.
    for (const auto& thaw : m_thawSteps | std::views::reverse) {
        thaw();
    }
    // The steps hold the state of this one pause, and the next freeze has to begin with an empty
    // list.
    m_thawSteps.clear();
    m_tweenHold.End();
    m_isPaused = false;
}

}  // namespace Fennic::Solvane::Stealth
