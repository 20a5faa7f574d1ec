/*
 * Tells the sides apart by the sign of a dot product, once height is dropped from the offset
 * between interactor and object.
 */
#include "game/interaction/controls/HoverOnlyOneSideInteractable.h"

#include "host/base/Math.h"
#include "host/interaction/Interactor.h"

namespace Fennic::Solvane::Interaction {

bool HoverOnlyOneSideInteractable::IsHoverableBy(const Host::Ref<Host::Interactor>& interactor) const {
    constexpr float EPSILON = 0.001f;
    const glm::vec3 way = Host::ProjectOnPlane(interactor->Place()->Position() - Place()->Position(), Host::Axis::Up);
    if (glm::length(way) < EPSILON) {
        return false;
    }
    const float ahead = glm::dot(way, Place()->Forward());
    // An interactor exactly beside the object gives 0, which neither side accepts.
    return m_sideType == ZSideType::Positive ? ahead > 0 : ahead < 0;
}

}  // namespace Fennic::Solvane::Interaction
