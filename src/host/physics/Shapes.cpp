/*
 * Builds Bullet shapes and does the exact geometry on them: casts, touch tests, ways out of a
 * solid, closest points and triangles for display or other use. Rays are taken into the axes of
 * the target and solved by formula for boxes, hulls, spheres and capsules, while Bullet searches
 * the meshes. All other tests between convex shapes rest on `SpaceBetween`, which measures the
 * distance of their cores and then subtracts the margins. A mesh is handled as a series of single
 * triangles, each of them a convex shape without a margin. Scale must already be part of the
 * shape, because a pose only turns and moves.
 */
#include "host/physics/Shapes.h"

#include <BulletCollision/CollisionShapes/btBoxShape.h>
#include <BulletCollision/CollisionShapes/btBvhTriangleMeshShape.h>
#include <BulletCollision/CollisionShapes/btCapsuleShape.h>
#include <BulletCollision/CollisionShapes/btConvexHullShape.h>
#include <BulletCollision/CollisionShapes/btConvexPolyhedron.h>
#include <BulletCollision/CollisionShapes/btShapeHull.h>
#include <BulletCollision/CollisionShapes/btSphereShape.h>
#include <BulletCollision/CollisionShapes/btTriangleIndexVertexArray.h>
#include <BulletCollision/CollisionShapes/btTriangleShape.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkEpa2.h>
#include <BulletCollision/NarrowPhaseCollision/btRaycastCallback.h>

namespace Host::Physics {
namespace {

constexpr float Rounding = 0.0005f;  // of edges, in metres
// Also the precision at which `CastAtConvex` stops. Without it, rounding could keep a tiny gap
// open round after round.
constexpr float Arrived = 0.0001f;   // a cast that is nearer has reached its target

// `view` holds pointers into the two vectors, so it must be declared after them, and they must not
// change once it exists. A copy would still point into the original.
struct Triangles {
    Triangles(std::span<const glm::vec3> points_, std::span<const std::uint32_t> corners_)
        : points(points_.begin(), points_.end()),
          corners(corners_.begin(), corners_.end()),
          view(static_cast<int>(corners.size() / 3), corners.data(), 3 * sizeof(int), static_cast<int>(points.size()),
               &points.data()->x, sizeof(glm::vec3)) {}

    std::vector<glm::vec3> points;
    std::vector<int> corners;
    btTriangleIndexVertexArray view;
};

/// Bullet only looks at a mesh's triangles; this shape also owns them.
class MeshShape : private Triangles, public btBvhTriangleMeshShape {
public:
    // The base class `Triangles` comes first and is therefore complete when Bullet's constructor
    // reads the view to build its tree. It also outlives the Bullet part on destruction.
    MeshShape(std::span<const glm::vec3> points_, std::span<const std::uint32_t> corners_)
        : Triangles(points_, corners_), btBvhTriangleMeshShape(&view, true) {}
};

// The cast is unchecked, so callers must have asked `isConvex` first.
const btConvexShape& AsConvex(const btCollisionShape& shape) {
    return static_cast<const btConvexShape&>(shape);
}

/// Runs `visit(triangle)` for the triangles of a mesh near the given bounds, all in the mesh's own axes.
template <class Visit>
void ForEachTriangle(const btCollisionShape& mesh, const btVector3& low, const btVector3& high, Visit visit) {
    struct Callback : btTriangleCallback {
        explicit Callback(Visit& visit_) : visit(visit_) {}
        void processTriangle(btVector3* corners, int, int) override {
            btTriangleShape triangle(corners[0], corners[1], corners[2]);
            // Bullet gives shapes a margin by default, which would make the triangle thicker than
            // it is in the mesh.
            triangle.setMargin(0);
            visit(triangle);
        }
        Visit& visit;
    } callback(visit);
    static_cast<const btBvhTriangleMeshShape&>(mesh).processAllTriangles(&callback, low, high);
}

// ---- Rays, in the axes of the shape that they meet ----

struct LocalRay {
    btVector3 from;
    btVector3 direction;
    float length;
};

struct LocalHit {
    float distance;
    btVector3 normal;
};

/// The part of a ray that lies inside a convex solid with flat sides, found by cutting it at one side after the other.
class InnerPart {
public:
    explicit InnerPart(const LocalRay& ray) : m_ray(ray), m_leave(ray.length) {}

    /// The solid lies where normal * point + offset is not positive.
    void Cut(const btVector3& normal, float offset) {
        const float height = normal.dot(m_ray.from) + offset;
        const float climb = normal.dot(m_ray.direction);
        if (climb == 0) {
            // Parallel to the side, the ray is either inside of it all along, which changes
            // nothing, or outside all along. Then -1 makes a hit impossible, since `m_enter` is at
            // least 0.
            m_leave = height > 0 ? -1 : m_leave;
        } else if (climb > 0) {
            // If the start is already outside and the ray moves away, this is negative and means a
            // miss as well.
            m_leave = std::min(m_leave, -height / climb);
        } else if (height > 0 && -height / climb >= m_enter) {
            m_enter = -height / climb;
            m_normal = normal;
        }
    }

    std::optional<LocalHit> Hit() const {
        // The normal is only set by a side that the ray crosses from outside. A ray that starts
        // inside of the solid crosses none and so hits nothing.
        const bool isFromOutside = !m_normal.isZero();
        return isFromOutside && m_enter <= m_leave ? std::optional(LocalHit{m_enter, m_normal}) : std::nullopt;
    }

private:
    const LocalRay& m_ray;
    float m_enter = 0;
    float m_leave;
    btVector3 m_normal{0, 0, 0};
};

std::optional<LocalHit> HitBox(const LocalRay& ray, const btBoxShape& box) {
    // The extents with the margin are the full size that was passed to `MakeBox`.
    const btVector3 half = box.getHalfExtentsWithMargin();
    InnerPart inside(ray);
    for (int axis = 0; axis < 3; ++axis) {
        btVector3 normal(0, 0, 0);
        normal[axis] = 1;
        inside.Cut(normal, -half[axis]);
        inside.Cut(-normal, -half[axis]);
    }
    return inside.Hit();
}

std::optional<LocalHit> HitHull(const LocalRay& ray, const btConvexHullShape& hull) {
    InnerPart inside(ray);
    // These faces exist only because `MakeHull` calls `initializePolyhedralFeatures`.
    const auto& faces = hull.getConvexPolyhedron()->m_faces;
    for (int i = 0; i < faces.size(); ++i) {
        const btScalar* plane = faces[i].m_plane;
        inside.Cut({plane[0], plane[1], plane[2]}, plane[3]);
    }
    return inside.Hit();
}

/// Where a ray comes within `radius` of the origin, from outside; `across` says which axes count.
std::optional<float> ComeNear(const btVector3& from, const btVector3& direction, float radius) {
    const float speed = direction.length2();
    if (speed == 0) {
        return {};
    }
    const float nearest = -from.dot(direction) / speed;
    const float depth = radius * radius - (from + direction * nearest).length2();
    // Both a ray that passes too far away and one that starts inside or beyond give a negative
    // distance, hence no result.
    const float distance = depth >= 0 ? nearest - std::sqrt(depth / speed) : -1;
    return distance >= 0 ? std::optional(distance) : std::nullopt;
}

/// A capsule is all that lies within `radius` of a piece of the y axis; a sphere is one whose piece is a point.
std::optional<LocalHit> HitRound(const LocalRay& ray, float radius, float halfAxis) {
    const auto fromAxis = [&](const btVector3& point) {
        return point - btVector3(0, std::clamp(point.y(), -halfAxis, halfAxis), 0);
    };
    // Must come first: from a start inside of one end, the ray could otherwise hit the round
    // surface of the other end.
    if (fromAxis(ray.from).length2() <= radius * radius) {
        return {};
    }
    float distance = std::numeric_limits<float>::max();
    // The two ends are tested as whole spheres. For a sphere both are the same one, which does no
    // harm.
    for (const float end : {-halfAxis, halfAxis}) {
        distance =
            std::min(distance, ComeNear(ray.from - btVector3(0, end, 0), ray.direction, radius).value_or(distance));
    }
    // Dropping y turns the straight part into a circle around the origin. The direction gets
    // shorter by this, but `ComeNear` still returns a distance along the full ray.
    const btVector3 level(1, 0, 1);
    const auto side = ComeNear(ray.from * level, ray.direction * level, radius);
    // The circle stands for an endless cylinder, so the hit counts only at a height between the
    // two ends.
    if (side && std::abs(ray.from.y() + ray.direction.y() * *side) <= halfAxis) {
        distance = std::min(distance, *side);
    }
    // Covers a complete miss too, for which the distance is still the largest float.
    if (distance > ray.length) {
        return {};
    }
    // A point on the surface is exactly `radius` away from the axis, so the division gives a
    // normal of length 1.
    return LocalHit{distance, fromAxis(ray.from + ray.direction * distance) / radius};
}

std::optional<LocalHit> HitMesh(const LocalRay& ray, const btBvhTriangleMeshShape& mesh) {
    struct Callback : btTriangleRaycastCallback {
        // Skipping back faces lets a ray that starts inside of a closed mesh leave it without a
        // hit.
        explicit Callback(const LocalRay& ray)
            : btTriangleRaycastCallback(ray.from, ray.from + ray.direction * ray.length, kF_FilterBackfaces) {}
        btScalar reportHit(const btVector3& hitNormal, btScalar fraction, int, int) override {
            normal = hitNormal;
            // The returned fraction becomes the new limit of the search, so only nearer triangles
            // are reported from then on.
            return fraction;
        }
        btVector3 normal{0, 0, 0};
    } callback(ray);
    // Bullet's `performRaycast` is not declared const, hence the cast.
    const_cast<btBvhTriangleMeshShape&>(mesh).performRaycast(&callback, callback.m_from, callback.m_to);
    // The fraction starts at 1, so a smaller one means that a triangle was reported.
    return callback.m_hitFraction < 1 ? std::optional(LocalHit{callback.m_hitFraction * ray.length, callback.normal})
                                      : std::nullopt;
}

std::optional<LocalHit> Hit(const LocalRay& ray, const btCollisionShape& shape) {
    switch (shape.getShapeType()) {
        case BOX_SHAPE_PROXYTYPE:
            return HitBox(ray, static_cast<const btBoxShape&>(shape));
        case SPHERE_SHAPE_PROXYTYPE:
            return HitRound(ray, static_cast<const btSphereShape&>(shape).getRadius(), 0);
        case CAPSULE_SHAPE_PROXYTYPE: {
            const auto& capsule = static_cast<const btCapsuleShape&>(shape);
            return HitRound(ray, capsule.getRadius(), capsule.getHalfHeight());
        }
        case CONVEX_HULL_SHAPE_PROXYTYPE:
            return HitHull(ray, static_cast<const btConvexHullShape&>(shape));
        default:
            return HitMesh(ray, static_cast<const btBvhTriangleMeshShape&>(shape));
    }
}

/// The point of a triangle that is nearest to another one: the foot of its height if that lies inside, else the nearest
/// one on an edge.
btVector3 NearestOnTriangle(const btVector3& point, const btVector3 (&corners)[3]) {
    const btVector3 normal = (corners[1] - corners[0]).cross(corners[2] - corners[0]);
    btVector3 nearest = corners[0];
    float distance2 = std::numeric_limits<float>::max();
    // A triangle without an area has no usable normal; its edges alone decide then.
    bool isInside = !normal.fuzzyZero();
    for (int i = 0; i < 3; ++i) {
        const btVector3& from = corners[i];
        const btVector3 edge = corners[(i + 1) % 3] - from;
        // The normal crossed with an edge points into the triangle, so the point must be on that
        // side of all three edges.
        isInside = isInside && normal.cross(edge).dot(point - from) >= 0;
        const float length2 = edge.length2();
        // Where along the edge the nearest point lies, from 0 to 1. An edge from x = 0 to x = 4
        // and a point at x = 6 give 1.5, which is cut to 1, the end of the edge.
        const float along = length2 > 0 ? std::clamp(edge.dot(point - from) / length2, 0.0f, 1.0f) : 0;
        const btVector3 onEdge = from + edge * along;
        if (const float here = onEdge.distance2(point); here < distance2) {
            distance2 = here;
            nearest = onEdge;
        }
    }
    return isInside ? point - normal * (normal.dot(point - corners[0]) / normal.length2()) : nearest;
}

// ---- Convex shapes, in the world ----

struct Gap {
    float width;       // negative when the two overlap
    btVector3 point;   // the nearest one of the second shape
    btVector3 normal;  // from there to the first
};

/// The space between two convex shapes; none when they overlap deeply. That is when something is left of them without
/// their margins, which is the centre of a sphere and the axis of a capsule.
std::optional<Gap> SpaceBetween(const btConvexShape& one, const btTransform& atOne, const btConvexShape& other,
                                const btTransform& atOther) {
    btGjkEpaSolver2::sResults cores;
    // Measures without margins and fails when the cores overlap. The division by the distance
    // below relies on this early return.
    if (!btGjkEpaSolver2::Distance(&one, atOne, &other, atOther, atOther.getOrigin() - atOne.getOrigin(), cores)) {
        return {};
    }
    const btVector3 normal = (cores.witnesses[0] - cores.witnesses[1]) / cores.distance;
    // For spheres of radius 1 and 2 whose centres are 5 apart, the cores have distance 5, so the
    // width is 2 and the point lies 2 from the second centre. With centres 2.5 apart the width is
    // -0.5, and the normal is still usable.
    return Gap{cores.distance - one.getMargin() - other.getMargin(), cores.witnesses[1] + normal * other.getMargin(),
               normal};
}

/// The same; none when they touch.
std::optional<Gap> GapBetween(const btConvexShape& one, const btTransform& atOne, const btConvexShape& other,
                              const btTransform& atOther) {
    const auto gap = SpaceBetween(one, atOne, other, atOther);
    return gap && gap->width > 0 ? gap : std::nullopt;
}

btVector3 WayOutOfConvex(const btConvexShape& shape, const btTransform& pose, const btConvexShape& solid,
                         const btTransform& atSolid, float gap) {
    if (const auto space = SpaceBetween(shape, pose, solid, atSolid)) {
        // Moves only by what is missing. With a wanted gap of 0.01, a width of -0.03 gives a move
        // of 0.04, and a width of 0.5 gives none.
        return space->normal * std::max(gap - space->width, 0.0f);
    }
    btGjkEpaSolver2::sResults overlap;
    const btVector3 guess = atSolid.getOrigin() - pose.getOrigin();
    // Reached when even the cores overlap, where there is no distance to measure. If Bullet finds
    // no way out either, the shape stays where it is.
    if (!btGjkEpaSolver2::Penetration(&shape, pose, &solid, atSolid, guess, overlap)) {
        return {0, 0, 0};
    }
    const btVector3 way = overlap.witnesses[1] - overlap.witnesses[0];
    return way + way.normalized() * gap;
}

/// Moves on by as much as the gap surely allows, until there is none left.
std::optional<SurfaceHit> CastAtConvex(const btConvexShape& moving, btTransform at, const btVector3& direction,
                                       float length, const btConvexShape& target, const btTransform& atTarget) {
    constexpr int EnoughRounds = 64;
    const btVector3 from = at.getOrigin();
    std::optional<SurfaceHit> hit;
    for (int round = 0; round < EnoughRounds; ++round) {
        const float distance = hit ? hit->distance : 0;
        at.setOrigin(from + direction * distance);
        const auto gap = GapBetween(moving, at, target, atTarget);
        // Without a gap in the first round, `hit` is still empty, so a shape that starts in
        // contact hits nothing. In later rounds, rounding may close the gap, and the last position
        // counts as the hit.
        if (!gap || (hit && gap->width < Arrived)) {
            return hit;
        }
        // How much of each metre of movement closes the gap. With a gap of 2 and a direction at 60
        // degrees to the normal this is 0.5, so the shape can advance by 4 without passing the
        // plane between the two.
        const float approach = -gap->normal.dot(direction);
        // A shape that moves away from that plane or along it can never reach the target, as both
        // are convex.
        if (approach <= 0 || distance + gap->width / approach > length) {
            return {};
        }
        hit = SurfaceHit{distance + gap->width / approach, gap->point, gap->normal};
    }
    return hit;
}

/// The bounds of a shape on its way, in the axes of a target.
std::pair<btVector3, btVector3> BoundsOnTheWay(const btConvexShape& moving, const btTransform& from,
                                               const btVector3& way, const btTransform& target) {
    btVector3 low;
    btVector3 high;
    moving.getAabb(target.inverse() * from, low, high);
    // The way is a direction, so it is only turned; the inverse of the whole pose would move it
    // too.
    const btVector3 localWay = target.getBasis().transpose() * way;
    btVector3 endLow = low + localWay;
    btVector3 endHigh = high + localWay;
    low.setMin(endLow);
    high.setMax(endHigh);
    return {low, high};
}

}  // namespace

Shape MakeBox(const glm::vec3& size) {
    const btVector3 half = ToBullet(size) * 0.5f;
    auto box = std::make_unique<btBoxShape>(half);
    // The margin is taken from the inside of the box, so its outer size stays. Half of the
    // thinnest side is the limit, to leave a core: a box 0.0002 thick has a half size of 0.0001
    // and gets a margin of 0.00005.
    box->setMargin(std::min(Rounding, half[half.minAxis()] * 0.5f));
    return box;
}

Shape MakeSphere(float radius) {
    return std::make_unique<btSphereShape>(radius);
}

Shape MakeCapsule(float radius, float height) {
    // Bullet counts only the straight part between the two round ends: height 2 and radius 0.5
    // give 1. A height below twice the radius leaves a sphere.
    return std::make_unique<btCapsuleShape>(radius, std::max(height - 2 * radius, 0.0f));
}

Shape MakeHull(std::span<const glm::vec3> points) {
    auto hull = std::make_unique<btConvexHullShape>(&points.data()->x, static_cast<int>(points.size()),
                                                    static_cast<int>(sizeof(glm::vec3)));
    hull->setMargin(Rounding);
    // Drops points that do not shape the hull. This has to come before the faces are computed from
    // the points that remain.
    hull->optimizeConvexHull();
    hull->initializePolyhedralFeatures();
    return hull;
}

Shape MakeMesh(std::span<const glm::vec3> points, std::span<const std::uint32_t> corners) {
    auto mesh = std::make_unique<MeshShape>(points, corners);
    mesh->setMargin(Rounding);
    return mesh;
}

std::optional<SurfaceHit> CastRay(const btVector3& from, const btVector3& direction, float length,
                                  const Solid& target) {
    const btMatrix3x3& basis = target.pose.getBasis();
    // A vector times a matrix multiplies by the transpose, which turns the direction into the
    // target's axes. Poses have no scale, so the distance found there is also valid in the world.
    const auto hit = Hit({target.pose.invXform(from), direction * basis, length}, *target.shape);
    return hit ? std::optional(SurfaceHit{hit->distance, from + direction * hit->distance, basis * hit->normal})
               : std::nullopt;
}

std::optional<SurfaceHit> CastShape(const btConvexShape& moving, const btTransform& from, const btVector3& direction,
                                    float length, const Solid& target) {
    if (target.shape->isConvex()) {
        return CastAtConvex(moving, from, direction, length, AsConvex(*target.shape), target.pose);
    }
    std::optional<SurfaceHit> nearest;
    const auto [low, high] = BoundsOnTheWay(moving, from, direction * length, target.pose);
    ForEachTriangle(*target.shape, low, high, [&](const btTriangleShape& triangle) {
        btVector3 normal;
        triangle.calcNormal(normal);
        // Triangles that face away from the movement, or lie along it, are skipped, so a shape
        // inside of a closed mesh can leave it. The normal is in the mesh's axes and has to be
        // turned first.
        if ((target.pose.getBasis() * normal).dot(direction) >= 0) {
            return;
        }
        // Each hit shortens the reach for the triangles that follow, so whatever is found later is
        // at least as near and may replace it.
        const float rest = nearest ? nearest->distance : length;
        if (const auto hit = CastAtConvex(moving, from, direction, rest, triangle, target.pose)) {
            nearest = hit;
        }
    });
    return nearest;
}

bool Touch(const Solid& one, const Solid& other) {
    if (!one.shape->isConvex()) {
        // The order does not matter for touching, so a mesh is moved to second place. At least one
        // of the two must be convex, as two meshes would be swapped without end.
        return Touch(other, one);
    }
    const btConvexShape& convex = AsConvex(*one.shape);
    if (other.shape->isConvex()) {
        return !GapBetween(convex, one.pose, AsConvex(*other.shape), other.pose);
    }
    bool isTouching = false;
    // With a way of zero, these are simply the bounds of the shape in the mesh's axes.
    const auto [low, high] = BoundsOnTheWay(convex, one.pose, {0, 0, 0}, other.pose);
    ForEachTriangle(*other.shape, low, high, [&](const btTriangleShape& triangle) {
        isTouching = isTouching || !GapBetween(convex, one.pose, triangle, other.pose);
    });
    return isTouching;
}

btVector3 WayOut(const btConvexShape& shape, const btTransform& pose, const Solid& solid, float gap) {
    if (solid.shape->isConvex()) {
        return WayOutOfConvex(shape, pose, AsConvex(*solid.shape), solid.pose, gap);
    }
    btTransform moved = pose;
    const auto [low, high] = BoundsOnTheWay(shape, pose, {0, 0, 0}, solid.pose);
    // Triangles that do not touch the shape yet but are nearer than `gap` must be visited as well.
    const btVector3 border(gap, gap, gap);
    ForEachTriangle(*solid.shape, low - border, high + border, [&](const btTriangleShape& triangle) {
        // Each triangle is measured from where the earlier ones have moved the shape. In a corner
        // the floor may lift it first and the wall then push it aside, and a second floor triangle
        // adds nothing if the gap is already there.
        moved.getOrigin() += WayOutOfConvex(shape, moved, triangle, solid.pose, gap);
    });
    return moved.getOrigin() - pose.getOrigin();
}

btVector3 ClosestPoint(const btVector3& point, const Solid& solid) {
    if (solid.shape->isConvex()) {
        const btTransform at(btQuaternion::getIdentity(), point);
        // A sphere of radius 0 stands for the point. If it is inside of the solid there is no gap,
        // and the point itself is returned.
        const auto gap = GapBetween(btSphereShape(0), at, AsConvex(*solid.shape), solid.pose);
        return gap ? gap->point : point;
    }
    btVector3 low;
    btVector3 high;
    // In the mesh's own axes these bounds hold the whole mesh, so every triangle is compared. A
    // mesh has no inside here: the result is on its surface wherever the point is.
    solid.shape->getAabb(btTransform::getIdentity(), low, high);
    const btVector3 local = solid.pose.invXform(point);
    btVector3 closest = local;
    float distance2 = std::numeric_limits<float>::max();
    ForEachTriangle(*solid.shape, low, high, [&](const btTriangleShape& triangle) {
        const btVector3 nearest = NearestOnTriangle(local, triangle.m_vertices1);
        if (const float here = nearest.distance2(local); here < distance2) {
            distance2 = here;
            closest = nearest;
        }
    });
    return solid.pose * closest;
}

// Returns three entries for each triangle, in the world and without shared corners.
std::vector<glm::vec3> TrianglesOf(const Solid& solid) {
    std::vector<glm::vec3> triangles;
    const auto add = [&](const btVector3& a, const btVector3& b, const btVector3& c) {
        triangles.insert(triangles.end(),
                         {FromBullet(solid.pose * a), FromBullet(solid.pose * b), FromBullet(solid.pose * c)});
    };
    if (!solid.shape->isConvex()) {
        btVector3 low;
        btVector3 high;
        solid.shape->getAabb(btTransform::getIdentity(), low, high);
        ForEachTriangle(*solid.shape, low, high, [&](const btTriangleShape& triangle) {
            add(triangle.m_vertices1[0], triangle.m_vertices1[1], triangle.m_vertices1[2]);
        });
        return triangles;
    }
    // Bullet approximates the shape by a hull with a limited number of corners, so spheres and
    // capsules come out with flat sides.
    btShapeHull hull(&AsConvex(*solid.shape));
    hull.buildHull(solid.shape->getMargin());
    for (int i = 0; i < hull.numIndices(); i += 3) {
        const unsigned int* const corners = hull.getIndexPointer() + i;
        const btVector3& a = hull.getVertexPointer()[corners[0]];
        const btVector3& b = hull.getVertexPointer()[corners[1]];
        const btVector3& c = hull.getVertexPointer()[corners[2]];
        // Checks whether the triangle's normal points away from the shape's own origin. If it does
        // not, swapping two corners turns it round.
        const bool isSeenFromOutside = (b - a).cross(c - a).dot(a) > 0;
        isSeenFromOutside ? add(a, b, c) : add(a, c, b);
    }
    return triangles;
}

}  // namespace Host::Physics
