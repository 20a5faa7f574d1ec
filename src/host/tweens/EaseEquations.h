// The equations behind all eases, from 0 to 1 over a progress from 0 to 1. The progress is not limited: beyond both
// ends the polynomials go on, and the circular equations give NaN. Can be called on any thread.
//
// Each family has one equation, for its "in" form. The "out" form mirrors it, and "in-out" joins both halves:
//
//     const float height = EaseEquations::Out<EaseEquations::InBounce>(t);
#pragma once

#include <cmath>
#include <numbers>

namespace Host::EaseEquations {

using Equation = float (*)(float);

template <Equation In>
float Out(float t) {
    return 1 - In(1 - t);
}

template <Equation In>
float InOut(float t) {
    return t < 0.5f ? In(2 * t) / 2 : 1 - In(2 - 2 * t) / 2;
}

inline float Linear(float t) {
    return t;
}
inline float InSine(float t) {
    return 1 - std::cos(t * std::numbers::pi_v<float> / 2);
}
inline float InQuad(float t) {
    return t * t;
}
inline float InCubic(float t) {
    return t * t * t;
}
inline float InQuart(float t) {
    return InQuad(t * t);
}
inline float InQuint(float t) {
    return InQuart(t) * t;
}
inline float InExpo(float t) {
    return std::exp2(10 * (t - 1));
}
inline float InCirc(float t) {
    return 1 - std::sqrt(1 - t * t);
}

/// Makes the back eases overshoot by a tenth of the way. The in-out form needs `InBackWide` for as much.
inline constexpr float Overshoot = 1.70158f;
inline float InBack(float t) {
    return t * t * ((Overshoot + 1) * t - Overshoot);
}
inline float InBackWide(float t) {
    constexpr float Wide = Overshoot * 1.525f;
    return t * t * ((Wide + 1) * t - Wide);
}

inline float InElastic(float t) {
    if (t == 0 || t == 1) {
        return t;
    }
    return -std::exp2(10 * (t - 1)) * std::sin((t - 1 - 0.075f) * 2 * std::numbers::pi_v<float> / 0.3f);
}

inline float OutBounce(float t) {
    constexpr float Span = 2.75f;
    const auto arc = [t](float middle, float floor) { return 7.5625f * (t - middle) * (t - middle) + floor; };
    if (t < 1 / Span) {
        return arc(0, 0);
    }
    if (t < 2 / Span) {
        return arc(1.5f / Span, 0.75f);
    }
    return t < 2.5f / Span ? arc(2.25f / Span, 0.9375f) : arc(2.625f / Span, 0.984375f);
}
inline float InBounce(float t) {
    return 1 - OutBounce(1 - t);
}

}  // namespace Host::EaseEquations
