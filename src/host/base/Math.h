// Maths over glm, in the conventions of the house: left-handed, x to the right, y up, z forward, angles in degrees.
//
//     const glm::quat turned = Host::RotateTowards(rotation, Host::LookRotation(target - eye), 90.0f * seconds);
//
// Degenerate input never gives NaN: what has no direction yields zero, the angle 0, or no rotation.
#pragma once

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

#include <algorithm>

namespace Host {

namespace Axis {
inline constexpr glm::vec3 Right{1, 0, 0};
inline constexpr glm::vec3 Up{0, 1, 0};
inline constexpr glm::vec3 Forward{0, 0, 1};
}  // namespace Axis

inline constexpr glm::quat NoRotation{1, 0, 0, 0};

// ---- Numbers ----

/// Limits `value` to the range from `low` to `high`. If the two are crossed, a value below `low` still gives `low`.
template <class T>
constexpr T Clamp(T value, std::type_identity_t<T> low, std::type_identity_t<T> high) {
    return value < low ? low : value > high ? high : value;
}

/// Blends from one value to the other, with `t` limited to the range from 0 to 1. (`glm::mix` goes on beyond both
/// ends.)
template <class T>
constexpr T Lerp(const T& from, const std::type_identity_t<T>& to, float t) {
    return t >= 1.0f ? to : from + (to - from) * std::max(t, 0.0f);
}

/// Returns where `value` lies between the two, from 0 to 1. Returns 0 if they are equal.
float InverseLerp(float from, float to, float value);

/// Wraps `value` into the range [0, length).
float Repeat(float value, float length);

/// Returns the nearest whole number. Halves are rounded to the even one.
int Round(double value);

/// Whether two numbers are equal apart from rounding: within a millionth of the greater one, or within 1e-9.
bool NearlyEqual(double one, double other);

/// Moves from one value towards the other by at most `longestStep`. For floats and vectors.
template <class T>
T MoveTowards(const T& from, const std::type_identity_t<T>& to, float longestStep) {
    const float distance = glm::distance(from, to);
    return distance <= longestStep || distance == 0.0f ? to : from + (to - from) * (longestStep / distance);
}

// ---- Angles ----

/// Returns the shortest turn from one direction to the other, in (-180, 180].
float AngleDifference(float from, float to);

/// Like `Lerp`, but for angles: takes the shortest way round.
float LerpAngle(float from, float to, float t);

// ---- Vectors ----

/// Returns the vector with length 1, or zero if its length is at most 1e-5.
glm::vec3 Normalised(const glm::vec3& vector);

/// Returns the angle between two directions, from 0 to 180.
float Angle(const glm::vec3& from, const glm::vec3& to);

/// Returns the angle from -180 to 180, positive if the turn about `axis` takes `from` to `to`. Opposite directions give
/// 180.
float SignedAngle(const glm::vec3& from, const glm::vec3& to, const glm::vec3& axis);

/// Returns the angle in the plane. Counter-clockwise is positive.
float SignedAngle(const glm::vec2& from, const glm::vec2& to);

/// Returns the part of `vector` along `direction`.
glm::vec3 Project(const glm::vec3& vector, const glm::vec3& direction);

/// Returns the part of `vector` at a right angle to `normal`.
glm::vec3 ProjectOnPlane(const glm::vec3& vector, const glm::vec3& normal);

/// Blends from one vector to the other, turning at an even pace, with `t` limited to the range from 0 to 1.
glm::vec3 Slerp(const glm::vec3& from, const glm::vec3& to, float t);

// ---- Rotations ----

/// Returns the rotation with length 1. An all-zero rotation becomes `NoRotation`.
glm::quat Normalised(const glm::quat& rotation);

/// Returns the rotation that turns about z, then x, then y.
glm::quat EulerRotation(const glm::vec3& degrees);

/// Returns the angles from which `EulerRotation` makes `rotation`, each in [0, 360).
glm::vec3 EulerAngles(const glm::quat& rotation);

glm::quat AxisRotation(float degrees, const glm::vec3& axis);

/// Returns the rotation that turns the forward axis to `forward`, and the up axis as near to `up` as that allows.
glm::quat LookRotation(const glm::vec3& forward, const glm::vec3& up = Axis::Up);

/// Returns the shortest turn that takes one direction to the other.
glm::quat RotationBetween(const glm::vec3& from, const glm::vec3& to);

/// Returns the angle of the turn from one rotation to the other, from 0 to 180.
float Angle(const glm::quat& from, const glm::quat& to);

/// Blends the shortest way at an even pace, with `t` limited to the range from 0 to 1.
glm::quat Slerp(const glm::quat& from, const glm::quat& to, float t);

/// Like `Slerp`, but cheaper and a little faster in the middle.
glm::quat Nlerp(const glm::quat& from, const glm::quat& to, float t);

glm::quat RotateTowards(const glm::quat& from, const glm::quat& to, float mostDegrees);

// ---- Following a target ----

/// Follows `target` like a spring that never overshoots, for floats and vectors. The caller keeps `velocity` from call
/// to call. The target is nearly reached after `smoothTime` seconds.
template <class T>
T SmoothDamp(const T& current, const std::type_identity_t<T>& target, std::type_identity_t<T>& velocity,
             float smoothTime, float seconds) {
    const float omega = 2.0f / std::max(smoothTime, 1e-4f);
    const float x = omega * seconds;
    const float decay = 1.0f / (1.0f + x + 0.48f * x * x + 0.235f * x * x * x);
    const T distance = current - target;
    const T push = (velocity + distance * omega) * seconds;
    const T result = target + (distance + push) * decay;
    if (glm::dot(target - current, result - target) > 0.0f) {
        velocity = T(0);
        return target;
    }
    velocity = (velocity - push * omega) * decay;
    return result;
}

/// The same for an angle, the shortest way round. The result is not wrapped: it may leave [0, 360).
float SmoothDampAngle(float current, float target, float& velocity, float smoothTime, float seconds);

}  // namespace Host
