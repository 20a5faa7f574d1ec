// Creates the Bullet shapes of colliders, and has exact tests on single shapes. Only the physics' own sources use it;
// game code uses Queries.h.
//
// Bullet rounds edges by a margin, by default of several centimetres. Here the margin is half a millimetre, because
// fingertips press zones that are no deeper than a thumbnail.
#pragma once

#include <LinearMath/btTransform.h>

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <vector>

class btCollisionShape;
class btConvexShape;

namespace Host::Physics {

inline btVector3 ToBullet(const glm::vec3& vector) {
    return {vector.x, vector.y, vector.z};
}
inline btQuaternion ToBullet(const glm::quat& rotation) {
    return {rotation.x, rotation.y, rotation.z, rotation.w};
}
inline btTransform ToBullet(const glm::vec3& position, const glm::quat& rotation) {
    return btTransform(ToBullet(rotation), ToBullet(position));
}
inline glm::vec3 FromBullet(const btVector3& vector) {
    return {vector.x(), vector.y(), vector.z()};
}
inline glm::quat FromBullet(const btQuaternion& rotation) {
    return {rotation.w(), rotation.x(), rotation.y(), rotation.z()};
}

using Shape = std::unique_ptr<btCollisionShape>;

Shape MakeBox(const glm::vec3& size);
Shape MakeSphere(float radius);
Shape MakeCapsule(float radius, float height);  // along y, including its round ends
Shape MakeHull(std::span<const glm::vec3> points);
Shape MakeMesh(std::span<const glm::vec3> points,
               std::span<const std::uint32_t> corners);  // three indices per triangle

/// A shape with its pose in the world.
struct Solid {
    const btCollisionShape* shape;
    btTransform pose;
};

struct SurfaceHit {
    float distance;    // along the ray or movement
    btVector3 point;   // on the surface that was hit
    btVector3 normal;  // pointing out of that surface
};

/// Returns the point at which a ray enters a solid from outside. All directions in this header must have length 1. Only
/// the front of mesh triangles is hit.
std::optional<SurfaceHit> CastRay(const btVector3& from, const btVector3& direction, float length, const Solid& target);

/// The same for a moving convex shape. It ignores a target that it touches at the start.
std::optional<SurfaceHit> CastShape(const btConvexShape& moving, const btTransform& from, const btVector3& direction,
                                    float length, const Solid& target);

/// Whether two solids touch or overlap. At least one of them must be convex.
bool Touch(const Solid& one, const Solid& other);

/// Returns the shortest movement that takes a convex shape to a distance of `gap` from a solid. Zero if it is already
/// that far away.
btVector3 WayOut(const btConvexShape& shape, const btTransform& pose, const Solid& solid, float gap);

/// Returns the point of the solid that is nearest to `point`, or `point` itself if it lies inside.
btVector3 ClosestPoint(const btVector3& point, const Solid& solid);

/// Returns the surface in the world: three corners per triangle, clockwise as seen from outside. Round shapes are
/// approximated.
std::vector<glm::vec3> TrianglesOf(const Solid& solid);

}  // namespace Host::Physics
