// The interface for components that are notified of contacts with their object:
//
//     class Doormat : public Host::Component, public Host::ContactReceiver {
//         void OnEntered(const Host::Ref<Host::Collider>& other) override {
//             if (other->Self()->Tag() == "Player") { m_bell->Ring(); }
//         }
//
// A receiver is notified while it is active and enabled, of the colliders on its own object, and if that has a `Body`,
// also of those below. Contacts are detected only if one of the two colliders belongs to a `Body` or is a
// `CapsuleMover`. All calls come after a simulation step, in this order: `OnStruck`, `OnEntered`, `OnInside`, `OnLeft`.
#pragma once

#include "host/objects/Ref.h"

#include <glm/vec3.hpp>

namespace Host {

class Body;
class Collider;

/// A collision of two solid colliders, at least one of which belongs to a freely moving body.
struct Strike {
    Ref<Collider> other;
    Ref<Body> otherBody;         // empty when the other collider has none
    glm::vec3 relativeVelocity;  // of the other collider before the collision, in metres per second
};

class ContactReceiver {
public:
    virtual ~ContactReceiver() = default;

    /// Another collider has begun to touch this one, and at least one of them is a trigger.
    virtual void OnEntered(const Ref<Collider>& /*other*/) {}

    /// Called in every step while the two touch, including the first one, and also while bodies sleep.
    virtual void OnInside(const Ref<Collider>& /*other*/) {}

    /// The two no longer touch. Also called when the other collider is switched off, if it belongs to a `Body` or is a
    /// `CapsuleMover`. Not called when an object is destroyed.
    virtual void OnLeft(const Ref<Collider>& /*other*/) {}

    /// Called once for each collision of two solid colliders.
    virtual void OnStruck(const Strike& /*strike*/) {}
};

}  // namespace Host
