// Small sums about angles and numbers:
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

/// How much of `target` has been reached, from 0 to 1.
constexpr float GetRate(float current, float target) {
    return Clamp01(current / target);
}

/// How far `current` lies on the way, also beyond both ends.
constexpr float GetPercentage(float start, float target, float current) {
    return (current - start) / (target - start);
}

/// Of a number from 0 on.
int CountDigit(int num);

// ---- Angles ----

/// Radians in the horizontal plane, from the x axis towards the z axis.
float GetAngle(const glm::vec3& from, const glm::vec3& to);

/// The same direction between `min` and `max`, which lie a whole turn apart.
float NormalizeAngle(float angle, float min, float max);

/// From 0 to 360, and from -180 to 180.
float NormalizeAngleDegreeUnsigned(float angle);
float NormalizeAngleDegreeSigned(float angle);

/// The same in radians.
float NormalizeAngleRadianUnsigned(float angle);
float NormalizeAngleRadianSigned(float angle);

// ---- Where the line from a point just touches a circle: on the left and on the right. Not a number from inside ----

/// The left one of a circle about the origin.
glm::vec2 ContactPoint(const glm::vec2& from, float radius);

glm::vec2 ContactPointLeft(const glm::vec2& from, float radius, const glm::vec2& circleP);
glm::vec2 ContactPointRight(const glm::vec2& from, float radius, const glm::vec2& circleP);

/// In a plane of `local`'s space, at the depth of `from`.
glm::vec3 ContactPointLeftXY(const glm::vec3& from, float radius, const glm::vec3& circleP,
                             const Host::Transform& local);
glm::vec3 ContactPointRightXY(const glm::vec3& from, float radius, const glm::vec3& circleP,
                              const Host::Transform& local);
glm::vec3 ContactPointLeftYZ(const glm::vec3& from, float radius, const glm::vec3& circleP,
                             const Host::Transform& local);
glm::vec3 ContactPointRightYZ(const glm::vec3& from, float radius, const glm::vec3& circleP,
                              const Host::Transform& local);

}  // namespace Fennic::MathHelper
