// Small components that change a transform: one gives it another parent on request, the other keeps it facing the
// viewer.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/objects/Transform.h"

#include <glm/vec3.hpp>

namespace Fennic::Solvane::ObjectControl {

/// Attaches its object to another parent when content calls for it.
class ManualReparent final : public Host::Component {
    HOST_TYPE(ManualReparent, Host::Component, HOST_FIELD(m_targetParent), HOST_FIELD(worldPositionStays),
              HOST_OPERATION(Reparent), HOST_OPERATION(SetParent), HOST_OPERATION(SetTargetParent))

public:
    /// The parent that the next `Reparent` gives the object. Empty makes it a root object.
    const Host::Ref<Host::Transform>& TargetParent() const { return m_targetParent; }
    void SetTargetParent(const Host::Ref<Host::Transform>& parent) { m_targetParent = parent; }

    void Reparent() { Place()->SetParent(m_targetParent, worldPositionStays); }

    /// Sets the target parent, and reparents immediately.
    void SetParent(const Host::Ref<Host::Transform>& parent);

private:
    Host::Ref<Host::Transform> m_targetParent;
    bool worldPositionStays = true;  // otherwise the object keeps its local pose
};

}  // namespace Fennic::Solvane::ObjectControl

namespace Fennic::Solvane::UI {

/// Turns a label about the vertical so that it can be read: its forward axis points away from the player's head.
class HorizontalBillboard final : public Host::Component {
    HOST_TYPE(HorizontalBillboard, Host::Component, HOST_FIELD(m_targetTransform), HOST_FIELD(m_smoothTime))

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnLateFrame() override;

private:
    /// Returns the horizontal direction from the head to the target, with length 1; zero if the target is straight
    /// above or below the head.
    glm::vec3 CalcDirection() const;

    Host::Ref<Host::Transform> m_targetTransform;  // the transform that is turned; if not set, the component's own
    float m_smoothTime = 0;                        // about the seconds that it takes to follow the player

    glm::vec3 m_currentDirection{0};
    glm::vec3 m_currentVelocity{0};
};

}  // namespace Fennic::Solvane::UI
