// The colours of the pattern buttons' frames for each emotion, and how bright a button is when it is dark, lit, or in
// full glow. The stock shaders add emission evenly over a surface, so factors above 1 wash the icon out.
#pragma once

#include "game/minigames/pattern/EmotionType.h"
#include "host/base/Color.h"
#include "host/objects/Object.h"
#include "host/objects/types/Type.h"

#include <vector>

namespace Fennic::Solvane::SubQuest {

class SubQuest001ButtonColorSetting final : public Host::Object {
    HOST_TYPE(SubQuest001ButtonColorSetting, Host::Object, HOST_FIELD(ButtonSufaceColors), HOST_FIELD(Emotions),
              HOST_FIELD(ButtonInsideColorRate_S), HOST_FIELD(ButtonInsideColorRate_V),
              HOST_FIELD(ButtonInsideColorRate_On_S), HOST_FIELD(ButtonInsideColorRate_On_V),
              HOST_FIELD(DisableIntensity), HOST_FIELD(EnableIntensity), HOST_FIELD(ButtonGlowIntensityLocked),
              HOST_FIELD(ButtonGlowIntensity), HOST_FIELD(DisabledFrameEmission), HOST_FIELD(EnabledFrameEmisson),
              HOST_FIELD(GlowFrameEmissonLocked), HOST_FIELD(GlowFrameEmisson), HOST_FIELD(GlowFrameFlickEmissionSpeed),
              HOST_FIELD(GlowFrameFlickEmissionStlength))

public:
    struct ButtonSufaceColor {
        HOST_TYPE(ButtonSufaceColor, void, HOST_FIELD(BaseColor), HOST_FIELD(EmissionColor))

        Host::Color BaseColor;
        Host::Color EmissionColor;
    };

    struct EmotionColorSetting {
        HOST_TYPE(EmotionColorSetting, void, HOST_FIELD(Type), HOST_FIELD(EmotionColorBaseColor),
                  HOST_FIELD(EmotionColorEmissionColor))

        EmotionType Type = EmotionType::Angry;
        Host::Color EmotionColorBaseColor;
        Host::Color EmotionColorEmissionColor;
    };

    /// Return the colours of the emotion's first entry, with an alpha of 1; magenta if there is none.
    Host::Color GetEmotionBaseColor(EmotionType type) const;
    Host::Color GetEmotionEmissionColor(EmotionType type) const;

    std::vector<ButtonSufaceColor> ButtonSufaceColors;  // for buttons in debug mode
    std::vector<EmotionColorSetting> Emotions;

    // Factors on the saturation and the value of the face's colour: at rest, and in full glow.
    float ButtonInsideColorRate_S = 1;
    float ButtonInsideColorRate_V = 1;
    float ButtonInsideColorRate_On_S = 1;
    float ButtonInsideColorRate_On_V = 1;

    // Factors on the face's emission: when dark, lit, in full glow while locked, and in full glow.
    float DisableIntensity = 0.1f;
    float EnableIntensity = 1.890755f;
    float ButtonGlowIntensityLocked = 2.7f;
    float ButtonGlowIntensity = 2.7f;

    // The same factors for the frame.
    float DisabledFrameEmission = 0.3f;
    float EnabledFrameEmisson = 2.4f;
    float GlowFrameEmissonLocked = 3.493633f;
    float GlowFrameEmisson = 3.493633f;

    // The frame of a touchable button flickers.
    float GlowFrameFlickEmissionSpeed = 100;       // radians a second
    float GlowFrameFlickEmissionStlength = 0.07f;  // as a share of its emission

private:
    Host::Color ColorOf(EmotionType type, Host::Color EmotionColorSetting::* color) const;
};

}  // namespace Fennic::Solvane::SubQuest
