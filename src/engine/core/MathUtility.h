// Small geometry for placing things in a scene.
#pragma once

#include "host/base/Random.h"

#include <glm/trigonometric.hpp>
#include <glm/vec2.hpp>

namespace Fennic::Velin::MathUtility {

/// Returns a random point on a horizontal ring around the origin, `min` to `max` metres away. The angle is a whole
/// number of degrees.
inline glm::vec2 CircleHorizon(float min, float max) {
    const float angle = glm::radians(static_cast<float>(Host::Random::Int(0, 360)));
    return Host::Random::Float(min, max) * glm::vec2(glm::cos(angle), glm::sin(angle));
}

}  // namespace Fennic::Velin::MathUtility
