/*
 * Wraps angles into a range, counts digits and finds the points where tangents touch a circle. The
 * contact functions for left and right share one formula and differ in a sign. Those for the XY
 * and YZ planes convert the points to local space, solve the flat problem there and convert the
 * result back.
 */
#include "foundation/math/MathHelper.h"

#include "host/base/Random.h"
#include "host/objects/Transform.h"

#include <cmath>

namespace Fennic::MathHelper {
namespace {

/// `side` is 1 for the left one, -1 for the right one.
glm::vec2 Contact(const glm::vec2& from, float radius, const glm::vec2& circleP, float side) {
    // The tangent, the radius to the contact point and the line to the centre form a right
    // triangle, so h is the length of the tangent, with the sign of the side. From (5, 0) with
    // radius 3 around the origin, h is 4 and the left contact point is (1.8, -2.4).
    const glm::vec2 p = from - circleP;
    const float squared = glm::dot(p, p);
    const float h = std::sqrt(squared - radius * radius) * side;
    return circleP + radius / squared * glm::vec2(p.x * radius + p.y * h, p.y * radius - p.x * h);
}

using ContactFunction = glm::vec2 (*)(const glm::vec2&, float, const glm::vec2&);

// The radius is not converted, so it has to be given in the units of the local space.
glm::vec3 ContactXY(const glm::vec3& from, float radius, const glm::vec3& circleP, const Host::Transform& local,
                    ContactFunction contact) {
    const glm::vec3 start = local.PointToLocal(from);
    return local.PointToWorld({contact(start, radius, local.PointToLocal(circleP)), start.z});
}

glm::vec3 ContactYZ(const glm::vec3& from, float radius, const glm::vec3& circleP, const Host::Transform& local,
                    ContactFunction contact) {
    const glm::vec3 start = local.PointToLocal(from);
    const glm::vec3 centre = local.PointToLocal(circleP);
    // Here z takes the part of x, so left and right are meant with z pointing right and y up. The
    // result has z in point.x and y in point.y.
    const glm::vec2 point = contact({start.z, start.y}, radius, {centre.z, centre.y});
    return local.PointToWorld({start.x, point.y, point.x});
}

}  // namespace

bool GetRandomBool() {
    return Host::Random::Int(0, 2) == 1;
}

int CountDigit(int num) {
    // Zero has no logarithm and is handled apart. For 250 the logarithm is about 2.4, which is cut
    // to 2 and gives 3 digits.
    return num == 0 ? 1 : static_cast<int>(std::log10(static_cast<float>(num))) + 1;
}

float GetAngle(const glm::vec3& from, const glm::vec3& to) {
    return std::atan2(to.z - from.z, to.x - from.x);
}

float NormalizeAngle(float angle, float min, float max) {
    // For 190 between -180 and 180, 370 is wrapped to 10, and the result is -170.
    return Host::Repeat(angle - min, max - min) + min;
}

float NormalizeAngleDegreeUnsigned(float angle) {
    return NormalizeAngle(angle, 0, 360);
}

float NormalizeAngleDegreeSigned(float angle) {
    return NormalizeAngle(angle, -180, 180);
}

float NormalizeAngleRadianUnsigned(float angle) {
    return NormalizeAngle(angle, 0, TWO_PI);
}

float NormalizeAngleRadianSigned(float angle) {
    return NormalizeAngle(angle, -PI, PI);
}

glm::vec2 ContactPoint(const glm::vec2& from, float radius) {
    return ContactPointLeft(from, radius, {0, 0});
}

glm::vec2 ContactPointLeft(const glm::vec2& from, float radius, const glm::vec2& circleP) {
    return Contact(from, radius, circleP, 1);
}

glm::vec2 ContactPointRight(const glm::vec2& from, float radius, const glm::vec2& circleP) {
    return Contact(from, radius, circleP, -1);
}

glm::vec3 ContactPointLeftXY(const glm::vec3& from, float radius, const glm::vec3& circleP,
                             const Host::Transform& local) {
    return ContactXY(from, radius, circleP, local, ContactPointLeft);
}

glm::vec3 ContactPointRightXY(const glm::vec3& from, float radius, const glm::vec3& circleP,
                              const Host::Transform& local) {
    return ContactXY(from, radius, circleP, local, ContactPointRight);
}

glm::vec3 ContactPointLeftYZ(const glm::vec3& from, float radius, const glm::vec3& circleP,
                             const Host::Transform& local) {
    return ContactYZ(from, radius, circleP, local, ContactPointLeft);
}

glm::vec3 ContactPointRightYZ(const glm::vec3& from, float radius, const glm::vec3& circleP,
                              const Host::Transform& local) {
    return ContactYZ(from, radius, circleP, local, ContactPointRight);
}

}  // namespace Fennic::MathHelper
