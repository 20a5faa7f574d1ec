#include "host/tweens/Ease.h"

#include <cmath>
#include <numbers>

namespace Host {
namespace {

constexpr float Pi = std::numbers::pi_v<float>;

float Back(float t, float overshoot) {
    return t * t * ((overshoot + 1) * t - overshoot);
}

float Bounce(float t) {
    constexpr float Steepness = 7.5625f;
    constexpr float Span = 2.75f;
    const auto arc = [t](float middle, float floor) { return Steepness * (t - middle) * (t - middle) + floor; };
    if (t < 1 / Span) {
        return arc(0, 0);
    }
    if (t < 2 / Span) {
        return arc(1.5f / Span, 0.75f);
    }
    if (t < 2.5f / Span) {
        return arc(2.25f / Span, 0.9375f);
    }
    return arc(2.625f / Span, 0.984375f);
}

enum Way { In, Out, InOut };

/// The "in" form of each family. The other two are this one turned round, and both halves put together.
float EaseIn(Ease in, float t, Way way) {
    switch (in) {
        case Ease::InSine:
            return 1 - std::cos(t * Pi / 2);
        case Ease::InQuad:
            return t * t;
        case Ease::InCubic:
            return t * t * t;
        case Ease::InQuart:
            return t * t * t * t;
        case Ease::InQuint:
            return t * t * t * t * t;
        case Ease::InExpo:
            return std::exp2(10 * (t - 1));
        case Ease::InCirc:
            return 1 - std::sqrt(1 - t * t);
        case Ease::InElastic:
            return std::exp2(10 * (t - 1)) * std::cos((t - 1) * 2 * Pi / 0.3f);
        case Ease::InBack:
            return Back(t, way == InOut ? 1.70158f * 1.525f : 1.70158f);
        case Ease::InBounce:
            return 1 - Bounce(1 - t);
        default:
            return t;
    }
}

}  // namespace

float EaseValue(Ease ease, float t) {
    if (t <= 0) {
        return 0;
    }
    if (t >= 1) {
        return 1;
    }
    if (ease == Ease::Unset) {
        ease = Ease::OutQuad;
    }
    if (ease < Ease::InSine || ease > Ease::InOutBounce) {
        return t;
    }
    const int place = static_cast<int>(ease) - static_cast<int>(Ease::InSine);
    const Way way = static_cast<Way>(place % 3);
    const Ease in = static_cast<Ease>(static_cast<int>(ease) - way);
    switch (way) {
        case In:
            return EaseIn(in, t, way);
        case Out:
            return 1 - EaseIn(in, 1 - t, way);
        default:
            return t < 0.5f ? EaseIn(in, 2 * t, way) / 2 : 1 - EaseIn(in, 2 - 2 * t, way) / 2;
    }
}

}  // namespace Host
