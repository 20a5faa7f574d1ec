// Moves bodies with Bullet, and finds their collisions. Only the physics' own sources use it.
#pragma once

#include "host/objects/Ref.h"
#include "host/physics/Actor.h"

#include <glm/vec3.hpp>

#include <memory>
#include <utility>
#include <vector>

class btCollisionObject;
class btManifoldPoint;

namespace Host {

class Body;
class Collider;

namespace Physics {

/// A collision of two solid colliders in a step.
struct Meeting {
    Ref<Collider> one;
    Ref<Collider> other;
    glm::vec3 relativeVelocity;  // velocity of `other` relative to `one`, in metres per second
};

class Simulation {
public:
    Simulation();
    ~Simulation();

    void Add(Body& body);
    void Remove(Body& body);

    /// Adds a collider, or takes over its new pose, shape or kind.
    void Follow(PlacedCollider& collider);

    /// With `isHeld`, only kinematic bodies move.
    void Step(float seconds, bool isHeld);

    /// Shows the bodies between their last two steps, until `EndShow`: 0 is the older step, 1 the newer.
    void Show(float share);
    void EndShow();

    /// The collisions that began in the last step, sorted by the creation of their colliders.
    const std::vector<Meeting>& Meetings() const { return m_meetings; }

private:
    /// Two colliders by their instance ids, the older one first.
    using Pair = std::pair<std::uint32_t, std::uint32_t>;

    void FindMeetings(float seconds);
    void LookAt(const btManifoldPoint& contact, const btCollisionObject& one, const btCollisionObject& other,
                float seconds);

    struct Engine;
    std::unique_ptr<Engine> m_engine;
    BodyActor::List m_bodies;
    std::vector<Meeting> m_meetings;
    std::vector<Pair> m_touching;  // the pairs that touched after the last step, sorted
    std::vector<Pair> m_found;
};

}  // namespace Physics
}  // namespace Host
