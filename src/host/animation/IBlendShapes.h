// The interface of components whose blend shapes clips can animate. The host's own one is `SkinVisual`.
#pragma once

#include <string_view>

namespace Host {

class IBlendShapes {
public:
    virtual ~IBlendShapes() = default;

    /// Returns the index of the blend shape with this name, or -1 when there is none.
    virtual int ShapeIndex(std::string_view name) const = 0;

    /// The weight of a blend shape in percent; values outside 0 to 100 are allowed. Throws for an invalid index.
    virtual float ShapeWeight(int index) const = 0;
    virtual void SetShapeWeight(int index, float percent) = 0;
};

}  // namespace Host
