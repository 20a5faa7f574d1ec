// A collider as the rest of the physics see it: its shape, worked out from its fields and scale, at its place in the
// world. For inner use.
#pragma once

#include "host/objects/PoseWatch.h"
#include "host/physics/Shapes.h"

#include <glm/vec3.hpp>

#include <memory>

struct btDbvtNode;

namespace Host {

class Body;
class Collider;

namespace Physics {

class BodyActor;
class FixedActor;

struct PlacedCollider : PoseWatch {
    /// Nothing is worked out before the first `Refresh`.
    PlacedCollider(Collider& owner, std::vector<PoseWatch*>& changed);
    ~PlacedCollider();

    /// Takes in what the collider and its transform have become.
    void Refresh();

    /// The fields that decide its shape have changed, or the body that it belongs to.
    void Outdate() {
        m_isOutdated = true;
        Note();
    }

    /// Does anything touch it? Not when it has no size.
    bool IsThere() const { return shape != nullptr; }

    /// Is it carried about, so that its contacts are noticed?
    bool IsMoving() const { return body || isMover; }

    Physics::Solid Solid() const { return {shape.get(), pose}; }
    std::uint32_t LayerBit() const;

    Collider& owner;
    Body* body = nullptr;  // the one that it belongs to
    const bool isMover;    // a `CapsuleMover`
    bool isTrigger = false;

    Shape shape;
    bool isReshaped = true;  // since the simulation last looked
    btTransform pose;
    btVector3 low;  // its bounds
    btVector3 high;

    btDbvtNode* leaf = nullptr;         // in the tree of the world's colliders
    btDbvtNode* triggerLeaf = nullptr;  // in that of its triggers
    BodyActor* carrier = nullptr;       // what it is part of in the simulation when it is solid and has a body
    std::unique_ptr<FixedActor> fixed;  // what stands for it there when it is solid and has none

private:
    glm::vec3 m_scale{0};  // that the shape was made for
    bool m_isOutdated = true;
};

}  // namespace Physics
}  // namespace Host
