// Small components that do one thing to a transform: hang it elsewhere on a call, or keep it turned to the viewer.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/objects/Transform.h"

#include <glm/vec3.hpp>

namespace Fennic::Solvane::ObjectControl {

/// Hangs its object below another one when it is told to.
class ManualReparent final : public Host::Component {
    HOST_TYPE(ManualReparent, Host::Component, HOST_FIELD(m_targetParent), HOST_FIELD(worldPositionStays),
              HOST_OPERATION(Reparent), HOST_OPERATION(SetParent), HOST_OPERATION(SetTargetParent))

public:
    /// Where the next `Reparent` hangs the object. Empty makes it a root.
    const Host::Ref<Host::Transform>& TargetParent() const { return m_targetParent; }
    void SetTargetParent(const Host::Ref<Host::Transform>& parent) { m_targetParent = parent; }

    void Reparent() { Place()->SetParent(m_targetParent, worldPositionStays); }

    /// Sets the target parent, and reparents at once.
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
    /// Of length 1, or zero when the target is straight above or below the head.
    glm::vec3 CalcDirection() const;

    Host::Ref<Host::Transform> m_targetTransform;  // what is turned; the own transform when it is unset
    float m_smoothTime = 0;                        // seconds in which it nearly catches up with the player

    glm::vec3 m_currentDirection{0};
    glm::vec3 m_currentVelocity{0};
};

}  // namespace Fennic::Solvane::UI
