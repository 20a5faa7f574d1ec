// The fog and ambient light of a background scene. Its descriptor holds one, and shows it when the scene is entered:
//
//     settings.InitializeFog();
//     settings.Apply();
//
// Besides the authored fogs it keeps a baseline and the fogs that are shown, so that a blend can start from whatever is
// on screen:
//
//     settings.BlendStartFog();                       // once
//     settings.BlendFog(depth, height, rate);         // in every frame, with the rate rising from 0 to 1
#pragma once

#include "engine/rendering/EnvironmentLightSetting.h"
#include "engine/rendering/FogSettings.h"

namespace Fennic::Solvane::Graphics {

class SceneRenderSettings {
    HOST_TYPE(SceneRenderSettings, void, HOST_FIELD(m_Operation), HOST_FIELD(m_DepthFog), HOST_FIELD(m_HightFog),
              HOST_FIELD(m_EnvironmentLight))

public:
    /// What full fog does to a surface: it replaces its colour, is added to it, or is multiplied with it.
    HOST_INNER_ENUM(Operations, Default, Add, Multiply)

    const EnvironmentLightSetting& EnvitonmentLightSetting() const { return m_EnvironmentLight; }

    /// Makes the authored fogs the baseline and the ones to show. Until the first call there is no fog to show.
    void InitializeFog();

    /// Makes another fog the baseline and the one to show. It reaches the screen with the next `Apply` or `BlendFog`.
    void UpdateDepthFog(const DepthFogSetting& depthFogSetting);
    void UpdateHeightFog(const HightFogSetting& heightFogSetting);

    /// Brings both fogs and the ambient light to the screen.
    void Apply() const;

    /// Makes the fogs that are shown the baseline of the next blend.
    void BlendStartFog();

    /// Shows fogs between the baseline (rate 0) and the given ones (rate 1). A height fog without a colour of its own
    /// keeps that of the authored depth fog.
    void BlendFog(const DepthFogSetting& depth, const HightFogSetting& height, float rate);

    Operations m_Operation = Operations::Default;
    DepthFogSetting m_DepthFog;
    HightFogSetting m_HightFog;
    EnvironmentLightSetting m_EnvironmentLight;

private:
    void ApplyFog() const;
    void ApplyOperation() const;

    DepthFogSetting m_initialDepthFog;  // the baseline
    HightFogSetting m_initialHightFog;
    DepthFogSetting m_BlendedDepthFog;  // what is shown
    HightFogSetting m_BlendedHightFog;
};

}  // namespace Fennic::Solvane::Graphics
