// Colours the materials and the lights of a trial's stage by its mood; see TrialBgController.h. A change that is
// interrupted goes on from the colours that it has reached. Empty entries among visuals and lights are skipped.
#pragma once

#include "game/investigation/trial/stage/TrialBgController.h"
#include "host/base/Color.h"
#include "host/tweens/Tween.h"

#include <string>

namespace Host {
class Light;
class Visual;
}  // namespace Host

namespace Solvane::Scenes::Game::TestExamination {

/// Fades all materials of the listed visuals straight to the mood's colours. A setting's name is for authors only.
class TrialBgColorController final : public BaseTrialBgController {
    HOST_TYPE(TrialBgColorController, BaseTrialBgController, HOST_FIELD(m_bgSingleSettings),
              HOST_FIELD(m_bgHDRSettings), HOST_FIELD(m_bgMixSettings), HOST_FIELD(m_bgEmissionSettings),
              HOST_FIELD(m_transitionSecond))

    using Visuals = std::vector<Host::Ref<Host::Visual>>;

public:
    struct GhostColorSet {
        HOST_TYPE(GhostColorSet, void, HOST_FIELD(Color), HOST_FIELD(SecondRimColor))

    public:
        Host::Color Color;           // "_BaseColor"
        Host::Color SecondRimColor;  // "_SecondRimColor"
    };

    struct MixColorSet {
        HOST_TYPE(MixColorSet, void, HOST_FIELD(MixColor1), HOST_FIELD(MixColor2))

    public:
        Host::Color MixColor1;  // "_BaseColor"
        Host::Color MixColor2;  // "_BaseAddColor"
    };

    /// Changes the main colour.
    struct BgSingleSetting {
        HOST_TYPE(BgSingleSetting, void, HOST_FIELD(Name), HOST_FIELD(BgRenderers), HOST_FIELD(SingleColors))

    public:
        std::string Name;
        Visuals BgRenderers;
        std::vector<Host::Color> SingleColors;
    };

    /// Changes the colour and the rim of materials that have both.
    struct BgGhostSetting {
        HOST_TYPE(BgGhostSetting, void, HOST_FIELD(Name), HOST_FIELD(BgRenderers), HOST_FIELD(ColorSets))

    public:
        std::string Name;
        Visuals BgRenderers;
        std::vector<GhostColorSet> ColorSets;
    };

    /// Changes the colour, and one that is added to it.
    struct BgMixSetting {
        HOST_TYPE(BgMixSetting, void, HOST_FIELD(Name), HOST_FIELD(BgRenderers), HOST_FIELD(MixColorSets))

    public:
        std::string Name;
        Visuals BgRenderers;
        std::vector<MixColorSet> MixColorSets;
    };

    /// Changes "_EmissionColor".
    struct BgEmissionSetting {
        HOST_TYPE(BgEmissionSetting, void, HOST_FIELD(Name), HOST_FIELD(BgRenderers), HOST_FIELD(Colors))

    public:
        std::string Name;
        Visuals BgRenderers;
        std::vector<Host::Color> Colors;
    };

    void UpdateBg(int value) override;

private:
    std::vector<BgSingleSetting> m_bgSingleSettings;
    std::vector<BgGhostSetting> m_bgHDRSettings;
    std::vector<BgMixSetting> m_bgMixSettings;
    std::vector<BgEmissionSetting> m_bgEmissionSettings;
    float m_transitionSecond = 1;

    Host::Tween m_change;
};

/// Leads lights through the colours of all moods between the last one and the new one. They begin as authored, at mood
/// 0.
class TrialLightController final : public BaseTrialBgController {
    HOST_TYPE(TrialLightController, BaseTrialBgController, HOST_FIELD(m_lightSettings), HOST_FIELD(m_transitionSecond))

public:
    struct LightSetting {
        HOST_TYPE(LightSetting, void, HOST_FIELD(Lights), HOST_FIELD(Colors))

    public:
        std::vector<Host::Ref<Host::Light>> Lights;
        std::vector<Host::Color> Colors;
    };

    void UpdateBg(int value) override;

private:
    std::vector<LightSetting> m_lightSettings;
    float m_transitionSecond = 1;  // for the whole way, however many moods lie on it

    int m_prevMentalValue = 0;
    Host::Tween m_change;
};

}  // namespace Solvane::Scenes::Game::TestExamination
