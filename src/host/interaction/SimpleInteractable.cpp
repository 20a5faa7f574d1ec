/*
 * Adds a distance limit to the base class's hover and select tests, so an interactor must pass
 * both. The limit measures from the interactor's position to the thing's origin or, in capsule
 * mode, to a point on a line that starts there and turns with the thing.
 */
#include "host/interaction/SimpleInteractable.h"

#include "host/base/Math.h"
#include "host/interaction/Interactor.h"
#include "host/objects/Transform.h"

namespace Host {

bool SimpleInteractable::IsHoverableBy(const Ref<Interactor>& interactor) const {
    return Interactable::IsHoverableBy(interactor) && IsNearEnough(interactor);
}

bool SimpleInteractable::IsSelectableBy(const Ref<Interactor>& interactor) const {
    return Interactable::IsSelectableBy(interactor) && IsNearEnough(interactor);
}

bool SimpleInteractable::IsNearEnough(const Ref<Interactor>& interactor) const {
    // Without an interactor there is nothing to measure, so only the base test counts.
    if (!interactor || !m_CheckInteractorDistance) {
        return true;
    }
    const glm::vec3 hand = interactor->Place()->Position();
    const glm::vec3 start = Place()->Position();
    const glm::vec3 end = start + Place()->Rotation() * m_InteractableDistanceOffset;
    const glm::vec3 nearest = m_InteractableDistanceCheckCapsuleMode ? CalculateNearestPoint(start, end, hand) : start;
    return glm::distance(hand, nearest) <= m_InteractableDistance;
}

float SimpleInteractable::CalculateNearestPointRate(const glm::vec3& start, const glm::vec3& end,
                                                    const glm::vec3& pos) {
    const glm::vec3 line = end - start;
    // A line shorter than 0.0001 counts as a point, which avoids a division by zero. From (0,0,0)
    // to (2,0,0), a `pos` of (1,3,0) gives 2 / 4 = 0.5.
    return glm::length(line) < 0.0001f ? 0.0f : glm::dot(line, pos - start) / glm::dot(line, line);
}

glm::vec3 SimpleInteractable::CalculateNearestPoint(const glm::vec3& start, const glm::vec3& end,
                                                    const glm::vec3& pos) {
    return Lerp(start, end, CalculateNearestPointRate(start, end, pos));
}

}  // namespace Host
