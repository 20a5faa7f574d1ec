// A hand that touches things with its trigger colliders and takes them when its controller grips.
#pragma once

#include "host/interaction/ControllerInteractor.h"
#include "host/interaction/Touching.h"

namespace Host {

/// Marks interactors that touch things like a hand. Some interactables react only to them.
class ITouchableInteractor {
public:
    virtual ~ITouchableInteractor() = default;
};

class TouchInteractor : public Interaction::Touching<ControllerInteractor>, public ITouchableInteractor {
    HOST_TYPE(TouchInteractor, ControllerInteractor)

public:
    /// Ends the contact with a collider. It counts again only after the hand has left it and touches it anew.
    void ForceRemoveCollider(const Ref<Collider>& collider) { m_contacts.Remove(collider); }

    /// Returns all that it touches in this frame, the nearest first, also what is switched off.
    std::span<const Interaction::Contact> Touched() const { return m_contacts.All(); }
};

}  // namespace Host
