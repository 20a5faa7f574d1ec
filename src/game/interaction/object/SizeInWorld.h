// Lets icons and particles keep their size on a thing that is scaled.
#pragma once

#include "host/base/Math.h"
#include "host/objects/Transform.h"

namespace Fennic::InteractableObject {

/// Divides `size` by the world scale of `frame`. An axis with a scale of 0 gives 0.
inline glm::vec3 UndoScale(glm::vec3 size, const Host::Transform& frame) {
    const glm::vec3 scale = frame.WorldScale();
    for (int axis = 0; axis < 3; ++axis) {
        size[axis] = Host::NearlyEqual(scale[axis], 0) ? 0 : size[axis] / scale[axis];
    }
    return size;
}

}  // namespace Fennic::InteractableObject
