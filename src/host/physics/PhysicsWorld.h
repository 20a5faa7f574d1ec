// Holds all colliders and bodies, and runs the simulation. Part of the running host; only the physics' own sources use
// it. Game code uses colliders, bodies and Queries.h.
#pragma once

#include "host/base/HostPart.h"
#include "host/frame/Subscription.h"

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

    /// Adds a collider when it is switched on. Pass the result to `Remove` when it is switched off.
    std::unique_ptr<Physics::PlacedCollider> Add(Collider& collider);
    void Remove(std::unique_ptr<Physics::PlacedCollider> collider);

    void Add(Body& body);
    void Remove(Body& body);

    /// Returns the tree of all colliders, after updating it from their transforms.
    const Physics::ColliderTree& Colliders();

    /// Whether the layers of the two colliders may touch.
    bool MayTouch(const Physics::PlacedCollider& one, const Physics::PlacedCollider& other) const;
    void SetMayTouch(int layer, int otherLayer, bool mayTouch);

private:
    friend Subscription HoldBodies();

    void Simulate();
    void TellContacts();
    void ShowBodies();

    struct Parts;
    std::unique_ptr<Parts> m_parts;
    std::shared_ptr<int> m_holds = std::make_shared<int>(0);  // how many keep the bodies in place
    SubscriptionGroup m_hooks;
};

}  // namespace Host
