/*
 * Rearranges the parts of a quaternion, each with an optional change of sign, to convert between
 * axis conventions.
 */
#include "platform/DataAxisConvert.h"

namespace Fennic::Platform {

float ParamAxisConvert::GetAxisValue(TypeAxis axis, const glm::quat& q) {
    switch (axis) {
        case TypeAxis::PlusX:
            return q.x;
        case TypeAxis::MinusX:
            return -q.x;
        case TypeAxis::PlusY:
            return q.y;
        case TypeAxis::MinusY:
            return -q.y;
        case TypeAxis::PlusZ:
            return q.z;
        case TypeAxis::MinusZ:
            return -q.z;
        case TypeAxis::PlusW:
            return q.w;
        case TypeAxis::MinusW:
            return -q.w;
        default:
            // `Original` would end here, too, so `Convert` handles it before the call.
            return 0;
    }
}

glm::quat ParamAxisConvert::Convert(const glm::quat& q) const {
    const auto value = [&](TypeAxis axis, float original) {
        return axis == TypeAxis::Original ? original : GetAxisValue(axis, q);
    };
    // The order is w, x, y, z. Each part reads the unchanged input, so swaps work: with `AxisX` as
    // `MinusY`, a y of 0.5 gives an x of -0.5.
    return {value(AxisW, q.w), value(AxisX, q.x), value(AxisY, q.y), value(AxisZ, q.z)};
}

}  // namespace Fennic::Platform
