// The internal representation of an enabled collider: its Bullet shape, computed from its fields and scale, with its
// pose and bounds in the world. Only the physics' own sources use it.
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
    /// Shape and pose are not valid before the first `Refresh`.
    PlacedCollider(Collider& owner, List& changed);
    ~PlacedCollider();

    /// Updates shape, pose and bounds from the collider and its transform.
    void Refresh();

    /// Marks the shape as changed, after a change of the collider's fields or of the body that it belongs to.
    void Outdate() {
        m_isOutdated = true;
        Note();
    }

    /// False for a collider without a size, which nothing can touch.
    bool IsThere() const { return shape != nullptr; }

    /// Whether it can move. Contacts are detected only if one of the two colliders can.
    bool IsMoving() const { return body || isMover; }

    Physics::Solid Solid() const { return {shape.get(), pose}; }
    std::uint32_t LayerBit() const;

    Collider& owner;
    Body* body = nullptr;  // the body that it belongs to; null for none
    const bool isMover;    // whether it is a `CapsuleMover`
    bool isTrigger = false;

    Shape shape;
    bool isReshaped = true;  // whether the shape has changed since the last simulation step
    btTransform pose;
    btVector3 low;  // the corners of its bounds in the world
    btVector3 high;

    btDbvtNode* leaf = nullptr;         // its node in the tree of all colliders
    btDbvtNode* triggerLeaf = nullptr;  // its node in the tree of triggers
    BodyActor* carrier = nullptr;       // its body in the simulation, if it is solid and has one
    std::unique_ptr<FixedActor> fixed;  // its own object in the simulation, if it is solid without a body

private:
    glm::vec3 m_scale{0};  // the scale for which the shape was built
    bool m_isOutdated = true;
};

}  // namespace Physics
}  // namespace Host
