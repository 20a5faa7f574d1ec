// Functions for vectors, most of them glm's under other names. New code takes glm and host/base/Math.h.
//
//     const float gap = Vector3Extension::Distance(hand, cup);
//
// Functions that work with directions do not check for zero vectors unless they say so. Use `Normalize(v)` for a vector
// that may be zero.
#pragma once

#include "host/base/Math.h"

#include <fmt/format.h>

#include <limits>
#include <span>
#include <string>

namespace Fennic::Vector3Extension {

inline constexpr float kEpsilon = 1e-5f;
inline constexpr float kEpsilonNormalSqrt = 1e-15f;
inline constexpr glm::vec3 Zero{0, 0, 0};
inline constexpr glm::vec3 Up = Host::Axis::Up;
inline constexpr glm::vec3 Right = Host::Axis::Right;
inline constexpr glm::vec3 Forward = Host::Axis::Forward;

/// "(0.00, 1.50, -2.00)"
inline std::string ToText(const glm::vec3& v) {
    return fmt::format("({:.2f}, {:.2f}, {:.2f})", v.x, v.y, v.z);
}

// ---- Arithmetic ----

constexpr glm::vec3 Add(const glm::vec3& a, const glm::vec3& b) {
    return a + b;
}
constexpr glm::vec3 Subtract(const glm::vec3& a, const glm::vec3& b) {
    return a - b;
}
constexpr glm::vec3 Multiply(const glm::vec3& a, float d) {
    return a * d;
}
constexpr glm::vec3 Multiply(const glm::vec3& a, const glm::vec3& b) {
    return a * b;
}
constexpr glm::vec3 Divide(const glm::vec3& a, float d) {
    return a / d;
}
constexpr glm::vec3 Divide(const glm::vec3& a, const glm::vec3& b) {
    return a / b;
}

/// Returns 1 divided by each component; 0 stays 0.
constexpr glm::vec3 Inverse(const glm::vec3& a) {
    const auto inverse = [](float x) { return x == 0 ? 0 : 1 / x; };
    return {inverse(a.x), inverse(a.y), inverse(a.z)};
}

constexpr glm::vec3 Lerp(const glm::vec3& a, const glm::vec3& b, float t) {
    return a + (b - a) * Host::Clamp(t, 0, 1);
}

// ---- Turning ----

inline glm::vec3 Multiply(const glm::vec3& point, const glm::quat& rotation) {
    return rotation * point;
}

/// Turns `rotation` further, by `angle` degrees about an axis in world space.
inline void RotateAround(glm::quat& rotation, const glm::vec3& axis, float angle) {
    rotation = Host::AxisRotation(angle, axis) * rotation;
}

// ---- Lengths and directions ----

inline float Length(const glm::vec3& v) {
    return glm::length(v);
}
constexpr float LengthSquared(const glm::vec3& v) {
    return v.x * v.x + v.y * v.y + v.z * v.z;
}
inline float Distance(const glm::vec3& left, const glm::vec3& right) {
    return glm::distance(left, right);
}
constexpr float DistanceSquared(const glm::vec3& left, const glm::vec3& right) {
    return LengthSquared(left - right);
}
constexpr float DotProduct(const glm::vec3& lhs, const glm::vec3& rhs) {
    return lhs.x * rhs.x + lhs.y * rhs.y + lhs.z * rhs.z;
}
inline glm::vec3 CrossProduct(const glm::vec3& lhs, const glm::vec3& rhs) {
    return glm::cross(lhs, rhs);
}

/// Scales `v` to length 1, or to zero if it is not longer than `kEpsilon`.
inline void Normalize(glm::vec3& v) {
    v = Host::Normalised(v);
}

/// Returns the length of `v`, and stores its direction in `direction`.
inline float Normalize(const glm::vec3& v, glm::vec3& direction) {
    const float length = Length(v);
    direction = v / length;
    return length;
}

/// Sets the y component to 0, scales `v` to length 1, and returns its horizontal length before that.
inline float NormalizeXZ(glm::vec3& v) {
    v.y = 0;
    return Normalize(v, v);
}

/// Returns the direction from `right` towards `left`, with length 1.
inline glm::vec3 Direction(const glm::vec3& left, const glm::vec3& right) {
    return (left - right) / Distance(left, right);
}

/// Returns the angle between two vectors of length 1, in degrees.
inline float Angle(const glm::vec3& a, const glm::vec3& b) {
    return glm::degrees(std::acos(Host::Clamp(DotProduct(a, b), -1, 1)));
}

/// Returns the part of `vector` along `onNormal`; zero if `onNormal` has no length.
constexpr glm::vec3 Project(const glm::vec3& vector, const glm::vec3& onNormal) {
    const float squared = LengthSquared(onNormal);
    return squared < std::numeric_limits<float>::denorm_min() ? Zero
                                                              : onNormal * (DotProduct(vector, onNormal) / squared);
}

constexpr glm::vec3 Reflect(const glm::vec3& inDirection, const glm::vec3& inNormal) {
    return inDirection - 2 * DotProduct(inNormal, inDirection) * inNormal;
}

/// Returns the position that is nearest to `position`. Of equally near ones, this is the first; without any, the
/// origin.
constexpr glm::vec3 GetClosest(const glm::vec3& position, std::span<const glm::vec3> otherPositions) {
    const auto closest = std::ranges::min_element(
        otherPositions, {}, [&](const glm::vec3& other) { return DistanceSquared(position, other); });
    return closest == otherPositions.end() ? Zero : *closest;
}

}  // namespace Fennic::Vector3Extension

namespace Fennic::Vector2Extension {

inline float Length(const glm::vec2& v) {
    return glm::length(v);
}

}  // namespace Fennic::Vector2Extension
