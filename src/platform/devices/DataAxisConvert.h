// Remaps the components of rotations, for hand skeletons with different axes.
#pragma once

#include "host/objects/Object.h"
#include "host/objects/types/Type.h"

#include <glm/gtc/quaternion.hpp>

#include <vector>

namespace Fennic::Platform {

struct ParamAxisConvert {
    HOST_TYPE(ParamAxisConvert, void, HOST_FIELD(AxisX), HOST_FIELD(AxisY), HOST_FIELD(AxisZ), HOST_FIELD(AxisW))

    /// The source of a component: one of the four components, or its negative. `Original` keeps the component
    /// unchanged.
    HOST_INNER_ENUM(TypeAxis, Original, PlusX, MinusX, PlusY, MinusY, PlusZ, MinusZ, PlusW, MinusW)

    /// Returns the conversion that exchanges x and z.
    static ParamAxisConvert Default() { return {TypeAxis::PlusZ, TypeAxis::PlusY, TypeAxis::PlusX, TypeAxis::PlusW}; }

    /// Returns the component that `axis` names; 0 for `Original`.
    static float GetAxisValue(TypeAxis axis, const glm::quat& q);

    glm::quat Convert(const glm::quat& q) const;

    TypeAxis AxisX = TypeAxis::Original;
    TypeAxis AxisY = TypeAxis::Original;
    TypeAxis AxisZ = TypeAxis::Original;
    TypeAxis AxisW = TypeAxis::Original;
};

class DataAxisConvert final : public Host::Object {
    HOST_TYPE(DataAxisConvert, Host::Object, HOST_FIELD(ConvertsLeft), HOST_FIELD(ConvertsRight))

public:
    std::vector<ParamAxisConvert> ConvertsLeft;
    std::vector<ParamAxisConvert> ConvertsRight;
};

}  // namespace Fennic::Platform
