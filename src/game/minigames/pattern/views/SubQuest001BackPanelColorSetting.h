// The eight shared materials of the pattern game's panel, and their colours in each of its moods.
// `SubQuest001BackPanelColorController` writes them.
#pragma once

#include "host/base/Color.h"
#include "host/objects/Object.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"

#include <string>

namespace Host {
class Material;
}

namespace Fennic::Solvane::SubQuest {

class SubQuest001BackPanelColorSetting final : public Host::Object {
    HOST_TYPE(SubQuest001BackPanelColorSetting, Host::Object, HOST_FIELD(WindowBackMaterial),
              HOST_FIELD(WindowDecorationMaterial), HOST_FIELD(WindowTextMaterial), HOST_FIELD(PanelBackMaterial),
              HOST_FIELD(DecorationMaterial), HOST_FIELD(PanelWaveMaterial), HOST_FIELD(PanelIndicatorMaterial),
              HOST_FIELD(HanchoMaterial))

public:
    /// The moods of the panel. `None` has the colours of `Safe`.
    HOST_INNER_ENUM(State, None, Safe, Warning, Error, GameStart)

    struct ColorSet {
        HOST_TYPE(ColorSet, void, HOST_FIELD(BaseColor), HOST_FIELD(EmissionColor))

        Host::Color BaseColor{1, 1, 1};
        Host::Color EmissionColor{1, 1, 1};
    };

    struct ColorProperty {
        HOST_TYPE(ColorProperty, void, HOST_FIELD(SafeColor), HOST_FIELD(WarningColor), HOST_FIELD(ErrorColor),
                  HOST_FIELD(GameStartColor))

        /// Both return the colour at `rate` of the way from mood `a` to mood `b`, with red, green and blue multiplied
        /// by `intensityRate`, and with `alphaRate` as its alpha.
        Host::Color CalculateBaseColor(State a, State b, float rate, float alphaRate, float intensityRate) const;
        Host::Color CalculateEmissonColor(State a, State b, float rate, float alphaRate, float intensityRate) const;

        const ColorSet& Of(State state) const;

        ColorSet SafeColor;
        ColorSet WarningColor;
        ColorSet ErrorColor;
        ColorSet GameStartColor;
    };

    /// One of the materials. If `Material` is empty, all functions do nothing.
    class MaterialProp {
        HOST_TYPE(MaterialProp, void, HOST_FIELD(Color), HOST_FIELD(Material), HOST_FIELD(BaseColorName),
                  HOST_FIELD(EmissionColorName))

    public:
        /// The first `PushColor` saves the material's colours, and the last `PopColor` restores them, so several panels
        /// can share the material.
        void PushColor();
        void PopColor();

        /// Writes the colours that `ColorProperty` calculates. For one mood, give it as both `a` and `b`.
        void UpdateColor(State a, State b, float rate, float alphaRate, float intensityRate) const;

        ColorProperty Color;
        Host::Ref<Host::Material> Material;
        std::string BaseColorName = "_BaseColor";
        std::string EmissionColorName = "_EmissionColor";

    private:
        Host::Color m_defaultBaseColor;
        Host::Color m_defaultEmissionColor;
        int m_pushes = 0;
    };

    MaterialProp WindowBackMaterial;
    MaterialProp WindowDecorationMaterial;
    MaterialProp WindowTextMaterial;
    MaterialProp PanelBackMaterial;
    MaterialProp DecorationMaterial;
    MaterialProp PanelWaveMaterial;
    MaterialProp PanelIndicatorMaterial;
    MaterialProp HanchoMaterial;
};

}  // namespace Fennic::Solvane::SubQuest
