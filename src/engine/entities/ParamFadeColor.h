// The colour of a fade in content: a named colour, or any other one.
//
//     "Color": {"Preset": "White"}
//     "Color": {"Preset": "Custom", "Custom": "#203050"}
#pragma once

#include "engine/core/data/VelinPreset.h"
#include "foundation/data/ColorDefine.h"
#include "host/objects/types/Type.h"

namespace Fennic::Velin {

struct ParamFadeColor {
    HOST_TYPE(ParamFadeColor, void, HOST_FIELD(Preset), HOST_FIELD(Custom))

    static const ParamFadeColor DefaultTransparent;
    static const ParamFadeColor DefaultBlack;
    static const ParamFadeColor DefaultWhite;

    Host::Color GetColor() const {
        return Preset == VelinPreset::ColorFade::Custom ? Custom : VelinPreset::ColorFadeToValue(Preset);
    }

    VelinPreset::ColorFade Preset = VelinPreset::ColorFade::Black;
    Host::Color Custom = ColorDefine::Black;  // used only with the preset `Custom`
};

inline constexpr ParamFadeColor ParamFadeColor::DefaultTransparent{VelinPreset::ColorFade::Transparent};
inline constexpr ParamFadeColor ParamFadeColor::DefaultBlack{VelinPreset::ColorFade::Black};
inline constexpr ParamFadeColor ParamFadeColor::DefaultWhite{VelinPreset::ColorFade::White};

}  // namespace Fennic::Velin
