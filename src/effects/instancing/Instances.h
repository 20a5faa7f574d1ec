// The view test and the maths helpers that the worker jobs of flocks and particles share. Any thread may use them.
#pragma once

#include "host/base/Errors.h"

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

#include <algorithm>
#include <cmath>
#include <span>

namespace Fennic {

/// Decides which instances are worth drawing.
struct CullingContext {
    bool Sees(const glm::vec3& point) const {
        const glm::vec3 way = point - CameraPosition;
        const float length = glm::length(way);
        return IsNoCulling ||
               (length > 0.01f && length < Distance && glm::dot(way / length, CameraForward) > glm::radians(Degree));
    }

    glm::vec3 CameraPosition{0};
    glm::vec3 CameraForward{0, 0, 1};
    float Distance = 0;  // in metres; nothing is drawn at this distance or beyond

    /// Not an angle: in radians, it is the least cosine between the view and an instance. 23 admits about 66 degrees.
    float Degree = 0;

    bool IsNoCulling = false;  // everything is drawn
};

/// Clamps to [0, 1]. NaN becomes 1, so the result of a division by 0 is safe.
inline float Saturate(float value) {
    return value < 1 ? std::max(value, 0.0f) : 1;
}

inline bool IsFinite(const glm::vec3& vector) {
    return std::isfinite(vector.x) && std::isfinite(vector.y) && std::isfinite(vector.z);
}

/// The transform that scales, then rotates, then moves.
inline glm::mat4 PlaceOf(const glm::vec3& position, const glm::quat& rotation, const glm::vec3& scale) {
    const glm::mat3 axes = glm::mat3_cast(rotation);
    return {{axes[0] * scale.x, 0}, {axes[1] * scale.y, 0}, {axes[2] * scale.z, 0}, {position, 1}};
}

/// Copies `length` elements. Throws `ArgumentOutOfRangeException` when they do not lie within both arrays.
template <class T>
void CopyRange(std::span<const T> source, std::size_t srcOffset, std::span<T> dest, std::size_t destOffset,
               std::size_t length) {
    if (srcOffset + length > source.size() || destOffset + length > dest.size()) {
        throw Host::ArgumentOutOfRangeException("length", static_cast<std::int64_t>(length));
    }
    std::ranges::copy(source.subspan(srcOffset, length), dest.subspan(destOffset).begin());
}

}  // namespace Fennic
