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

constexpr std::size_t MostLights = 8;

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

void AddLights(ShaderValues& scene, const std::vector<Light*>& lights) {
    ScratchList<glm::vec4> places;
    ScratchList<glm::vec4> colors;
    for (std::size_t i = 0; i < std::min(lights.size(), MostLights); ++i) {
        const Light& light = *lights[i];
        const bool isSun = light.Kind() == LightKind::Sun;
        places.push_back(isSun ? glm::vec4(light.Place()->Forward(), 0)
                               : glm::vec4(light.Place()->Position(), std::max(light.Range(), 0.001f)));
        colors.push_back(glm::vec4(ToLinear(light.GetColor()) * light.Intensity()));
    }
    scene.SetFloat("LightCount", static_cast<float>(places.size()));
    scene.SetVectors("LightPlaces", places);
    scene.SetVectors("LightColors", colors);
}

}  // namespace

ShaderValues SceneValuesFor(const Camera& camera) {
    ShaderValues scene;
    const glm::vec2 size(Picture::Size());
    scene.SetMatrix("ViewProjection", camera.ProjectionMatrix() * camera.ViewMatrix());
    scene.SetVector("CameraPosition", glm::vec4(camera.ViewPose().position, 0));
    scene.SetFloat("Time", static_cast<float>(Clock::Time()));
    scene.SetFloat("ScreenAspect", size.x / size.y);
    AddFog(scene, Atmosphere::Current());
    AddAmbient(scene, Atmosphere::Current());
    AddLights(scene, Scenery::Running().lights);
    return scene;
}

}  // namespace Host
