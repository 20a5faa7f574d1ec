// The objects that Bullet simulates: a body with its solid colliders, or a fixed solid collider without a body. Only
// the physics' own sources use them.
#pragma once

#include "host/base/IndexedList.h"
#include "host/objects/ShownPose.h"
#include "host/physics/PlacedCollider.h"

#include <BulletCollision/CollisionShapes/btCompoundShape.h>
#include <BulletDynamics/Dynamics/btDiscreteDynamicsWorld.h>
#include <BulletDynamics/Dynamics/btRigidBody.h>

#include <memory>
#include <optional>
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

    /// Whether other objects can push it.
    virtual bool IsFree() const { return false; }

    /// The velocity before the last step, in metres per second.
    virtual btVector3 VelocityBefore() const { return {0, 0, 0}; }

    /// Returns its collider that is nearest to a point.
    virtual PlacedCollider& PartAt(const btVector3& point) const = 0;

protected:
    explicit Actor(btDiscreteDynamicsWorld& world) : m_world(world) {}

    /// Creates `m_rigid`, but does not add it to the world yet.
    void Make(btCollisionShape& shape, const btTransform& pose, float mass = 0, const btVector3& inertia = {0, 0, 0});
    void Leave();

    /// Wakes the bodies that touch it, as they may fall now.
    void WakeOthers() const;

    btDiscreteDynamicsWorld& m_world;
    std::unique_ptr<btRigidBody> m_rigid;  // null while it takes no part in the simulation
};

/// A solid collider without a body.
class FixedActor final : public Actor {
public:
    FixedActor(btDiscreteDynamicsWorld& world, PlacedCollider& collider);

    /// Updates its pose from the collider.
    void Move();

    PlacedCollider& PartAt(const btVector3&) const override { return m_collider; }

private:
    PlacedCollider& m_collider;
};

/// A body with its solid colliders.
class BodyActor final : public Actor {
    std::size_t m_index = 0;

public:
    using List = IndexedList<std::unique_ptr<BodyActor>, &BodyActor::m_index>;

    BodyActor(btDiscreteDynamicsWorld& world, Body& body);
    ~BodyActor() override;

    /// Adds a collider, or takes over its changed shape or pose.
    void Follow(PlacedCollider& collider);
    void Remove(const PlacedCollider& collider);

    /// Called before each step, also for a body that does not move in it.
    void RememberPose();
    void BeginStep(float seconds);
    void EndStep();

    /// Shows the body between its last two steps. One that was moved by hand or by code since is shown where it is.
    void Show(float share);
    void EndShow() { m_shown.reset(); }

    /// The centre of mass in the world.
    glm::vec3 Centre();

    bool IsFree() const override;
    btVector3 VelocityBefore() const override { return m_velocityBefore; }
    PlacedCollider& PartAt(const btVector3& point) const override;

private:
    struct Part {
        PlacedCollider* collider;
        btTransform pose;  // relative to the object's position and rotation
    };

    btTransform ObjectPose() const;
    btTransform CentrePose() const;  // in the world, of the centre of mass
    void FindCentre();
    void Rebuild();
    void BeginFree(float seconds);
    void BeginKinematic(float seconds);
    btVector3 PlaceBeforeWalls(const btTransform& from, const btVector3& to, float radius) const;

    Body& m_body;
    std::vector<Part> m_parts;
    std::unique_ptr<btCompoundShape> m_compound;
    btVector3 m_centre{0, 0, 0};  // of mass, in the object's axes
    float m_mass = -1;            // that Bullet knows; 0 for a kinematic body
    float m_radius = 0;           // of the ball at its core
    float m_spread = 1;           // about how far from the centre of mass the mass lies
    btVector3 m_velocityBefore{0, 0, 0};
    std::uint32_t m_knownPose;  // the transform's version that the last step has left
    Pose m_poseBefore;          // the object's pose before the last step
    std::optional<ShownPose> m_shown;
    bool m_isOutdated = true;  // parts have come, gone or changed
};

}  // namespace Host::Physics
