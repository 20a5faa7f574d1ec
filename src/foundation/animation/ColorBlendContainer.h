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

/// Fades without drifting through another colour: from nothing, only the end's alpha rises, and to nothing, only that
/// of the colour shown sinks.
class ColorBlendElement final : public BaseBlendElement<Host::Color> {
public:
    using BaseBlendElement::BaseBlendElement;

protected:
    Host::ValueTween<Host::Color> GetTween(Host::Color end, float duration) override;
    Host::ValueTween<Host::Color> GetTween(Host::Color start, Host::Color end, float duration) override;
};

/// Transparent black without layers.
class ColorBlendContainer final : public BaseBlendContainer<Host::Color, ColorBlendElement> {
public:
    ColorBlendContainer() : BaseBlendContainer(Host::Color()) {}

protected:
    Host::Color Blend(const Host::Color& output, const Host::Color& layer) const override;
};

}  // namespace Fennic
