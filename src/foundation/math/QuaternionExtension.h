// Rotations: their axes, where one looks, and the way from and to the order in which texts and save files keep them.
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

/// Looks from `position` to `target` with the head up; no rotation when the two are one point.
glm::quat GetLookAt(const glm::vec3& position, const glm::vec3& target);

/// Of the upper left 3 × 3 of a matrix without scale. Any thread may call it.
glm::quat GetRotation(const glm::mat4& m);

/// Texts and content keep x, y, z, w; the constructor of a `glm::quat` takes w first.
inline glm::vec4 ToXyzw(const glm::quat& rotation) {
    return {rotation.x, rotation.y, rotation.z, rotation.w};
}
inline glm::quat FromXyzw(const glm::vec4& numbers) {
    return {numbers.w, numbers.x, numbers.y, numbers.z};
}

}  // namespace Fennic::QuaternionExtension
