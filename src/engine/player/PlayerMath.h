// The sums that the player, his locomotion and his view have in common. None of them gives NaN for an authored zero.
#pragma once

#include "host/base/Math.h"

namespace Fennic::Velin::PlayerMath {

/// Returns the vector without its vertical part.
constexpr glm::vec3 Flat(const glm::vec3& vector) {
    return {vector.x, 0, vector.z};
}

/// Returns the turn about the vertical axis that looks along the horizontal part of the rotation's forward axis.
glm::quat Heading(const glm::quat& rotation);

/// Returns the turn about the vertical axis towards which a stick points. Pushed forward, it is no turn.
glm::quat StickHeading(const glm::vec2& stick);

/// Returns the rotation without its pitch. Unlike `Heading`, it also knows where one faces who looks straight down.
glm::quat WithoutPitch(const glm::quat& rotation);

/// Returns the degrees about the vertical axis, positive to the right, that turn one direction towards the other.
float YawBetween(const glm::vec3& from, const glm::vec3& to);

/// Moves `value` towards 1 or 0 by this frame's share of `seconds`, the time of the whole way. A time of 0 is over at
/// once.
float Ramp(float value, bool isRising, float seconds);

/// Returns where `value` lies in a range, from 0 to 1. An empty range is a step.
float RateIn(float from, float to, float value);

}  // namespace Fennic::Velin::PlayerMath
