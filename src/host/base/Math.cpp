/*
 * Does the arithmetic on numbers, angles, vectors and rotations, without keeping any state. Repeat
 * wraps the angles for the functions that compare or blend them. Normalised turns a vector that is
 * too short into zero, and callers test for that zero to choose a fallback. The rotations build on
 * both: LookRotation falls back on RotationBetween, which works through AxisRotation, and the
 * blends normalise their two ends first.
 */
#include "host/base/Math.h"

#include <cmath>
#include <limits>

namespace Host {
namespace {

constexpr float ShortestLength = 1e-5f;

/// Repeat(-tiny, 360) would be 360 or look like 359.9999 where everybody expects 0.
float WholeTurn(float degrees) {
    const float angle = Repeat(degrees, 360.0f);
    return 360.0f - angle < 1e-4f ? 0.0f : angle;
}

glm::vec3 AnyPerpendicular(const glm::vec3& direction) {
    // Along the up axis this product vanishes, and there the right axis is perpendicular.
    const glm::vec3 side = glm::cross(Axis::Up, direction);
    return glm::length(side) > ShortestLength ? glm::normalize(side) : Axis::Right;
}

glm::quat ShortWay(const glm::quat& from, const glm::quat& to) {
    // A quaternion and its negative are the same rotation, but with a negative dot product a blend
    // would go the long way round.
    return glm::dot(from, to) < 0.0f ? -to : to;
}

}  // namespace

float InverseLerp(float from, float to, float value) {
    // Also works downwards: from 10 to 0, the value 2.5 gives -7.5 / -10 = 0.75.
    return from == to ? 0.0f : Clamp((value - from) / (to - from), 0.0f, 1.0f);
}

float Repeat(float value, float length) {
    if (length <= 0.0f) {
        return 0.0f;
    }
    // Rounding down, not towards zero, wraps negative values: -90 in 360 becomes -90 + 360 = 270.
    const float rest = value - std::floor(value / length) * length;
    return rest < 0.0f || rest >= length ? 0.0f : rest;  // both come from rounding alone
}

int Round(double value) {
    using Limits = std::numeric_limits<int>;
    // NaN would pass through Clamp, and converting it to int is undefined.
    if (std::isnan(value)) {
        return 0;
    }
    return static_cast<int>(std::nearbyint(Clamp(value, Limits::min(), Limits::max())));
}

bool NearlyEqual(double one, double other) {
    const double greater = std::max(std::abs(one), std::abs(other));
    // The exact comparison is needed for equal infinities, whose difference is NaN.
    return one == other || std::abs(one - other) < std::max(1e-6 * greater, 1e-9);
}

float AngleDifference(float from, float to) {
    // From 10 to 350 this gives 340, which becomes -20. Exactly 180 stays positive.
    const float turn = Repeat(to - from, 360.0f);
    return turn > 180.0f ? turn - 360.0f : turn;
}

float LerpAngle(float from, float to, float t) {
    // The result is not wrapped: halfway from 350 to 10 is 360.
    return from + AngleDifference(from, to) * Clamp(t, 0.0f, 1.0f);
}

glm::vec3 Normalised(const glm::vec3& vector) {
    const float length = glm::length(vector);
    return length > ShortestLength ? vector / length : glm::vec3(0);
}

float Angle(const glm::vec3& from, const glm::vec3& to) {
    // In double, because the product of two squared lengths can overflow a float.
    const double lengths = std::sqrt(double{glm::dot(from, from)} * double{glm::dot(to, to)});
    if (lengths < 1e-15) {
        return 0.0f;
    }
    // Unlike the arc cosine, this stays precise near 0 and 180, and the vectors need not have
    // length 1.
    return glm::degrees(std::atan2(glm::length(glm::cross(from, to)), glm::dot(from, to)));
}

float SignedAngle(const glm::vec3& from, const glm::vec3& to, const glm::vec3& axis) {
    const float angle = Angle(from, to);
    return glm::dot(axis, glm::cross(from, to)) < 0.0f ? -angle : angle;
}

float SignedAngle(const glm::vec2& from, const glm::vec2& to) {
    return SignedAngle(glm::vec3(from, 0), glm::vec3(to, 0), Axis::Forward);
}

glm::vec3 Project(const glm::vec3& vector, const glm::vec3& direction) {
    const glm::vec3 unit = Normalised(direction);
    return unit * glm::dot(vector, unit);
}

glm::vec3 ProjectOnPlane(const glm::vec3& vector, const glm::vec3& normal) {
    // A normal without direction projects to zero, so the vector comes back unchanged.
    return vector - Project(vector, normal);
}

glm::vec3 Slerp(const glm::vec3& from, const glm::vec3& to, float t) {
    if (t >= 1.0f || Normalised(from) == glm::vec3(0) || Normalised(to) == glm::vec3(0)) {
        return Lerp(from, to, t);
    }
    // Direction and length are blended apart: halfway from (2, 0, 0) to (0, 4, 0) is turned by 45
    // degrees and has length 3.
    const glm::quat turn = Slerp(NoRotation, RotationBetween(from, to), t);
    return turn * Normalised(from) * Lerp(glm::length(from), glm::length(to), t);
}

glm::quat Normalised(const glm::quat& rotation) {
    const float length = glm::length(rotation);
    return length > 0.0f ? rotation / length : NoRotation;
}

glm::quat EulerRotation(const glm::vec3& degrees) {
    // A quaternion holds sines and cosines of half the angle: 90 degrees about y alone gives w = y
    // = 0.7071.
    const glm::vec3 half = glm::radians(degrees) * 0.5f;
    const glm::vec3 c = glm::cos(half);
    const glm::vec3 s = glm::sin(half);
    // The product of the three turns, worked out: clips do this for every bone.
    return {c.y * c.x * c.z + s.y * s.x * s.z, c.y * s.x * c.z + s.y * c.x * s.z, s.y * c.x * c.z - c.y * s.x * s.z,
            c.y * c.x * s.z - s.y * s.x * c.z};
}

glm::vec3 EulerAngles(const glm::quat& rotation) {
    const glm::mat3 turned = glm::mat3_cast(Normalised(rotation));  // where the axes right, up and forward end up
    const float sineOfX = -turned[2].y;
    glm::vec3 radians;
    // From about 89.92 degrees on, the other two arc tangents would see little but rounding. So y
    // takes the whole turn and z is 0. This also keeps a sine rounded above 1 away from asin.
    if (std::abs(sineOfX) > 0.999999f) {  // straight up or down, turns about y and z are the same
        radians = {std::copysign(glm::half_pi<float>(), sineOfX), std::atan2(-turned[0].z, turned[0].x), 0.0f};
    } else {
        // The arc sine keeps x within 90 degrees of level, so angles can come back in another
        // form: (100, 0, 0) returns as (80, 180, 180), the same rotation.
        radians = {std::asin(sineOfX), std::atan2(turned[2].x, turned[2].z), std::atan2(turned[0].y, turned[1].y)};
    }
    const glm::vec3 degrees = glm::degrees(radians);
    return {WholeTurn(degrees.x), WholeTurn(degrees.y), WholeTurn(degrees.z)};
}

glm::quat AxisRotation(float degrees, const glm::vec3& axis) {
    const glm::vec3 unit = Normalised(axis);
    return unit == glm::vec3(0) ? NoRotation : glm::angleAxis(glm::radians(degrees), unit);
}

glm::quat LookRotation(const glm::vec3& forward, const glm::vec3& up) {
    const glm::vec3 ahead = Normalised(forward);
    if (ahead == glm::vec3(0)) {
        return NoRotation;
    }
    const glm::vec3 right = Normalised(glm::cross(up, ahead));
    // Looking along `up` leaves the sideways axis open, so the shortest turn decides.
    if (right == glm::vec3(0)) {
        return RotationBetween(Axis::Forward, ahead);
    }
    return glm::normalize(glm::quat_cast(glm::mat3(right, glm::cross(ahead, right), ahead)));
}

glm::quat RotationBetween(const glm::vec3& from, const glm::vec3& to) {
    const float angle = Angle(from, to);
    const glm::vec3 axis = Normalised(glm::cross(Normalised(from), Normalised(to)));
    if (axis != glm::vec3(0)) {
        return AxisRotation(angle, axis);
    }
    // Without an axis the directions are parallel or opposite. Opposite ones need a half turn,
    // about whichever perpendicular is at hand.
    return angle > 90.0f ? AxisRotation(180.0f, AnyPerpendicular(Normalised(from))) : NoRotation;
}

float Angle(const glm::quat& from, const glm::quat& to) {
    const glm::quat turn = glm::conjugate(Normalised(from)) * Normalised(to);
    // The absolute value treats a quaternion and its negative alike, which keeps the angle at 180
    // or below.
    return glm::degrees(2.0f * std::atan2(glm::length(glm::vec3(turn.x, turn.y, turn.z)), std::abs(turn.w)));
}

glm::quat Slerp(const glm::quat& from, const glm::quat& to, float t) {
    return Normalised(glm::slerp(Normalised(from), Normalised(to), Clamp(t, 0.0f, 1.0f)));
}

glm::quat Nlerp(const glm::quat& from, const glm::quat& to, float t) {
    const glm::quat begin = Normalised(from);
    const glm::quat end = ShortWay(begin, Normalised(to));
    return Normalised(begin + (end - begin) * Clamp(t, 0.0f, 1.0f));
}

glm::quat RotateTowards(const glm::quat& from, const glm::quat& to, float mostDegrees) {
    const float angle = Angle(from, to);
    // With 60 degrees to go and 15 allowed, Slerp gets 15 / 60 = 0.25.
    return angle <= mostDegrees || angle == 0.0f ? Normalised(to) : Slerp(from, to, mostDegrees / angle);
}

float SmoothDampAngle(float current, float target, float& velocity, float smoothTime, float seconds) {
    // Moves the target to the nearest equal angle: from 350 towards 10 it aims at 370.
    return SmoothDamp(current, current + AngleDifference(current, target), velocity, smoothTime, seconds);
}

}  // namespace Host
