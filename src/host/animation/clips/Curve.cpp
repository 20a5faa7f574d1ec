/*
 * Evaluates keyed curves. `SetKeys` establishes the order by time that the searches rely on,
 * `Evaluate` finds the segment around a time, and `EvaluateSegment` computes the cubic there. Only
 * weighted segments need `ParameterAt`, because elsewhere time runs evenly along the cubic.
 */
#include "host/animation/clips/Curve.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace Host {
namespace {

constexpr float FreeWeight = 1.0f / 3.0f;  // at which time runs evenly along a segment

/// One coordinate of a cubic from 0 to 1 whose inner points are `a` and `b`.
double Bezier(double a, double b, double s) {
    const double rest = 1 - s;
    return 3 * rest * rest * s * a + 3 * rest * s * s * b + s * s * s;
}

double BezierSlope(double a, double b, double s) {
    const double rest = 1 - s;
    return 3 * rest * rest * a + 6 * rest * s * (b - a) + 3 * s * s * (1 - b);
}

/// Where on the cubic its time coordinate is `t`. Time never runs backwards there, so Newton's steps are kept inside
/// a shrinking bracket and halved where the cubic stands still.
double ParameterAt(double outWeight, double inWeight, double t) {
    double low = 0;
    double high = 1;
    double s = t;
    for (int step = 0; step < 60; ++step) {
        const double error = Bezier(outWeight, 1 - inWeight, s) - t;
        if (std::abs(error) < 1e-9) {
            break;
        }
        (error < 0 ? low : high) = s;
        const double slope = BezierSlope(outWeight, 1 - inWeight, s);
        // The slope can be 0, as at 0.5 with both weights 1: 0.75 - 1.5 + 0.75. The infinite or
        // undefined result then fails the range check below, and the bracket is halved.
        const double next = s - error / slope;
        s = next > low && next < high ? next : (low + high) / 2;
    }
    return s;
}

float EvaluateSegment(const CurveKey& from, const CurveKey& to, float time) {
    // This comes first because an infinite tangent would make the handles below infinite or
    // undefined.
    if (std::isinf(from.outTangent) || std::isinf(to.inTangent)) {
        return from.value;
    }
    // `Evaluate` picks only segments with `from.time <= time < to.time`, so the length is above 0.
    const float length = to.time - from.time;
    // Weights within 0 to 1 keep the inner points inside the segment, which `ParameterAt` needs
    // for time never to run backwards.
    const float outWeight = from.isOutWeighted ? std::clamp(from.outWeight, 0.0f, 1.0f) : FreeWeight;
    const float inWeight = to.isInWeighted ? std::clamp(to.inWeight, 0.0f, 1.0f) : FreeWeight;

    float s = (time - from.time) / length;
    if (from.isOutWeighted || to.isInWeighted) {
        s = static_cast<float>(ParameterAt(outWeight, inWeight, s));
    }
    const float rest = 1 - s;
    const float outHandle = from.value + from.outTangent * outWeight * length;
    const float inHandle = to.value - to.inTangent * inWeight * length;
    return rest * rest * (rest * from.value + 3 * s * outHandle) + s * s * (3 * rest * inHandle + s * to.value);
}

}  // namespace

Curve Curve::Straight(float fromTime, float fromValue, float toTime, float toValue) {
    // Two keys at the same time get slope 0 instead of a division by zero.
    const float slope = fromTime == toTime ? 0 : (toValue - fromValue) / (toTime - fromTime);
    return Curve({{.time = fromTime, .value = fromValue, .inTangent = slope, .outTangent = slope},
                  {.time = toTime, .value = toValue, .inTangent = slope, .outTangent = slope}});
}

Curve Curve::Smooth(float fromTime, float fromValue, float toTime, float toValue) {
    // The tangents stay 0, which makes both ends flat: `Smooth(0, 0, 0.5f, 1)` is 0.15625 at 0.125
    // and 0.5 at 0.25.
    return Curve({{.time = fromTime, .value = fromValue}, {.time = toTime, .value = toValue}});
}

float Curve::Evaluate(float time) const {
    std::uint32_t place = 0;
    return Evaluate(time, place);
}

float Curve::Evaluate(float time, std::uint32_t& place) const {
    if (m_keys.empty()) {
        return 0;
    }
    // Written as a negation so that a NaN time also ends here and never reaches the search.
    if (!(time > m_keys.front().time)) {
        return m_keys.front().value;
    }
    if (time >= m_keys.back().time) {
        return m_keys.back().value;
    }
    const auto isAt = [&](std::size_t key) {
        return key + 1 < m_keys.size() && m_keys[key].time <= time && time < m_keys[key + 1].time;
    };
    // Tries the remembered segment, then the next one, and only then searches. With keys at 0, 1
    // and 2, time 1.5 and place 0, the second test succeeds and leaves place at 1.
    if (!isAt(place) && !isAt(++place)) {
        const auto next = std::ranges::upper_bound(m_keys, time, {}, &CurveKey::time);
        place = static_cast<std::uint32_t>(next - m_keys.begin() - 1);
    }
    return EvaluateSegment(m_keys[place], m_keys[place + 1], time);
}

float Curve::Step(float time) const {
    if (m_keys.empty()) {
        return 0;
    }
    const auto next = std::ranges::upper_bound(m_keys, time, {}, &CurveKey::time);
    // Before the first key, the first value holds.
    return next == m_keys.begin() ? next->value : std::prev(next)->value;
}

void Curve::SetKeys(std::vector<CurveKey> keys) {
    // The stable order allows jumps: of two inner keys at time 1 with values 0 and 5, the curve
    // runs to 0 and continues from 5.
    std::ranges::stable_sort(keys, {}, &CurveKey::time);
    m_keys = std::move(keys);
}

}  // namespace Host
