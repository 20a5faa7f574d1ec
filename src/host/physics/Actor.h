// What Bullet moves or stops at: a body with its solid colliders, or a solid collider without a body, which stands
// still. For inner use.
#pragma once

#include "host/physics/PlacedCollider.h"

#include <BulletCollision/CollisionShapes/btCompoundShape.h>
#include <BulletDynamics/Dynamics/btDiscreteDynamicsWorld.h>
#include <BulletDynamics/Dynamics/btRigidBody.h>

#include <memory>
#include <vector>

namespace Host::Physics {

class Actor {
public:
    Actor(const Actor&) = delete;
    Actor& operator=(const Actor&) = delete;
    virtual ~Actor();

    static const Actor& Of(const btCollisionObject& object) {
        return *static_cast<const Actor*>(object.getUserPointer());
    }

    /// Can others push it?
    virtual bool IsFree() const { return false; }

    /// What it had before the last step changed it.
    virtual btVector3 VelocityBefore() const { return {0, 0, 0}; }

    /// The one of its colliders that lies nearest to a point.
    virtual PlacedCollider& PartAt(const btVector3& point) const = 0;

protected:
    explicit Actor(btDiscreteDynamicsWorld& world) : m_world(world) {}

    /// Makes `m_rigid`, which the world does not know yet.
    void Make(btCollisionShape& shape, const btTransform& pose, float mass = 0, const btVector3& inertia = {0, 0, 0});
    void Leave();

    btDiscreteDynamicsWorld& m_world;
    std::unique_ptr<btRigidBody> m_rigid;  // null while Bullet need not know of it
};

/// A solid collider without a body.
class FixedActor final : public Actor {
public:
    FixedActor(btDiscreteDynamicsWorld& world, PlacedCollider& collider);
    ~FixedActor() override { WakeOthers(); }

    /// Follows its collider.
    void Move();

    PlacedCollider& PartAt(const btVector3&) const override { return m_collider; }

private:
    /// What rests on it may fall now.
    void WakeOthers() const;

    PlacedCollider& m_collider;
};

/// A body with its solid colliders.
class BodyActor final : public Actor {
public:
    BodyActor(btDiscreteDynamicsWorld& world, Body& body);
    ~BodyActor() override;

    /// The collider is new or has changed, or it has moved, maybe only along with the body.
    void Follow(PlacedCollider& collider);
    void Remove(const PlacedCollider& collider);

    void BeginStep(float seconds);
    void EndStep();

    /// Of mass, in the world.
    glm::vec3 Centre();

    bool IsFree() const override;
    btVector3 VelocityBefore() const override { return m_velocityBefore; }
    PlacedCollider& PartAt(const btVector3& point) const override;

private:
    struct Part {
        PlacedCollider* collider;
        btTransform pose;  // in the object's axes
    };

    btTransform ObjectPose() const;
    btTransform CentrePose() const;  // in the world, of the centre of mass
    void FindCentre();
    void Rebuild();
    void BeginFree(float seconds);
    void BeginKinematic(float seconds);
    float FreeShare(const btVector3& way) const;

    Body& m_body;
    std::vector<Part> m_parts;
    std::unique_ptr<btCompoundShape> m_compound;
    btVector3 m_centre{0, 0, 0};  // of mass, in the object's axes
    float m_mass = -1;            // that Bullet knows; 0 for a kinematic body
    float m_radius = 0;           // of the ball that fits into it
    float m_spread = 1;           // about how far from the centre of mass the mass lies
    btVector3 m_velocityBefore{0, 0, 0};
    btVector3 m_heldBack{0, 0, 0};  // the part of its velocity that it has to do without in this step
    std::uint32_t m_knownPose;      // the transform's version that the last step has left
    bool m_isOutdated = true;       // parts have come, gone or changed
};

}  // namespace Host::Physics
