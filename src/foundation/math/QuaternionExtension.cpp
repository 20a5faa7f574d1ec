#include "foundation/math/QuaternionExtension.h"

#include "foundation/math/Vector3Extension.h"

namespace Fennic::QuaternionExtension {

glm::quat GetLookAt(const glm::vec3& position, const glm::vec3& target) {
    if (position == target) {
        return Host::NoRotation;
    }
    const glm::vec3 forward = Vector3Extension::Direction(target, position);
    const glm::vec3 right = Host::Normalised(glm::cross(Host::Axis::Up, forward));
    const glm::vec3 up = Host::Normalised(glm::cross(forward, right));
    // Straight up or down both are zero: the rotation is the right one but for its length.
    return Host::Normalised(GetRotation({{right, 0}, {up, 0}, {forward, 0}, {0, 0, 0, 1}}));
}

glm::quat GetRotation(const glm::mat4& m) {
    // Four times the squares of x, y, z and w. The greatest is the one to divide by.
    const std::array squares = {m[0][0] - m[1][1] - m[2][2] + 1, -m[0][0] + m[1][1] - m[2][2] + 1,
                                -m[0][0] - m[1][1] + m[2][2] + 1, m[0][0] + m[1][1] + m[2][2] + 1};
    const auto greatest = std::ranges::max_element(squares);
    const float s = std::sqrt(*greatest) / 2;
    const float d = 0.25f / s;
    const float xy = (m[0][1] + m[1][0]) * d;
    const float xz = (m[2][0] + m[0][2]) * d;
    const float yz = (m[1][2] + m[2][1]) * d;
    const float wx = (m[1][2] - m[2][1]) * d;
    const float wy = (m[2][0] - m[0][2]) * d;
    const float wz = (m[0][1] - m[1][0]) * d;
    switch (greatest - squares.begin()) {
        case 0:
            return {wx, s, xy, xz};
        case 1:
            return {wy, xy, s, yz};
        case 2:
            return {wz, xz, yz, s};
        default:
            return {s, wx, wy, wz};
    }
}

}  // namespace Fennic::QuaternionExtension
