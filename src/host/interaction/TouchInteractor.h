// A hand that touches things with its trigger colliders and takes them when its controller grips.
#pragma once

#include "host/interaction/ControllerInteractor.h"
#include "host/interaction/Touching.h"

namespace Host {

/// Marks the interactors that touch as a hand does. Some things react to them alone.
class ITouchableInteractor {
public:
    virtual ~ITouchableInteractor() = default;
};

class TouchInteractor : public Interaction::Touching<ControllerInteractor>, public ITouchableInteractor {
    HOST_TYPE(TouchInteractor, ControllerInteractor)

public:
    /// As if it touched the collider no longer, until it touches it anew.
    void ForceRemoveCollider(const Ref<Collider>& collider) { m_contacts.Remove(collider); }
};

}  // namespace Host
