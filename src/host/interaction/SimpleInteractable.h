// A thing that can be touched and held but does not move, such as a button, a handle or a panel. It can be limited to
// interactors near its origin, or near a line that begins there.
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

    /// Return the point of the line that is nearest to `pos`, and its position on the line: 0 at `start`, 1 at `end`.
    /// The position is not clamped; it is below 0 or above 1 for a point beyond the ends.
    static glm::vec3 CalculateNearestPoint(const glm::vec3& start, const glm::vec3& end, const glm::vec3& pos);
    static float CalculateNearestPointRate(const glm::vec3& start, const glm::vec3& end, const glm::vec3& pos);

private:
    bool IsNearEnough(const Ref<Interactor>& interactor) const;

    HandViewState m_HandViewState = HandViewState::Disable;
    bool m_CheckInteractorDistance = false;
    float m_InteractableDistance = 0.1f;  // metres
    bool m_InteractableDistanceCheckCapsuleMode = false;
    glm::vec3 m_InteractableDistanceOffset{0};  // from the origin to the line's end, in the thing's rotation
};

}  // namespace Host
