// Easing functions, chosen by a number that content stores:
//
//     const float radius = EaseFunction::Evaluate(EaseFunction::Types::OutQuad, 0, 2, progress);
//
// `Easing` has numbers of its own for the same curves, and tweens have a third list, `Host::Ease`, which new code
// takes. Never turn one number into another.
#pragma once

#include "host/objects/types/Enum.h"

namespace Fennic::EaseFunction {

HOST_ENUM(Types, Linear, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart, OutQuart, InOutQuart,
          InQuint, OutQuint, InOutQuint, InSine, OutSine, InOutSine, InExpo, OutExpo, InOutExpo, InCirc, OutCirc,
          InOutCirc, Spring, InBounce, OutBounce, InOutBounce, InBack, OutBack, InOutBack, InElastic, OutElastic,
          InOutElastic, punch)

/// Returns the eased value for `t` from 0 to 1. `punch` and numbers without a name give 0. Any thread may call it.
float Evaluate(Types easeType, float t);

float Evaluate(Types easeType, float start, float end, float value);

}  // namespace Fennic::EaseFunction
