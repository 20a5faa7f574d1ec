/*
 * Answers casts and overlap tests by walking the tree of colliders that the running `PhysicsWorld`
 * brings up to date. Casts turn their ray into a `Way`, then `Nearest` or `NearestFew` visits the
 * colliders along it, drops those that the filter excludes and runs the exact test from Shapes.h
 * on the others. Overlap tests go through `ForEachTouching` instead, which looks up the bounds of
 * the shape first. Each visitor hands back how far the search still has to reach, or whether it
 * goes on, so that later colliders cost less.
 */
#include "host/physics/Queries.h"

#include "host/base/Math.h"
#include "host/physics/Collider.h"
#include "host/physics/ColliderTree.h"
#include "host/physics/PhysicsWorld.h"

#include <BulletCollision/CollisionShapes/btBoxShape.h>
#include <BulletCollision/CollisionShapes/btSphereShape.h>

#include <algorithm>

namespace Host::Physics {
namespace {

struct Way {
    btVector3 from;
    btVector3 direction;  // of length 1
    float length;         // 0 for a way that leads nowhere
};

// The length is in metres, whatever the length of the direction: direction (0, 0, 4) with length
// 10 becomes (0, 0, 1) with length 10.
Way WayAlong(const Ray& ray, float length) {
    constexpr float EndOfTheWorld = 100'000;
    const float speed = glm::length(ray.direction);
    // Written as negations so that NaN, for which every comparison is false, also ends up here.
    if (!(speed > 0) || !(length > 0)) {
        return {{0, 0, 0}, {0, 0, 0}, 0};
    }
    // The limit turns an infinite length into a finite one, as the end of the way is computed from
    // it.
    return {ToBullet(ray.origin), ToBullet(ray.direction / speed), std::min(length, EndOfTheWorld)};
}

bool Counts(const PlacedCollider& collider, const Filter& filter) {
    return collider.LayerBit() & filter.layers && (filter.triggers != Triggers::Ignore || !collider.isTrigger);
}

RayHit HitOn(const PlacedCollider& collider, const SurfaceHit& hit) {
    return {FromBullet(hit.point), FromBullet(hit.normal), hit.distance, &collider.owner};
}

/// Keeps the nearest of what `cast(collider, reach)` finds on the way.
template <class Cast>
std::optional<RayHit> Nearest(const Way& way, float margin, const Filter& filter, const Cast& cast) {
    if (way.length == 0) {
        return {};
    }
    const PlacedCollider* collider = nullptr;
    // Starts at the full length, so the first hit needs no special case. After that each cast only
    // reaches as far as the best hit so far.
    SurfaceHit nearest{way.length, {}, {}};
    const auto visit = [&](const PlacedCollider& other) {
        if (Counts(other, filter)) {
            if (const auto hit = cast(other, nearest.distance)) {
                collider = &other;
                nearest = *hit;
            }
        }
        // Tells the tree how far the search still reaches, which gets shorter with each nearer
        // hit.
        return nearest.distance;
    };
    PhysicsWorld::Running().Colliders().ForEachAlong(way.from, way.direction, way.length, margin, visit);
    return collider ? std::optional(HitOn(*collider, nearest)) : std::nullopt;
}

/// Keeps as many of the nearest as fit into `hits`, in order, and returns their count.
template <class Cast>
int NearestFew(const Way& way, float margin, std::span<RayHit> hits, const Filter& filter, const Cast& cast) {
    if (way.length == 0 || hits.empty()) {
        return 0;
    }
    std::size_t count = 0;
    const auto visit = [&](const PlacedCollider& collider) {
        // While there is room, the whole way counts. Once `hits` is full, a collider must be
        // nearer than the last entry to matter.
        const float reach = count == hits.size() ? hits.back().distance : way.length;
        const auto hit = Counts(collider, filter) ? cast(collider, reach) : std::nullopt;
        if (!hit) {
            return reach;
        }
        count = std::min(count + 1, hits.size());
        std::size_t place = count - 1;
        // Moves farther hits back by one to open a place. With room for three at 2, 5 and 9, a new
        // hit at 4 overwrites 9 with 5 and takes the second place, giving 2, 4, 5. At equal
        // distances the earlier one stays in front.
        for (; place > 0 && hits[place - 1].distance > hit->distance; --place) {
            hits[place] = std::move(hits[place - 1]);
        }
        hits[place] = HitOn(collider, *hit);
        return count == hits.size() ? hits.back().distance : way.length;
    };
    PhysicsWorld::Running().Colliders().ForEachAlong(way.from, way.direction, way.length, margin, visit);
    return static_cast<int>(count);
}

/// Calls `visit` for each collider that touches the shape, until it returns false.
template <class Visit>
void ForEachTouching(const btConvexShape& shape, const btTransform& pose, const Filter& filter, const Visit& visit) {
    btVector3 low;
    btVector3 high;
    shape.getAabb(pose, low, high);
    // The walk over the tree goes on after `visit` has had enough, so this flag skips the exact
    // test for the remaining colliders.
    bool goesOn = true;
    PhysicsWorld::Running().Colliders().ForEachIn(low, high, [&](const PlacedCollider& collider) {
        if (goesOn && Counts(collider, filter) && Touch({&shape, pose}, collider.Solid())) {
            goesOn = visit(collider);
        }
    });
}

bool TouchesAny(const btConvexShape& shape, const btTransform& pose, const Filter& filter) {
    bool isTouching = false;
    // The assignment is intended: it notes the touch and, negated, returns false to stop after the
    // first collider.
    ForEachTouching(shape, pose, filter, [&](const PlacedCollider&) { return !(isTouching = true); });
    return isTouching;
}

}  // namespace

std::optional<RayHit> Cast(const Ray& ray, float length, const Filter& filter) {
    const Way way = WayAlong(ray, length);
    // `reach` is the distance to the best hit so far, not the full length, so the exact test can
    // give up early.
    return Nearest(way, 0, filter, [&](const PlacedCollider& collider, float reach) {
        return CastRay(way.from, way.direction, reach, collider.Solid());
    });
}

std::optional<RayHit> CastSphere(const Ray& ray, float radius, float length, const Filter& filter) {
    const Way way = WayAlong(ray, length);
    // A negative radius counts as 0. The same radius is passed on as the margin, because the
    // sphere can meet colliders that its centre passes by.
    const btSphereShape sphere(std::max(radius, 0.0f));
    return Nearest(way, sphere.getRadius(), filter, [&](const PlacedCollider& collider, float reach) {
        return CastShape(sphere, ToBullet(ray.origin, NoRotation), way.direction, reach, collider.Solid());
    });
}

int CastAll(const Ray& ray, float length, std::span<RayHit> hits, const Filter& filter) {
    const Way way = WayAlong(ray, length);
    return NearestFew(way, 0, hits, filter, [&](const PlacedCollider& collider, float reach) {
        return CastRay(way.from, way.direction, reach, collider.Solid());
    });
}

int CastSphereAll(const Ray& ray, float radius, float length, std::span<RayHit> hits, const Filter& filter) {
    const Way way = WayAlong(ray, length);
    const btSphereShape sphere(std::max(radius, 0.0f));
    return NearestFew(way, sphere.getRadius(), hits, filter, [&](const PlacedCollider& collider, float reach) {
        return CastShape(sphere, ToBullet(ray.origin, NoRotation), way.direction, reach, collider.Solid());
    });
}

void CastBatch(std::span<const Ray> rays, std::span<RayHit> hits, const Filter& filter) {
    for (std::size_t i = 0; i < rays.size(); ++i) {
        // Rays without a hit overwrite their entry with an empty `RayHit`, so results of an
        // earlier batch do not remain. Entries beyond the number of rays stay untouched.
        hits[i] = Cast(rays[i], glm::length(rays[i].direction), filter).value_or(RayHit());
    }
}

bool IsBlocked(const glm::vec3& from, const glm::vec3& to, const Filter& filter) {
    // Two equal points give a direction of zero and therefore a way of length 0, which counts as
    // not blocked.
    return Cast({from, to - from}, glm::distance(from, to), filter).has_value();
}

bool TouchesSphere(const glm::vec3& centre, float radius, const Filter& filter) {
    return radius > 0 && TouchesAny(btSphereShape(radius), ToBullet(centre, NoRotation), filter);
}

bool TouchesBox(const glm::vec3& centre, const glm::vec3& halfExtents, const glm::quat& rotation,
                const Filter& filter) {
    btBoxShape box(ToBullet(halfExtents));
    // Without a margin the box is tested with its exact, sharp corners.
    box.setMargin(0);
    return TouchesAny(box, ToBullet(centre, rotation), filter);
}

int OverlapSphere(const glm::vec3& centre, float radius, std::span<Ref<Collider>> colliders, const Filter& filter) {
    std::size_t count = 0;
    // An empty span must be turned away here, since the visitor writes an entry before it compares
    // the count with the size.
    if (radius > 0 && !colliders.empty()) {
        ForEachTouching(btSphereShape(radius), ToBullet(centre, NoRotation), filter,
                        [&](const PlacedCollider& collider) {
                            colliders[count++] = &collider.owner;
                            return count < colliders.size();
                        });
    }
    return static_cast<int>(count);
}

void SetMayTouch(int layer, int otherLayer, bool mayTouch) {
    PhysicsWorld::Running().SetMayTouch(layer, otherLayer, mayTouch);
}

}  // namespace Host::Physics

namespace Host {

std::optional<RayHit> Collider::Cast(const Ray& ray, float length) const {
    const Physics::Way way = Physics::WayAlong(ray, length);
    // A collider that is not placed is handled like a miss. Neither layers nor triggers are
    // filtered here, as the caller has chosen the collider.
    const Physics::PlacedCollider* const placed = way.length > 0 ? Placed() : nullptr;
    const auto hit = placed ? Physics::CastRay(way.from, way.direction, way.length, placed->Solid()) : std::nullopt;
    return hit ? std::optional(Physics::HitOn(*placed, *hit)) : std::nullopt;
}

}  // namespace Host
