// Functions for rotations: their axes, looking at a point, and the rotation of a matrix.
#pragma once

#include "host/base/Math.h"

#include <glm/mat4x4.hpp>

namespace Fennic::QuaternionExtension {

inline glm::vec3 CreateUp(const glm::quat& rotation) {
    return rotation * Host::Axis::Up;
}
inline glm::vec3 CreateRight(const glm::quat& rotation) {
    return rotation * Host::Axis::Right;
}
inline glm::vec3 CreateForward(const glm::quat& rotation) {
    return rotation * Host::Axis::Forward;
}

/// Returns the rotation that looks from `position` to `target`, with the head up. No rotation if both are the same
/// point.
glm::quat GetLookAt(const glm::vec3& position, const glm::vec3& target);

/// Returns the rotation of a matrix that has no scale. Any thread may call it.
glm::quat GetRotation(const glm::mat4& m);

}  // namespace Fennic::QuaternionExtension
