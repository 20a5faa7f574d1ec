// The fog and ambient light of a background scene. The scene's descriptor holds them, and applies them when the scene
// is entered:
//
//     settings.InitializeFog();
//     settings.Apply();
//
// Besides the authored fogs, it stores the fogs that are shown now and those at the start of a blend (the baseline). So
// a blend can start from any fog:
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
    /// How the fog's colour is combined with a surface's: it replaces it, is added to it, or is multiplied with it.
    HOST_INNER_ENUM(Operations, Default, Add, Multiply)

    const EnvironmentLightSetting& EnvitonmentLightSetting() const { return m_EnvironmentLight; }

    /// Makes the authored fogs the baseline and the fogs to show. Before the first call, `Apply` shows no fog.
    void InitializeFog();

    /// Makes another fog the baseline and the fog to show. It becomes visible with the next `Apply` or `BlendFog`.
    void UpdateDepthFog(const DepthFogSetting& depthFogSetting);
    void UpdateHeightFog(const HightFogSetting& heightFogSetting);

    /// Shows both fogs and the ambient light.
    void Apply() const;

    /// Makes the current fogs the baseline of the next blend.
    void BlendStartFog();

    /// Shows a blend of the baseline (rate 0) and the given fogs (rate 1). A height fog without its own colour has the
    /// colour of the authored depth fog.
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
