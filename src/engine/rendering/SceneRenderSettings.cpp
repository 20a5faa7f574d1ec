/*
 * Hands a scene's fog and ambient light to the renderer. Each fog exists in three copies: as
 * authored, as the baseline of a blend, and as shown. An update overwrites the last two together,
 * while a blend reads the baseline and writes only the shown copy, so `BlendStartFog` has to run
 * before a blend that should begin at the current look.
 */
#include "engine/rendering/SceneRenderSettings.h"

#include "host/picture/materials/ShaderValues.h"

namespace Fennic::Solvane::Graphics {

void SceneRenderSettings::InitializeFog() {
    UpdateDepthFog(m_DepthFog);
    UpdateHeightFog(m_HightFog);
}

void SceneRenderSettings::UpdateDepthFog(const DepthFogSetting& depthFogSetting) {
    m_BlendedDepthFog = m_initialDepthFog = depthFogSetting;
}

void SceneRenderSettings::UpdateHeightFog(const HightFogSetting& heightFogSetting) {
    m_BlendedHightFog = m_initialHightFog = heightFogSetting;
}

void SceneRenderSettings::Apply() const {
    ApplyFog();
    m_EnvironmentLight.Apply();
}

void SceneRenderSettings::BlendStartFog() {
    m_initialDepthFog = m_BlendedDepthFog;
    m_initialHightFog = m_BlendedHightFog;
}

void SceneRenderSettings::BlendFog(const DepthFogSetting& depth, const HightFogSetting& height, float rate) {
    // Each step starts from the untouched baseline, not from the previous frame's result, so a
    // rate of 0.5 gives the same fog however many frames came before.
    m_BlendedDepthFog.BlendFrom(m_initialDepthFog, depth, rate);
    m_BlendedHightFog.BlendFrom(m_initialHightFog, height, rate);
    ApplyFog();
}

void SceneRenderSettings::ApplyFog() const {
    ApplyOperation();
    m_BlendedDepthFog.Apply();
    // The authored colour is passed, so this fallback stays constant while the depth fog itself
    // blends.
    m_BlendedHightFog.Apply(m_DepthFog.GetColor());
}

// Shaders get one weight for each operation: add, multiply, replace.
void SceneRenderSettings::ApplyOperation() const {
    static const int FogMixParam = Host::PropertyId("_FogMixParam");
    switch (m_Operation) {
        case Operations::Default:
            return Host::ShaderGlobals().SetVector(FogMixParam, {0, 0, 1, 0});
        case Operations::Add:
            return Host::ShaderGlobals().SetVector(FogMixParam, {1, 0, 0, 0});
        case Operations::Multiply:
            return Host::ShaderGlobals().SetVector(FogMixParam, {0, 1, 0, 0});
    }
}

}  // namespace Fennic::Solvane::Graphics
