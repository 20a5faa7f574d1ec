// How a change speeds up and slows down: `EaseValue(Ease::OutBack, t)` bends a progress from 0 to 1.
#pragma once

#include "host/objects/types/Enum.h"

namespace Host {

/// Authored data stores the numbers. Four more, 32 to 35, occur there and act as `Linear`.
HOST_ENUM(Ease,
          Unset,                                // 0, the default: OutQuad
          Linear,                               // 1
          InSine, OutSine, InOutSine,           // 2
          InQuad, OutQuad, InOutQuad,           // 5
          InCubic, OutCubic, InOutCubic,        // 8
          InQuart, OutQuart, InOutQuart,        // 11
          InQuint, OutQuint, InOutQuint,        // 14
          InExpo, OutExpo, InOutExpo,           // 17
          InCirc, OutCirc, InOutCirc,           // 20
          InElastic, OutElastic, InOutElastic,  // 23
          InBack, OutBack, InOutBack,           // 26
          InBounce, OutBounce, InOutBounce)     // 29

/// Returns exactly 0 for `t` up to 0, and exactly 1 from 1 on. Elastic and back eases overshoot in between. Can be
/// called on any thread.
float EaseValue(Ease ease, float t);

}  // namespace Host
