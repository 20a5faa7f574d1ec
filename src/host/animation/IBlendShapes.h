// A component whose blend shapes a clip can animate. `SkinVisual` is the one that the host has.
#pragma once

#include <string_view>

namespace Host {

class IBlendShapes {
public:
    virtual ~IBlendShapes() = default;

    /// Returns the index of the blend shape with this name, or -1 when there is none.
    virtual int ShapeIndex(std::string_view name) const = 0;

    /// The weight of a blend shape, in percent. Any number is taken; an index without a shape is an error.
    virtual float ShapeWeight(int index) const = 0;
    virtual void SetShapeWeight(int index, float percent) = 0;
};

}  // namespace Host
