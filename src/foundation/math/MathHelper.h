// Small functions for angles and numbers:
//
//     const float pitch = MathHelper::NormalizeAngleDegreeSigned(angles.x);   // 350 is -10
#pragma once

#include "host/base/Math.h"

namespace Host {
class Transform;
}

namespace Fennic::MathHelper {

inline constexpr float PI = 3.1415927f;
inline constexpr float PI_OVER_2 = PI / 2;
inline constexpr float PI_OVER_4 = PI / 4;
inline constexpr float TWO_PI = PI * 2;
inline constexpr float RADIAN_TO_DEGREE = 57.29578f;
inline constexpr float DEGREE_TO_RADIAN = 0.017453292f;
inline constexpr glm::vec3 RIGHT{1, 0, 0};

// ---- Numbers ----

constexpr float Abs(float a) {
    return a < 0 ? -a : a;
}
constexpr float Clamp01(float a) {
    return Host::Clamp(a, 0, 1);
}
constexpr float Pow2(float x) {
    return x * x;
}

bool GetRandomBool();

/// Returns how much of `target` has been reached, from 0 to 1.
constexpr float GetRate(float current, float target) {
    return Clamp01(current / target);
}

/// Returns where `current` lies between `start` (0) and `target` (1). The result can lie outside this range.
constexpr float GetPercentage(float start, float target, float current) {
    return (current - start) / (target - start);
}

/// Returns the number of decimal digits of `num`, which must not be negative.
int CountDigit(int num);

// ---- Angles ----

/// Returns the horizontal direction from one point to another, in radians from the x axis towards the z axis.
float GetAngle(const glm::vec3& from, const glm::vec3& to);

/// Returns the same angle between `min` and `max`, which have to be a whole turn apart.
float NormalizeAngle(float angle, float min, float max);

/// Return the same angle in degrees: from 0 to 360, or from -180 to 180.
float NormalizeAngleDegreeUnsigned(float angle);
float NormalizeAngleDegreeSigned(float angle);

/// Return the same angle in radians: from 0 to 2π, or from -π to π.
float NormalizeAngleRadianUnsigned(float angle);
float NormalizeAngleRadianSigned(float angle);

// ---- The points where the tangents from a point touch a circle. NaN if `from` is inside it ----

/// Returns the left contact point of a circle around the origin.
glm::vec2 ContactPoint(const glm::vec2& from, float radius);

glm::vec2 ContactPointLeft(const glm::vec2& from, float radius, const glm::vec2& circleP);
glm::vec2 ContactPointRight(const glm::vec2& from, float radius, const glm::vec2& circleP);

/// Return the contact point in the XY or YZ plane of `local`'s space, at the depth of `from`.
glm::vec3 ContactPointLeftXY(const glm::vec3& from, float radius, const glm::vec3& circleP,
                             const Host::Transform& local);
glm::vec3 ContactPointRightXY(const glm::vec3& from, float radius, const glm::vec3& circleP,
                              const Host::Transform& local);
glm::vec3 ContactPointLeftYZ(const glm::vec3& from, float radius, const glm::vec3& circleP,
                             const Host::Transform& local);
glm::vec3 ContactPointRightYZ(const glm::vec3& from, float radius, const glm::vec3& circleP,
                              const Host::Transform& local);

}  // namespace Fennic::MathHelper
