/*
 * Draws the projected pattern into a square texture of its own, with the caustics or the galaxy
 * pass of one material, and publishes it as a global together with the projector's matrix and
 * position. AddPasses() hands the material to the pass and queues it; Execute() then reads the
 * current ProjectionMapping, and AfterCamera() releases the texture. If the projection is off, or
 * the material or pattern is missing, the globals are reset instead.
 */
#include "effects/shading/ProjectionMappingFeature.h"

#include "effects/shading/ProjectionMapping.h"
#include "foundation/data/ColorDefine.h"
#include "host/picture/materials/Material.h"

namespace Fennic {
namespace {

using Host::PropertyId;

// The ids are looked up once and kept, so drawing does not repeat the search by name.
const int ProjectorMatrixVP = PropertyId("_ProjectorMatrixVP");
const int ProjectorPos = PropertyId("_ProjectorPos");
const int ProjectorTexture = PropertyId("_ProjectorTexture");
const int ProjectorColor = PropertyId("_ProjectorColor");
const int ProjectorScrollSpeed = PropertyId("_ProjectorScrollSpeed");
const int ProjectorDisortionParam = PropertyId("_ProjectorDisortionParam");
const int ProjectorBlinkParam = PropertyId("_ProjectorBlinkParam");
const int ProjectorChromaAmount = PropertyId("_ProjectorChromaAmount");
const int SourceTex = PropertyId("_SourceTex");
const int BlendTex = PropertyId("_BlendTex");
const int BlinkTex = PropertyId("_BlinkTex");
const int NoiseTex = PropertyId("_NoiseTex");
const int NoiseParam1 = PropertyId("_NoiseParam1");
const int NoiseParam2 = PropertyId("_NoiseParam2");

// Counting the full size as the first level, an edge of 512 pixels comes down to 4 at the eighth.
constexpr int MipLevels = 8;
constexpr int CausticsPass = 0;
constexpr int GalaxyPass = 1;

// Besides switching the keyword off, this puts neutral values in place of an earlier projection's
// matrix, position and scroll.
void Reset(Host::ShaderValues& globals) {
    globals.SetKeyword(ProjectionMappingPass::KEYWORD_ENABLE_GLOBAL_PROJECTION_MAPPING, false);
    globals.SetMatrix(ProjectorMatrixVP, glm::mat4(1));
    globals.SetColor(ProjectorColor, ColorDefine::Black);
    for (const int vector : {ProjectorPos, ProjectorScrollSpeed, ProjectorDisortionParam}) {
        globals.SetVector(vector, glm::vec4(0));
    }
}

}  // namespace

// ---- The pass ----

void ProjectionMappingPass::Execute(Host::DrawCommands& commands) {
    const ProjectionMapping& mapping = ProjectionMapping::Current();
    Host::ShaderValues& globals = commands.Globals();
    if (!mapping.Enabled || !m_Material || !mapping.Texture) {
        return Reset(globals);
    }
    const auto target = commands.MakeTarget(ProjectorTexture, mapping.Resolution, mapping.Resolution,
                                            Host::TextureFormat::LightFloats, MipLevels);
    m_Material->SetVector(ProjectorScrollSpeed, mapping.ScrollSpeed);
    globals.SetTexture(SourceTex, mapping.Texture);
    // The quad has to be drawn between this call and SetCameraTarget(); otherwise it would land in
    // the camera's picture and not in the pattern's texture.
    commands.SetTarget(ProjectorTexture);
    if (mapping.Mode == ProjectionMapping::Modes::Galaxy) {
        DrawGalaxy(commands);
    } else {
        DrawCaustics(commands);
    }
    commands.SetCameraTarget();

    globals.SetKeyword(KEYWORD_ENABLE_GLOBAL_PROJECTION_MAPPING, true);
    globals.SetMatrix(ProjectorMatrixVP, mapping.Matrix);
    globals.SetTexture(ProjectorTexture, target);
    globals.SetVector(ProjectorPos, mapping.Position);
}

void ProjectionMappingPass::DrawCaustics(Host::DrawCommands& commands) const {
    const CausticsData& look = ProjectionMapping::Current();
    Host::Material& material = *m_Material;
    // The keyword is written in both cases, because the material keeps its state: a look without
    // the effect has to turn off what an earlier one turned on. The noise keyword below works the
    // same way.
    material.SetKeyword(KEYWORD_ENABLE_CHROMATIC_ABERRATION, look.UseChromaticAberration);
    if (look.UseChromaticAberration) {
        material.SetFloat(ProjectorChromaAmount, look.ChromaAmount);
    }
    material.SetKeyword(KEYWORD_ENABLE_NOISE, look.UseNoise);
    if (look.UseNoise) {
        material.SetTexture(NoiseTex, look.NoiseTexture);
        // The division turns the scroll from widths of the noise into widths of the pattern: with
        // a density of 4, a speed of 0.2 becomes 0.05. The scroll fills xy, the density z and the
        // threshold w.
        material.SetVector(NoiseParam1,
                           {look.NoiseScroll / look.NoiseDensity, look.NoiseDensity, look.NoisePossibility});
        material.SetVector(NoiseParam2, {look.NoiseOffset, 0, 0});
    }
    material.SetVector(ProjectorDisortionParam,
                       {look.DistortionDensity, look.DistortionDensity, look.DistortionSpeed, 0});
    // The projector's intensity is already in this colour, multiplied in before the conversion to
    // linear.
    material.SetColor(ProjectorColor, ToLinear(look.Color));
    commands.DrawQuad(m_Material, CausticsPass);
}

// Sets only what the galaxy adds. Execute() has already set the base texture and the scroll
// speeds, which both patterns use.
void ProjectionMappingPass::DrawGalaxy(Host::DrawCommands& commands) const {
    const ProjectionMapping& mapping = ProjectionMapping::Current();
    commands.Globals().SetTexture(BlendTex, mapping.BlendTex);
    commands.Globals().SetTexture(BlinkTex, mapping.BlinkTex);
    commands.Globals().SetVector(ProjectorBlinkParam, mapping.BlinkParam);
    commands.DrawQuad(m_Material, GalaxyPass);
}

void ProjectionMappingPass::AfterCamera(Host::DrawCommands& commands) {
    if (ProjectionMapping::Current().Enabled) {
        commands.ReleaseTarget(ProjectorTexture);
    }
}

// ---- The feature ----

void ProjectionMappingFeature::OnCreate() {
    m_Pass = std::make_shared<ProjectionMappingPass>(m_Event);
}

void ProjectionMappingFeature::AddPasses(const Host::Ref<Host::Camera>& /*camera*/) {
    // The one pass is queued again on each call, so the material is handed over every time and a
    // changed m_Material takes effect.
    m_Pass->Setup(m_Material);
    Enqueue(m_Pass);
}

}  // namespace Fennic
