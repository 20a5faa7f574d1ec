/*
 * Advances the two rhythms of a boid and turns their phases into values; the constructor does this
 * with zero time, so both values are valid at once.
 */
#include "effects/boids/Boid.h"

#include <cmath>

namespace Fennic::Solvane::Boids {
namespace {

float Rhythm(float degrees, float base, float amplitude, float power) {
    if (amplitude == 0) {
        return base;
    }
    // With base 1, amplitude 0.5 and power 2, a phase of 90 degrees gives 1.5. Power 0.5 at 270
    // degrees gives no number, so base 1 is returned.
    const double swing = std::pow(double{std::sin(glm::radians(degrees))}, double{power});
    const float value = base + amplitude * static_cast<float>(swing);
    return std::isfinite(value) ? value : base;
}

}  // namespace

Boid::Boid(const glm::quat& rotation, const glm::vec3& velocity, float stamina, float longStamina, float timeOffset,
           const Param& param)
    : Rotation(rotation), Velocity(velocity), Stamina(stamina), LongStamina(longStamina), TimeOffset(timeOffset) {
    UpdateStamina(0, param);
}

void Boid::UpdateStamina(float deltaTime, const Param& param) {
    Stamina += param.StaminaCycle * deltaTime;
    StaminaValue = Rhythm(Stamina, param.StaminaBaseValue, param.StaminaAmplitude, param.StaminaPower);
    LongStamina += param.LongStaminaCycle * deltaTime;
    LongStaminaValue =
        Rhythm(LongStamina, param.LongStaminaBaseValue, param.LongStaminaAmplitude, param.LongStaminaPower);
}

}  // namespace Fennic::Solvane::Boids
