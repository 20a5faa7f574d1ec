/*
 * Follows a prop's body frame by frame and answers its impacts. While the body is awake or held,
 * it counts as hittable; the frame in which it comes to rest ends that and decides whether it
 * turns kinematic. `OnStruck` reads this state to choose whether a guard is stunned, and uses
 * speed and a cooldown to choose whether there is a noise. The checker is separate: it hangs
 * markers below the throwables and finds them again by name.
 */
#include "game/stealth_npc/stealth/run/StealthThrowable.h"

#include "game/interaction/object/InteractableObject.h"
#include "game/stealth_npc/stealth/guards/StealthEnemy.h"
#include "game/stealth_npc/stealth/run/StealthTimeManager.h"
#include "game/stealth_npc/stealth/senses/StealthSound.h"
#include "host/interaction/Interactable.h"
#include "host/navigation/PathObstacle.h"
#include "host/objects/Clone.h"
#include "host/objects/Destruction.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Body.h"
#include "host/physics/Collider.h"
#include "host/physics/Queries.h"

namespace Fennic::Solvane::Stealth {
namespace {

/// Finds a component of the thing that was struck: on the object with its body or, failing that, on the one with its
/// collider.
template <class T>
Host::Ref<T> TryGetComponentFromCollision(const Host::Strike& strike) {
    const auto onBody = strike.otherBody ? strike.otherBody->Self()->Get<T>() : nullptr;
    return onBody ? onBody : strike.other->Self()->Get<T>();
}

}  // namespace

// ---- The throwable ----

void StealthThrowable::Respawn() {
    if (m_myRigidbody) {  // before its start it has not moved
        Place()->SetPose(m_initialPose);
        m_myRigidbody->Stop();
    }
}

void StealthThrowable::OnStarted() {
    m_myRigidbody = Self()->Get<Host::Body>();
    m_myRigidbody->SetSleepThreshold(m_sleepThreshold);
    m_InteractableObject = Self()->Get<InteractableObject::InteractableObject>();
    m_initialPose = Place()->GetPose();
    // Starts the cooldown, so that the prop is silent if it settles right after the scene begins.
    m_timeLastSoundCollision = StealthTimeManager::UnscaledTime();
}

void StealthThrowable::OnFrame() {
    if (StealthTimeManager::IsPaused()) {
        return;
    }
    const bool isAsleep = m_myRigidbody->IsAsleep() && !IsHeld();  // a body that a hand carries can sleep, too
    if (m_navObstacle) {
        m_navObstacle->SetEnabled(isAsleep);
    }
    // The exchange returns the state of the last frame, so the branch runs only in the frame in
    // which the prop goes from awake to asleep. Later frames leave the kinematic state to whoever
    // changes it, such as a hand.
    if (std::exchange(m_isHittable, !isAsleep) && isAsleep) {
        m_myRigidbody->SetIsKinematic(!LiesOnLooseThing());
    }
}

void StealthThrowable::OnStruck(const Host::Strike& strike) {
    if (m_needsAccepter && !TryGetComponentFromCollision<StealthThrowAccepter>(strike)) {
        return;
    }
    // A guard who walks into a prop at rest is not stunned. One that is held counts as awake, so a
    // blow with it does stun.
    if (const auto guard = TryGetComponentFromCollision<StealthEnemy>(strike); guard && m_isHittable) {
        guard->Damage(m_damageStunTime);
    }
    if (MayClatter() && glm::length(strike.relativeVelocity) >= m_soundSpeedThreshould) {
        m_timeLastSoundCollision = StealthTimeManager::UnscaledTime();
        m_collisionSound->PlayListenable();
    }
}

// A kinematic one would stay in the air when the thing on which it lies is taken away.
bool StealthThrowable::LiesOnLooseThing() const {
    constexpr float Gap = 0.01f;  // in metres
    const Host::Bounds own = Self()->GetBelow<Host::Collider>()->WorldBounds();
    std::array<Host::Ref<Host::Collider>, 16> colliders;
    // Half the diagonal reaches the corners of the box, and the gap takes in what the prop merely
    // touches. A box of 0.3 by 0.4 by 1.2 m has a diagonal of 1.3 m, which gives a radius of 0.66
    // m.
    Host::Physics::OverlapSphere(own.Centre(), glm::length(own.Size()) / 2 + Gap, colliders,
                                 {.triggers = Host::Physics::Triggers::Ignore});
    return std::ranges::any_of(colliders, [&](const Host::Ref<Host::Collider>& collider) {
        const auto thing = collider ? collider->Self()->GetAbove<Host::Interactable>() : nullptr;
        // The sphere also finds the prop itself and things beside it. Only a thing whose centre is
        // below the prop's lowest point counts as its support: with that point at 1.00 m, a tray
        // centred at 0.98 m does, and a box centred at 1.10 m does not.
        return thing && thing->Self() != Self() && collider->WorldBounds().Centre().y < own.low.y;
    });
}

bool StealthThrowable::IsHeld() const {
    return m_InteractableObject && m_InteractableObject->IsGrabbed();
}

bool StealthThrowable::MayClatter() const {
    return m_collisionSound && !IsHeld() &&
           StealthTimeManager::UnscaledTime() - m_timeLastSoundCollision >= m_cooldownSoundCollision;
}

// ---- The checker ----

void StealthThrowableChecker::StartCheck() {
    for (const auto& loader : Loaders()) {
        Host::Clone(m_target, loader);
    }
}

void StealthThrowableChecker::EndCheck() {
    for (const auto& loader : Loaders()) {
        // Works on a copy, because destroying a child changes the list that the loader holds.
        const std::vector<Host::Ref<Host::Transform>> children(loader->Children().begin(), loader->Children().end());
        for (const auto& child : children | std::views::reverse) {
            // Each `StartCheck` adds another copy, and the match by prefix removes them all in one
            // go.
            if (child && child->ObjectName().starts_with(m_target->ObjectName())) {
                Host::DestroyNow(child->Self());
            }
        }
    }
}

std::vector<Host::Ref<Host::Transform>> StealthThrowableChecker::Loaders() const {
    const auto isLoader = [](const Host::Transform* part) {
        return part->ObjectName().starts_with("GlobalProp Loader");
    };
    std::vector<Host::Ref<Host::Transform>> loaders;
    for (const Host::Transform* const throwable : Place()->Children()) {
        const auto parts = throwable->Children();
        // A throwable without a loader is left out, and so gets no marker.
        if (const auto loader = std::ranges::find_if(parts, isLoader); loader != parts.end()) {
            loaders.emplace_back(*loader);
        }
    }
    return loaders;
}

}  // namespace Fennic::Solvane::Stealth
