// A value that runs through authored keys: the width of a laser, the ease of a fade, a channel of a clip.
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

/// Between two keys the curve is a cubic. Its handles leave the keys along the tangents (value per time) and reach
/// `weight` times the way to the next key along the time axis. A weight that does not count is taken as 1/3. An
/// infinite tangent on either side keeps the earlier key's value until the later key.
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
    /// Without keys the curve is 0 everywhere.
    Curve() = default;
    explicit Curve(std::vector<CurveKey> keys) { SetKeys(std::move(keys)); }

    static Curve Straight(float fromTime, float fromValue, float toTime, float toValue);

    /// Leaves and arrives flat.
    static Curve Smooth(float fromTime, float fromValue, float toTime, float toValue);

    /// Up to the first key its value, from the last key on that one's value.
    float Evaluate(float time) const;

    /// The same for callers that move on in small steps: `place` remembers between which keys they are, 0 at first.
    float Evaluate(float time, std::uint32_t& place) const;

    /// The value of the last key up to `time`, for what does not run but jump from key to key.
    float Step(float time) const;

    /// The same, so that a curve can stand where a function is asked for: as the ease of a tween.
    float operator()(float time) const { return Evaluate(time); }

    int KeyCount() const { return static_cast<int>(m_keys.size()); }
    std::span<const CurveKey> Keys() const { return m_keys; }

    /// Sorts them by time; keys of one time stay in the given order.
    void SetKeys(std::vector<CurveKey> keys);

    bool operator==(const Curve&) const = default;

private:
    std::vector<CurveKey> m_keys;
};

}  // namespace Host
