// All that the physics know: one for the running host. Only the physics' own sources use it; everybody else has
// colliders, bodies and `Queries.h`.
#pragma once

#include "host/base/HostPart.h"
#include "host/frame/Subscription.h"

#include <cstdint>
#include <memory>

namespace Host {

class Body;
class Collider;

namespace Physics {
class ColliderTree;
struct PlacedCollider;
}  // namespace Physics

class PhysicsWorld : public HostPart<PhysicsWorld> {
public:
    /// Hooks into the running frame loop.
    PhysicsWorld();
    ~PhysicsWorld();

    /// From here on the collider is on, until `Remove`.
    std::unique_ptr<Physics::PlacedCollider> Add(Collider& collider);
    void Remove(std::unique_ptr<Physics::PlacedCollider> collider);

    void Add(Body& body);
    void Remove(Body& body);

    /// As the transforms stand now.
    const Physics::ColliderTree& Colliders();

    /// Do the layers of the two allow it?
    bool MayTouch(const Physics::PlacedCollider& one, const Physics::PlacedCollider& other) const;
    void SetMayTouch(int layer, int otherLayer, bool mayTouch);

private:
    void Simulate();
    void TellContacts();

    struct Parts;
    std::unique_ptr<Parts> m_parts;
    SubscriptionGroup m_hooks;
};

}  // namespace Host
