// Colours laid over each other, such as the fades of the whole screen:
//
//     const auto fade = m_normalFades.CreateElement(10);
//     co_await fade->TweenAsync(ColorDefine::Black, 0.5f);
//
// The lowest priority number ends on top. An opaque layer hides all below it.
#pragma once

#include "foundation/animation/BaseBlendContainer.h"
#include "host/base/Color.h"

namespace Fennic {

/// A layer that fades without passing through other colours: from transparent, it starts with the end colour at alpha
/// 0; to transparent, it only lowers the alpha of the start colour.
class ColorBlendElement final : public BaseBlendElement<Host::Color> {
public:
    using BaseBlendElement::BaseBlendElement;

protected:
    Host::ValueTween<Host::Color> GetTween(Host::Color end, float duration) override;
    Host::ValueTween<Host::Color> GetTween(Host::Color start, Host::Color end, float duration) override;
};

/// The stack of the colours. Without layers, its output is transparent black.
class ColorBlendContainer final : public BaseBlendContainer<Host::Color, ColorBlendElement> {
public:
    ColorBlendContainer() : BaseBlendContainer(Host::Color()) {}

protected:
    Host::Color Blend(const Host::Color& output, const Host::Color& layer) const override;
};

}  // namespace Fennic
