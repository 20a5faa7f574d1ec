// The spheres with which a hand pushes a `PushInteractable`. It goes on the object of the hand's interactor.
#pragma once

#include "host/base/Math.h"
#include "host/objects/Transform.h"

#include <vector>

namespace Fennic::Solvane::Interaction {

class PushInteractionShape final : public Host::Component {
    HOST_TYPE(PushInteractionShape, Host::Component, HOST_FIELD(m_elements))

public:
    struct Element {
        HOST_TYPE(Element, void, HOST_FIELD(BaseTransform), HOST_FIELD(Radius))

    public:
        Host::Ref<Host::Transform> BaseTransform;
        float Radius = 0;  // metres
    };

    /// Returns the point of the spheres that pushes deepest along `axis`, or zero when none pushes. Both are in the
    /// target's space. The target's face is a disc of `baseTriggerRadius` metres around the axis; below 0.001 it is
    /// unlimited.
    glm::vec3 GetNearestInteractableLocalPosition(const Host::Transform& target, float baseTriggerRadius,
                                                  const glm::vec3& axis = Host::Axis::Forward) const;

protected:
    void OnCreated() override;

private:
    std::vector<Element> m_elements;  // if empty, a single point at the component's own position
};

}  // namespace Fennic::Solvane::Interaction
