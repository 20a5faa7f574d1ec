// A number over time, interpolated between authored keys: the width of a laser, the ease of a fade, a track of a clip.
//
//     auto fade = Host::Curve::Smooth(0, 0, 0.5f, 1); // flat at both ends
//     SetAlpha(fade.Evaluate(seconds));
//
// A plain value: copy it freely, evaluate it on any thread.
#pragma once

#include "host/objects/types/Type.h"

#include <cstdint>
#include <span>
#include <vector>

namespace Host {

/// One key of a curve. Between two keys the curve is a cubic Bezier segment: each handle follows its key's tangent
/// (value per unit of time) and spans the fraction `weight` of the time between the keys. Without the matching
/// `is...Weighted` flag the weight is 1/3. If either tangent is infinite, the earlier key's value holds until the later
/// key.
struct CurveKey {
    HOST_TYPE(CurveKey, void, HOST_FIELD(time), HOST_FIELD(value), HOST_FIELD(inTangent), HOST_FIELD(outTangent),
              HOST_FIELD(inWeight), HOST_FIELD(outWeight), HOST_FIELD(isInWeighted), HOST_FIELD(isOutWeighted))

    float time = 0;
    float value = 0;
    float inTangent = 0;
    float outTangent = 0;
    float inWeight = 0;
    float outWeight = 0;
    bool isInWeighted = false;
    bool isOutWeighted = false;

    bool operator==(const CurveKey&) const = default;
};

class Curve {
    HOST_TYPE(Curve, void, HOST_FIELD(m_keys))

public:
    /// A curve without keys is 0 everywhere.
    Curve() = default;
    explicit Curve(std::vector<CurveKey> keys) { SetKeys(std::move(keys)); }

    static Curve Straight(float fromTime, float fromValue, float toTime, float toValue);

    /// A curve between two keys that is flat at both ends (ease in and out).
    static Curve Smooth(float fromTime, float fromValue, float toTime, float toValue);

    /// Returns the value at `time`. Before the first key and after the last one, the curve holds that key's value.
    float Evaluate(float time) const;

    /// The same, faster when time advances in small steps. `place` remembers the last key position; begin with 0.
    float Evaluate(float time, std::uint32_t& place) const;

    /// Returns the value of the last key at or before `time`, without interpolation.
    float Step(float time) const;

    /// The same as `Evaluate`, so that a curve can be passed as a function, like the ease of a tween.
    float operator()(float time) const { return Evaluate(time); }

    int KeyCount() const { return static_cast<int>(m_keys.size()); }
    std::span<const CurveKey> Keys() const { return m_keys; }

    /// Replaces all keys and sorts them by time. Keys with equal times keep their order.
    void SetKeys(std::vector<CurveKey> keys);

    bool operator==(const Curve&) const = default;

private:
    std::vector<CurveKey> m_keys;
};

}  // namespace Host
