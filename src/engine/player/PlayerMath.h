// Small functions for directions and transitions, shared by the player, the locomotion and the view. None of them
// returns NaN when an authored value is 0.
#pragma once

#include "foundation/math/Flat.h"
#include "host/base/Math.h"

namespace Fennic::Velin::PlayerMath {

using Fennic::Flat;

/// Returns the rotation about the vertical axis that faces along the horizontal part of `rotation`'s forward axis.
glm::quat Heading(const glm::quat& rotation);

/// Returns the rotation about the vertical axis for the direction of a stick. A stick that is pushed forward gives no
/// rotation.
glm::quat StickHeading(const glm::vec2& stick);

/// Returns the rotation without its pitch. Unlike `Heading`, this also works for a head that looks straight down.
glm::quat WithoutPitch(const glm::quat& rotation);

/// Returns the angle about the vertical axis from one direction to the other, in degrees, positive to the right.
float YawBetween(const glm::vec3& from, const glm::vec3& to);

/// Returns `value` one frame further on its way to 1, or to 0 if not `isRising`. The whole way takes `seconds`; with 0
/// it ends at once.
float Ramp(float value, bool isRising, float seconds);

/// Returns where `value` lies between `from` (0) and `to` (1), clamped. If both are equal, returns 0 below them and
/// else 1.
float RateIn(float from, float to, float value);

}  // namespace Fennic::Velin::PlayerMath
