/*
 * Passes the values of scene components to the shaders through globals, apart from the light map
 * copier, which changes a visual directly. Ambient light is written again only after a setter has
 * marked it as changed, the projected light in each late frame, and the rim light just once on
 * enabling. The three global lights reset their colour or keyword when they are disabled.
 */
#include "effects/shading/SceneLights.h"

#include "engine/rendering/ShaderGlobalProperty.h"
#include "host/objects/Transform.h"
#include "host/picture/visuals/Visual.h"

#include <cmath>

namespace Fennic {
namespace {

const int ProjectionLightTex = Host::PropertyId("_ProjectionLightTex");
const int ProjectionLightBox = Host::PropertyId("_ProjectionLightBox");
const int ProjectionLightPower = Host::PropertyId("_ProjectionLightPower");
const int GlobalRimMulColor = Host::PropertyId("_GlobalRimMulColor");

}  // namespace

// ---- Ambient light ----

void AppAmbientLight::SetColor(const Host::Color& color) {
    m_Color = color;
    m_IsDirty = true;
}

void AppAmbientLight::SetIntensity(float intensity) {
    m_Intensity = intensity;
    m_IsDirty = true;
}

void AppAmbientLight::OnLateFrame() {
    if (m_IsDirty) {
        Write();
    }
}

void AppAmbientLight::OnDisabled() {
    ShaderGlobalProperty::ResetAmbientColor();
}

void AppAmbientLight::Write() {
    // Cleared here and not in OnLateFrame, so that the write on enabling also settles changes made
    // before it.
    m_IsDirty = false;
    // The intensity is an exponent: 0 leaves the colour as it is, and 2 multiplies it by 4. The
    // colour's own alpha is put back afterwards, so exposure does not change it.
    ShaderGlobalProperty::SetAmbientColor((m_Color * std::exp2(m_Intensity)).WithAlpha(m_Color.a));
}

// ---- Light maps ----

void LightMapCopier::OnStarted() {
    m_targetRenderer->lightMap = m_sourceRenderer->lightMap;
}

namespace Graphics {

// ---- Projected light ----

void ProjectionLight::TryEnable() const {
    if (m_LightTexture) {
        Host::ShaderGlobals().SetKeyword(KEYWORD_ENABLE_GLOBAL_PROJECTION_LIGHT, true);
        Host::ShaderGlobals().SetTexture(ProjectionLightTex, m_LightTexture);
    }
}

void ProjectionLight::OnLateFrame() {
    if (m_LightTexture) {
        const glm::vec3 size = Place()->WorldScale();
        const glm::vec3 low = Place()->Position() - size / 2.0f;
        // Holds the low corner and the inverse size, so a shader gets from metres to 0..1 with a
        // subtraction and a multiplication. Position (10, 0, 20) and scale (4, 1, 8) give {8, 16,
        // 0.25, 0.125}. The scale in x and z must not be 0.
        Host::ShaderGlobals().SetVector(ProjectionLightBox, {low.x, low.z, 1 / size.x, 1 / size.z});
        Host::ShaderGlobals().SetFloat(ProjectionLightPower, m_Power);
    }
}

void ProjectionLight::OnDisabled() {
    Host::ShaderGlobals().SetKeyword(KEYWORD_ENABLE_GLOBAL_PROJECTION_LIGHT, false);
}

// ---- Rim light ----

void SceneRimLight::OnEnabled() {
    Host::ShaderGlobals().SetColor(GlobalRimMulColor, m_Color);
}

void SceneRimLight::OnDisabled() {
    Host::ShaderGlobals().SetColor(GlobalRimMulColor, {});
}

}  // namespace Graphics
}  // namespace Fennic
