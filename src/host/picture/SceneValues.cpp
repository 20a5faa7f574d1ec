#include "host/picture/SceneValues.h"

#include "host/base/Scratch.h"
#include "host/frame/Clock.h"
#include "host/objects/Transform.h"
#include "host/picture/Atmosphere.h"
#include "host/picture/Camera.h"
#include "host/picture/Light.h"
#include "host/picture/Picture.h"
#include "host/picture/Scenery.h"

namespace Host {
namespace {

void AddFog(ShaderValues& scene, const Atmosphere& air) {
    scene.SetColor("FogColor", ToLinear(air.fogColor).WithAlpha(air.isFogOn ? 1.0f : 0.0f));
    scene.SetVector("FogParams", {static_cast<float>(air.fogMode), air.fogDensity, air.fogStart, air.fogEnd});
}

void AddAmbient(ShaderValues& scene, const Atmosphere& air) {
    const bool isMixed = air.ambientMode == AmbientMode::Skybox || air.ambientMode == AmbientMode::Trilight;
    scene.SetColor("AmbientSky", ToLinear(air.skyColor));
    scene.SetColor("AmbientEquator", ToLinear(isMixed ? air.equatorColor : air.skyColor));
    scene.SetColor("AmbientGround", ToLinear(isMixed ? air.groundColor : air.skyColor));
}

void AddLights(ShaderValues& scene, std::span<Light* const> lights) {
    ScratchList<glm::vec4> places;
    ScratchList<glm::vec4> colors;
    for (const Light* const light : lights) {
        const bool isSun = light->Kind() == LightKind::Sun;
        places.push_back(isSun ? glm::vec4(light->Place()->Forward(), 0)
                               : glm::vec4(light->Place()->Position(), std::max(light->Range(), 0.001f)));
        colors.push_back(glm::vec4(ToLinear(light->GetColor()) * light->Intensity()));
    }
    scene.SetFloat("LightCount", static_cast<float>(places.size()));
    scene.SetVectors("LightPlaces", places);
    scene.SetVectors("LightColors", colors);
}

}  // namespace

/// Chooses the lights of a camera when a scene has more than the shaders take.
class LightChoice {
public:
    static void Choose(ScratchList<Light*>& lights, const Transform& camera) {
        constexpr std::size_t MostLights = 8;
        if (lights.size() > MostLights) {
            ScratchList<std::pair<float, Light*>> ranked;
            for (Light* const light : lights) {
                ranked.emplace_back(-StrengthAt(*light, camera), light);
            }
            std::ranges::stable_sort(ranked, {}, &std::pair<float, Light*>::first);
            for (std::size_t i = 0; i < ranked.size(); ++i) {
                ranked[i].second->m_wasChosen = i < MostLights;
            }
            std::erase_if(lights, [](const Light* light) { return !light->m_wasChosen; });
        }
    }

private:
    static float StrengthAt(const Light& light, const Transform& camera) {
        constexpr float Sun = 1e6f;      // above any lamp
        constexpr float Behind = 1e-6f;  // below any lamp that reaches the view
        constexpr float Kept = 1.25f;    // two lamps of the same strength do not take turns from frame to frame
        if (light.Kind() == LightKind::Sun) {
            return Sun;
        }
        const glm::vec3 way = light.Place()->Position() - camera.Position();
        const float distance = glm::length(way) / std::max(light.Range(), 0.001f);
        const glm::vec3 color(glm::vec4(ToLinear(light.GetColor())));
        const bool isReaching = glm::dot(way, camera.Forward()) > -light.Range();
        return light.Intensity() * std::max({color.r, color.g, color.b}) / (1 + distance * distance) *
               (light.m_wasChosen ? Kept : 1) * (isReaching ? 1 : Behind);
    }
};

ShaderValues SceneValuesFor(const Camera& camera) {
    ShaderValues scene;
    const glm::vec2 size(Picture::Size());
    scene.SetMatrix("ViewProjection", camera.ProjectionMatrix() * camera.ViewMatrix());
    scene.SetVector("CameraPosition", glm::vec4(camera.ViewPose().position, 0));
    scene.SetFloat("Time", static_cast<float>(Clock::Time()));
    scene.SetFloat("ScreenAspect", size.x / size.y);
    AddFog(scene, Atmosphere::Current());
    AddAmbient(scene, Atmosphere::Current());
    ScratchList<Light*> lights;
    lights.assign(Scenery::Running().lights.begin(), Scenery::Running().lights.end());
    LightChoice::Choose(lights, *camera.Place());
    AddLights(scene, lights);
    return scene;
}

}  // namespace Host
