// How a change speeds up and slows down: `EaseValue(Ease::OutBack, t)` bends a progress from 0 to 1.
#pragma once

namespace Host {

/// Authored data stores the numbers. Four more, 32 to 35, occur there and act as `Linear`.
enum class Ease : int {
    Unset = 0,  // the default, `OutQuad`
    Linear = 1,
    InSine = 2,
    OutSine = 3,
    InOutSine = 4,
    InQuad = 5,
    OutQuad = 6,
    InOutQuad = 7,
    InCubic = 8,
    OutCubic = 9,
    InOutCubic = 10,
    InQuart = 11,
    OutQuart = 12,
    InOutQuart = 13,
    InQuint = 14,
    OutQuint = 15,
    InOutQuint = 16,
    InExpo = 17,
    OutExpo = 18,
    InOutExpo = 19,
    InCirc = 20,
    OutCirc = 21,
    InOutCirc = 22,
    InElastic = 23,
    OutElastic = 24,
    InOutElastic = 25,
    InBack = 26,
    OutBack = 27,
    InOutBack = 28,
    InBounce = 29,
    OutBounce = 30,
    InOutBounce = 31,
};

/// 0 up to 0 and 1 from 1 on, exactly; elastic and back overshoot in between. For any thread.
float EaseValue(Ease ease, float t);

}  // namespace Host
