// Told by the physics what touches its object. Any component can be one:
//
//     class Doormat : public Host::Component, public Host::ContactReceiver {
//         void OnEntered(const Host::Ref<Host::Collider>& other) override {
//             if (other->Self()->Tag() == "Player") { m_bell->Ring(); }
//         }
//
// It hears of the colliders on its own object, and with a `Body` also of those below, while it is active and enabled.
// A pair is noticed when one of the two belongs to a `Body` or is a `CapsuleMover`. All calls come after the simulation
// of a step: first everybody who was struck, then who was entered, then who is inside, then who was left.
#pragma once

#include "host/objects/Ref.h"

#include <glm/vec3.hpp>

namespace Host {

class Body;
class Collider;

/// The meeting of two solid colliders, of which one belongs to a body that moves freely.
struct Strike {
    Ref<Collider> other;
    Ref<Body> otherBody;         // empty when the other collider has none
    glm::vec3 relativeVelocity;  // of the other one, before the two met
};

class ContactReceiver {
public:
    virtual ~ContactReceiver() = default;

    /// Another collider has come to touch this one, and one of the two is a trigger.
    virtual void OnEntered(const Ref<Collider>& /*other*/) {}

    /// In every step as long as they touch, the first one included, also while a body sleeps.
    virtual void OnInside(const Ref<Collider>& /*other*/) {}

    /// They no longer touch, or the other one moved and was switched off. Nobody hears of the end of an object, nor of
    /// the switching off of one that stands still.
    virtual void OnLeft(const Ref<Collider>& /*other*/) {}

    /// Once for each contact of two solid colliders.
    virtual void OnStruck(const Strike& /*strike*/) {}
};

}  // namespace Host
