/*
 * Turns the speeds and colours that authors pick by name into seconds and into a colour, with no
 * state.
 */
#include "engine/core/data/VelinPreset.h"

#include "foundation/data/ColorDefine.h"

namespace Fennic::Velin::VelinPreset {

// `Normal` and `Custom` both reach the default and return `baseValue` unchanged. With a base of 2
// seconds, `Fast` gives 1 and `Slower` gives 9.
float DurationToValue(Duration type, float baseValue) {
    switch (type) {
        case Duration::Instant:
            return 0;
        case Duration::Fastest:
            return baseValue * 0.1f;
        case Duration::Faster:
            return baseValue * 0.3f;
        case Duration::Fast:
            return baseValue * 0.5f;
        case Duration::PrettyFast:
            return baseValue * 0.8f;
        case Duration::PrettySlow:
            return baseValue * 1.5f;
        case Duration::Slow:
            return baseValue * 2;
        case Duration::Slower:
            return baseValue * 4.5f;
        case Duration::Slowest:
            return baseValue * 10;
        default:
            return baseValue;
    }
}

// `Transparent` and `Custom` share the default, so the result alone does not tell them apart.
Host::Color ColorFadeToValue(ColorFade type) {
    switch (type) {
        case ColorFade::White:
            return ColorDefine::White;
        case ColorFade::Black:
            return ColorDefine::Black;
        default:
            return ColorDefine::TransparentBlack;
    }
}

}  // namespace Fennic::Velin::VelinPreset
