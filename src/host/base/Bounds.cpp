/*
 * Intersects rays with planes and boxes, and fits boxes around transformed ones. Distances are
 * measured in lengths of the ray's direction, which need not be normalised.
 */
#include "host/base/Bounds.h"

#include <algorithm>

namespace Host {

std::optional<glm::vec3> Ray::MeetPlane(const glm::vec3& point, const glm::vec3& normal) const {
    const float approach = glm::dot(direction, normal);
    if (std::abs(approach) < 0.001f) {
        return {};
    }
    // From height 5 straight down to a plane at 0 with its normal up, this is -5 / -1 = 5. The
    // signs cancel, so either side of the plane can be hit.
    const float distance = glm::dot(point - origin, normal) / approach;
    return distance > 0 ? std::optional(At(distance)) : std::nullopt;
}

Bounds Bounds::Transformed(const glm::mat4& matrix) const {
    // An empty box has size zero and would otherwise turn into a single point.
    if (IsEmpty()) {
        return {};
    }
    const glm::vec3 half = Size() * 0.5f;
    const glm::vec3 centre(matrix * glm::vec4(Centre(), 1));
    glm::vec3 reach(0);
    for (int axis = 0; axis < 3; ++axis) {
        reach.x += std::abs(matrix[axis].x) * half[axis];
        reach.y += std::abs(matrix[axis].y) * half[axis];
        reach.z += std::abs(matrix[axis].z) * half[axis];
    }
    return {centre - reach, centre + reach};
}

std::optional<float> Bounds::Enter(const Ray& ray) const {
    float enter = 0;
    float leave = std::numeric_limits<float>::max();
    for (int axis = 0; axis < 3; ++axis) {
        // Parallel to this pair of sides, the ray must already lie between them; dividing by 0
        // could give NaN.
        if (ray.direction[axis] == 0) {
            if (ray.origin[axis] < low[axis] || ray.origin[axis] > high[axis]) {
                return {};
            }
            continue;
        }
        const bool isForward = ray.direction[axis] > 0;
        // Starting at 0, enter stays 0 from inside, and a box behind the ray has leave below it.
        enter = std::max(enter, ((isForward ? low : high)[axis] - ray.origin[axis]) / ray.direction[axis]);
        leave = std::min(leave, ((isForward ? high : low)[axis] - ray.origin[axis]) / ray.direction[axis]);
    }
    return enter <= leave ? std::optional(enter) : std::nullopt;
}

}  // namespace Host
