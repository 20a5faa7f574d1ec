// What every shader can read about the scene and the camera that looks at it. Common.glsl declares the same values in
// the same order. All colours are linear.
#pragma once

#include <glm/mat4x4.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

#include <array>

namespace Host {

class Camera;

struct alignas(16) SceneValues {
    static constexpr std::size_t MostLights = 8;

    glm::mat4 viewProjection{1};
    glm::vec3 cameraPosition{0};
    float time = 0;  // in seconds
    glm::vec4 ambientSky{0};
    glm::vec4 ambientEquator{0};
    glm::vec4 ambientGround{0};
    glm::vec4 fogColor{0};                            // alpha 0: no fog
    glm::vec4 fogParams{0};                           // mode, density, start, end
    std::array<glm::vec4, MostLights> lightPlaces{};  // a sun's direction with w = 0, a lamp's position with its range
    std::array<glm::vec4, MostLights> lightColors{};
    float lightCount = 0;
    float screenAspect = 1;  // width / height
};

SceneValues SceneValuesFor(const Camera& camera);

}  // namespace Host
