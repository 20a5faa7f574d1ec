/*
 * Hands two textures from the feature to its one pass, which sets them as globals when it is
 * executed. OnCreate has to run before AddPasses, which uses the pass without a check.
 */
#include "effects/shading/SetParamsFeature.h"

namespace Fennic {

void SetParamsPass::Setup(Host::Ref<Host::Texture> perlinNoiseTex, Host::Ref<Host::Texture> randomNoiseVerticaltex) {
    m_PerlinNoiseTex = std::move(perlinNoiseTex);
    m_RandomNoiseVerticalTex = std::move(randomNoiseVerticaltex);
}

void SetParamsPass::Execute(Host::DrawCommands& commands) {
    commands.Globals().SetTexture(m_PropNameNoiseTex, m_PerlinNoiseTex);
    commands.Globals().SetTexture(m_PropNameRandomNoiseVertTex, m_RandomNoiseVerticalTex);
}

void SetParamsFeature::OnCreate() {
    m_Pass = std::make_shared<SetParamsPass>(m_Event);
}

void SetParamsFeature::AddPasses(const Host::Ref<Host::Camera>& /*camera*/) {
    // Handed over on each call, so that a texture replaced in the feature reaches the existing
    // pass.
    m_Pass->Setup(m_PerlinNoiseTex, m_RandomNoiseVerticalTex);
    Enqueue(m_Pass);
}

}  // namespace Fennic
