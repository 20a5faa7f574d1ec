/*
 * Maps a number to an easing function between two floats, and computes the curves for angles,
 * springs and punches. `EasingFunction` has no `OutQuad`, so the numbers drift apart early:
 * `InCubic` is 5 here, but 4 in `EaseFunction::Types`.
 */
#include "foundation/animation/Easing.h"

#include "host/base/Errors.h"

#include <array>

namespace Fennic::Easing {
namespace {

using Function = float (*)(const float&, const float&, float);

// Takes references to fit the function type of the table, which `Clerp` with its plain floats does
// not.
float ClerpOf(const float& start, const float& end, float value) {
    return Clerp(start, end, value);
}

// By the numbers of `EasingFunction`.
constexpr std::array<Function, 32> Functions = {
    &Linear<float>,           &ClerpOf,
    &Spring<float>,                                   //
    &EaseInQuad<float>,       &EaseInOutQuad<float>,  //
    &EaseInCubic<float>,      &EaseOutCubic<float>,
    &EaseInOutCubic<float>,  //
    &EaseInQuart<float>,      &EaseOutQuart<float>,
    &EaseInOutQuart<float>,  //
    &EaseInQuint<float>,      &EaseOutQuint<float>,
    &EaseInOutQuint<float>,  //
    &EaseInSine<float>,       &EaseOutSine<float>,
    &EaseInOutSine<float>,  //
    &EaseInExpo<float>,       &EaseOutExpo<float>,
    &EaseInOutExpo<float>,  //
    &EaseInCirc<float>,       &EaseOutCirc<float>,
    &EaseInOutCirc<float>,  //
    &EaseInBounce<float>,     &EaseOutBounce<float>,
    &EaseInOutBounce<float>,  //
    &EaseInBack<float>,       &EaseOutBack<float>,
    &EaseInOutBack<float>,  //
    &EaseInElastic<float>,    &EaseOutElastic<float>,
    &EaseInOutElastic<float>,  //
};

}  // namespace

float Ease(EasingFunction func, float start, float end, float value) {
    const auto number = static_cast<std::size_t>(func);
    if (number >= Functions.size()) {
        throw Host::ArgumentOutOfRangeException("func", static_cast<std::int64_t>(func));
    }
    return Functions[number](start, end, value);
}

float Clerp(float start, float end, float value) {
    const float difference = end - start;
    // From 350 to 10, the difference is -340, so the angle rises by 20 and ends at 370.
    if (difference < -180) {
        return start + (360 + difference) * value;
    }
    if (difference > 180) {
        return start - (360 - difference) * value;
    }
    return start + difference * value;
}

float GetSpringValue(float value) {
    // Above 1, `1 - u` would be negative and `std::pow` would return NaN. At 1, the swing is
    // multiplied by 0, so the result is exactly 1.
    const float u = Host::Clamp(value, 0, 1);
    const float swing = std::sin(u * std::numbers::pi_v<float> * (0.2f + 2.5f * u * u * u));
    return (1 + 1.2f * (1 - u)) * (u + swing * std::pow(1 - u, 2.2f));
}

float Punch(float amplitude, float value) {
    // At 1, the formula would leave about 0.0008 of the amplitude, so the end is set to 0.
    if (value == 0 || value == 1) {
        return 0;
    }
    return amplitude * std::exp2(-10 * value) * std::sin(value * 2 * std::numbers::pi_v<float> / 0.3f);
}

}  // namespace Fennic::Easing
