// The forms that colliders are made of, as Bullet knows them, and exact answers about single ones.
//
// Bullet rounds edges by a margin, of centimetres by default. Here it is half a millimetre: fingertips press zones that
// are no deeper than a thumbnail. For inner use; everybody else asks `Queries.h`.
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
Shape MakeCapsule(float radius, float height);  // along y, its round ends included
Shape MakeHull(std::span<const glm::vec3> points);
Shape MakeMesh(std::span<const glm::vec3> points, std::span<const std::uint32_t> corners);  // three corners a triangle

/// A shape at its place in the world.
struct Solid {
    const btCollisionShape* shape;
    btTransform pose;
};

struct SurfaceHit {
    float distance;    // along the way
    btVector3 point;   // on the surface that was hit
    btVector3 normal;  // out of it
};

/// Where a ray comes upon a solid from outside. Directions have length 1 everywhere here. Triangles of a mesh are hit
/// from their front only.
std::optional<SurfaceHit> CastRay(const btVector3& from, const btVector3& direction, float length, const Solid& target);

/// The same for a moving convex shape; what it touches from the start does not count.
std::optional<SurfaceHit> CastShape(const btConvexShape& moving, const btTransform& from, const btVector3& direction,
                                    float length, const Solid& target);

/// Do they share any point? One of them at least is convex.
bool Touch(const Solid& one, const Solid& other);

/// The shortest way for a convex shape to come `gap` away from a solid; zero when it is.
btVector3 WayOut(const btConvexShape& shape, const btTransform& pose, const Solid& solid, float gap);

/// The point of the solid that is nearest to `point`: `point` itself when it lies inside.
btVector3 ClosestPoint(const btVector3& point, const Solid& solid);

/// The surface in the world, three corners to a triangle, clockwise as seen from outside. Round shapes come roughly.
std::vector<glm::vec3> TrianglesOf(const Solid& solid);

}  // namespace Host::Physics
