// A thing that can be touched and taken but stays where it is: a button, a handle, a panel. It can be made to react
// only to what is near its origin, or near a line from there.
#pragma once

#include "host/interaction/HandViewState.h"
#include "host/interaction/Interactable.h"

namespace Host {

class SimpleInteractable : public Interactable, public IHandStateProvider {
    HOST_TYPE(SimpleInteractable, Interactable, HOST_FIELD(m_HandViewState), HOST_FIELD(m_CheckInteractorDistance),
              HOST_FIELD(m_InteractableDistance), HOST_FIELD(m_InteractableDistanceCheckCapsuleMode),
              HOST_FIELD(m_InteractableDistanceOffset))

public:
    bool IsHoverableBy(const Ref<Interactor>& interactor) const override;
    bool IsSelectableBy(const Ref<Interactor>& interactor) const override;

    HandViewState State() const override { return m_HandViewState; }

    /// The point of the line that is nearest to `pos`, and how far along the line it would lie if that went on for
    /// ever.
    static glm::vec3 CalculateNearestPoint(const glm::vec3& start, const glm::vec3& end, const glm::vec3& pos);
    static float CalculateNearestPointRate(const glm::vec3& start, const glm::vec3& end, const glm::vec3& pos);

private:
    bool IsNearEnough(const Ref<Interactor>& interactor) const;

    HandViewState m_HandViewState = HandViewState::Disable;
    bool m_CheckInteractorDistance = false;
    float m_InteractableDistance = 0.1f;  // metres
    bool m_InteractableDistanceCheckCapsuleMode = false;
    glm::vec3 m_InteractableDistanceOffset{0};  // the end of the line, as the thing is turned
};

}  // namespace Host
