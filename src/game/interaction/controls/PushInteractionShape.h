// The spheres with which a hand pushes a `PushInteractable`. It goes on the object of the hand's interactor.
#pragma once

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

    /// Returns the point of the spheres that pushes deepest along the target's z, in the target's space, or zero when
    /// none pushes. The target's face is a disc of `baseTriggerRadius` metres around that axis; below 0.001 it is
    /// unlimited.
    glm::vec3 GetNearestInteractableLocalPosition(const Host::Transform& target, float baseTriggerRadius) const;

protected:
    void OnCreated() override;

private:
    std::vector<Element> m_elements;  // if empty, a single point at the component's own position
};

}  // namespace Fennic::Solvane::Interaction
