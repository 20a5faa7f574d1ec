/*
 * Fills the block of values that shaders read for one camera: matrices, time, ambient light, fog
 * and lights. `SceneValuesFor` copies the list of enabled lights, lets `LightChoice` cut the copy
 * down to what the arrays hold, and only then passes it to `AddLights`, which does not check the
 * size. A choice leaves a mark on each light it ranks, and the next choice reads it, whichever
 * camera that one is for.
 */
#include "host/picture/SceneValues.h"

#include "host/base/Scratch.h"
#include "host/frame/Clock.h"
#include "host/objects/Transform.h"
#include "host/picture/Atmosphere.h"
#include "host/picture/Camera.h"
#include "host/picture/Light.h"
#include "host/picture/Scenery.h"

namespace Host {
namespace {

void AddAir(SceneValues& scene, const Atmosphere& air) {
    // In every other ambient mode the sky colour fills all three vectors, so that they are equal.
    const bool isMixed = air.ambientMode == AmbientMode::Skybox || air.ambientMode == AmbientMode::Trilight;
    scene.ambientSky = glm::vec4(ToLinear(air.skyColor));
    scene.ambientEquator = glm::vec4(ToLinear(isMixed ? air.equatorColor : air.skyColor));
    scene.ambientGround = glm::vec4(ToLinear(isMixed ? air.groundColor : air.skyColor));
    scene.fogColor = glm::vec4(ToLinear(air.fogColor).WithAlpha(air.isFogOn ? 1.0f : 0.0f));
    scene.fogParams = {static_cast<float>(air.fogMode), air.fogDensity, air.fogStart, air.fogEnd};
}

void AddLights(SceneValues& scene, std::span<Light* const> lights) {
    for (std::size_t i = 0; i < lights.size(); ++i) {
        const Light& light = *lights[i];
        const bool isSun = light.Kind() == LightKind::Sun;
        // The range is held above 0, because w = 0 marks a sun: a lamp with a range of 0 is stored
        // with 0.001.
        scene.lightPlaces[i] = isSun ? glm::vec4(light.Place()->Forward(), 0)
                                     : glm::vec4(light.Place()->Position(), std::max(light.Range(), 0.001f));
        scene.lightColors[i] = glm::vec4(ToLinear(light.GetColor()) * light.Intensity());
    }
    scene.lightCount = static_cast<float>(lights.size());
}

}  // namespace

/// Chooses the lights of a camera when a scene has more than the shaders take.
class LightChoice {
public:
    static void Choose(ScratchList<Light*>& lights, const Transform& camera) {
        constexpr std::size_t MostLights = SceneValues::MostLights;
        // Up to eight lights all stay, and their marks are left as they were.
        if (lights.size() > MostLights) {
            ScratchList<std::pair<float, Light*>> ranked;
            for (Light* const light : lights) {
                ranked.emplace_back(-StrengthAt(*light, camera), light);
            }
            // The strengths are negated, so the ascending order begins with the strongest. Equal
            // ones, such as several suns, keep the order of the list.
            std::ranges::stable_sort(ranked, {}, &std::pair<float, Light*>::first);
            for (std::size_t i = 0; i < ranked.size(); ++i) {
                // Losers are marked as well: the erasure below needs it, and so does the bonus in
                // the next choice.
                ranked[i].second->m_wasChosen = i < MostLights;
            }
            std::erase_if(lights, [](const Light* light) { return !light->m_wasChosen; });
        }
    }

private:
    // The brightest colour channel times the intensity, weakened by distance in units of the
    // range: a lamp at its full range counts half, at twice the range a fifth. A lamp chosen last
    // time counts 1.25 times, so a rival must exceed it by a quarter to replace it.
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
        // A lamp behind the camera still counts while its range extends past the camera's plane:
        // with a range of 5 it does at 4 behind, but not at 6.
        const bool isReaching = glm::dot(way, camera.Forward()) > -light.Range();
        return light.Intensity() * std::max({color.r, color.g, color.b}) / (1 + distance * distance) *
               (light.m_wasChosen ? Kept : 1) * (isReaching ? 1 : Behind);
    }
};

SceneValues SceneValuesFor(const Camera& camera) {
    SceneValues scene;
    scene.viewProjection = camera.ProjectionMatrix() * camera.ViewMatrix();
    scene.cameraPosition = camera.ViewPose().position;
    scene.time = static_cast<float>(Clock::Time());
    scene.screenAspect = camera.ViewAspect();
    AddAir(scene, Atmosphere::Current());
    ScratchList<Light*> lights;
    lights.assign(Scenery::Running().lights.begin(), Scenery::Running().lights.end());
    LightChoice::Choose(lights, *camera.Place());
    AddLights(scene, lights);
    return scene;
}

}  // namespace Host
