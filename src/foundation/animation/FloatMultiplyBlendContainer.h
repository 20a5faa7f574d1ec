// A blend stack that multiplies its layers, such as everything that makes an entity transparent. Without layers, its
// output is 1.
#pragma once

#include "foundation/animation/BaseBlendContainer.h"

namespace Fennic {

class FloatMultiplyBlendElement final : public BaseBlendElement<float> {
public:
    using BaseBlendElement::BaseBlendElement;
};

class FloatMultiplyBlendContainer final : public BaseBlendContainer<float, FloatMultiplyBlendElement> {
public:
    FloatMultiplyBlendContainer() : BaseBlendContainer(1) {}

protected:
    float Blend(const float& output, const float& layer) const override { return output * layer; }
};

}  // namespace Fennic
