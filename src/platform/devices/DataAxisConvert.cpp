/*
 * Builds a new rotation by picking each component, with its sign, from the unchanged input
 * rotation.
 */
#include "platform/devices/DataAxisConvert.h"

#include <array>

namespace Fennic::Platform {

float ParamAxisConvert::GetAxisValue(TypeAxis axis, const glm::quat& q) {
    if (axis == TypeAxis::Original) {
        return 0;
    }
    const std::array components{q.x, q.y, q.z, q.w};
    // MinusY is 4, so place is 3: 3 / 2 gives index 1, which is y, and the odd place negates it.
    const auto place = static_cast<std::size_t>(axis) - 1;  // each component has its plus and then its minus
    return place % 2 == 0 ? components[place / 2] : -components[place / 2];
}

glm::quat ParamAxisConvert::Convert(const glm::quat& q) const {
    const auto value = [&](TypeAxis axis, float original) {
        return axis == TypeAxis::Original ? original : GetAxisValue(axis, q);
    };
    return {value(AxisW, q.w), value(AxisX, q.x), value(AxisY, q.y), value(AxisZ, q.z)};
}

}  // namespace Fennic::Platform
