// Moves the bodies, with Bullet. For inner use.
#pragma once

#include "host/objects/Ref.h"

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

class BodyActor;
struct PlacedCollider;

/// Two solid colliders that met in a step.
struct Meeting {
    Ref<Collider> one;
    Ref<Collider> other;
    glm::vec3 relativeVelocity;  // of the other, as the one sees it
};

class Simulation {
public:
    Simulation();
    ~Simulation();

    void Add(Body& body);
    void Remove(Body& body);

    /// The collider is new, has moved or has become something else.
    void Follow(PlacedCollider& collider);

    void Step(float seconds);

    /// What the last step brought together, in the order of creation.
    const std::vector<Meeting>& Meetings() const { return m_meetings; }

private:
    /// Two colliders by their numbers, the older one first.
    using Pair = std::pair<std::uint32_t, std::uint32_t>;

    void FindMeetings(float seconds);
    void LookAt(const btManifoldPoint& contact, const btCollisionObject& one, const btCollisionObject& other,
                float seconds);

    struct Engine;
    std::unique_ptr<Engine> m_engine;
    std::vector<std::unique_ptr<BodyActor>> m_bodies;
    std::vector<Meeting> m_meetings;
    std::vector<Pair> m_touching;  // after the last step, sorted
    std::vector<Pair> m_found;
};

}  // namespace Physics
}  // namespace Host
