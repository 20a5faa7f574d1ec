/*
 * Chooses the two ends of a colour layer's fade, and lays one colour over another.
 */
#include "foundation/animation/ColorBlendContainer.h"

namespace Fennic {

Host::ValueTween<Host::Color> ColorBlendElement::GetTween(Host::Color end, float duration) {
    return GetTween(Value().a <= 0 ? end.WithAlpha(0) : Value(), end, duration);
}

Host::ValueTween<Host::Color> ColorBlendElement::GetTween(Host::Color start, Host::Color end, float duration) {
    return BaseBlendElement::GetTween(start, end.a <= 0 ? start.WithAlpha(0) : end, duration);
}

// Colours count as weighted by their alpha already.
Host::Color ColorBlendContainer::Blend(const Host::Color& output, const Host::Color& layer) const {
    // Without this, a colour that remains at alpha 0 would still be added to the output.
    if (layer.a <= 0) {
        return output;
    }
    // At alpha 0.25, the layer is added to 0.75 of the output.
    return layer.a >= 1 ? layer : layer + output * (1 - layer.a);
}

}  // namespace Fennic
