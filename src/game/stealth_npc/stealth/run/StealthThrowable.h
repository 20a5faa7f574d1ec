// Makes a prop a weapon and a lure: thrown at a guard it stuns him, and where it lands it makes a noise. At rest it
// turns kinematic until a hand takes it, so that guards do not push it about. One that lies on a thing that the
// player can take stays free, so that it falls when that is taken away.
//
// The component belongs on the object with the prop's `Body`, and with its `InteractableObject` if it has one.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Transform.h"
#include "host/physics/ContactReceiver.h"

namespace Host {
class PathObstacle;
}

namespace Fennic::InteractableObject {
class InteractableObject;
}

namespace Fennic::Solvane::Stealth {

class StealthSound;

class StealthThrowable final : public Host::Component, public Host::ContactReceiver {
    HOST_TYPE(StealthThrowable, Host::Component, HOST_FIELD(m_collisionSound), HOST_FIELD(m_navObstacle),
              HOST_FIELD(m_needsAccepter), HOST_FIELD(m_soundSpeedThreshould), HOST_FIELD(m_cooldownSoundCollision),
              HOST_FIELD(m_damageStunTime), HOST_FIELD(m_sleepThreshold), HOST_OPERATION(Respawn))

public:
    /// Puts it back where it began, without any speed.
    void Respawn();

private:
    void OnStarted() override;
    void OnFrame() override;
    void OnStruck(const Host::Strike& strike) override;
    bool LiesOnLooseThing() const;
    bool IsHeld() const;
    bool MayClatter() const;

    Host::Ref<StealthSound> m_collisionSound;     // optional
    Host::Ref<Host::PathObstacle> m_navObstacle;  // optional; guards walk round it while it rests
    bool m_needsAccepter = false;                 // it reacts only to objects with a `StealthThrowAccepter`
    float m_soundSpeedThreshould = 1.5f;          // a slower impact is silent; in metres per second
    float m_cooldownSoundCollision = 0.1f;        // the least seconds between two noises
    float m_damageStunTime = 5;                   // in seconds
    float m_sleepThreshold = 0.1f;                // the sleep threshold of its body

    Host::Ref<Host::Body> m_myRigidbody;
    Host::Ref<InteractableObject::InteractableObject> m_InteractableObject;
    Host::Pose m_initialPose;
    float m_timeLastSoundCollision = 0;
    bool m_isHittable = false;  // whether it was awake in the last frame
};

/// Marks what a throwable with `m_needsAccepter` reacts to. It goes on the collider's object, or on that of its body.
class StealthThrowAccepter final : public Host::Component {
    HOST_TYPE(StealthThrowAccepter, Host::Component)
};

/// Points out the throwables that are the children of its object. It hangs a copy of a marker below each one's prop
/// loader: the first child whose name begins with "GlobalProp Loader".
class StealthThrowableChecker final : public Host::Component {
    HOST_TYPE(StealthThrowableChecker, Host::Component, HOST_FIELD(m_target), HOST_OPERATION(StartCheck),
              HOST_OPERATION(EndCheck))

public:
    void StartCheck();

    /// Destroys every child of the loaders whose name begins with that of the marker.
    void EndCheck();

private:
    std::vector<Host::Ref<Host::Transform>> Loaders() const;

    Host::Ref<Host::SceneObject> m_target;
};

}  // namespace Fennic::Solvane::Stealth
