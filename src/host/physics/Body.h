// A rigid body. All colliders at and below its object move as one: either freely, driven by gravity and collisions, or
// kinematic, moved only by code.
//
//     ball->AddVelocity(muzzle->Forward() * 10.0f);
//
// The simulation moves the transform in fixed steps. Writing the transform teleports the body, without giving it a
// speed. Objects that are carried around also need a body, a kinematic one, or triggers do not notice them.
#pragma once

#include "host/frame/Subscription.h"
#include "host/objects/Component.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

#include <optional>

namespace Host {

namespace Physics {
class BodyActor;
class Simulation;
}  // namespace Physics

class Body final : public Component {
    HOST_TYPE(Body, Component, HOST_FIELD(m_isKinematic), HOST_FIELD(m_usesGravity), HOST_FIELD(m_mass),
              HOST_FIELD(m_drag), HOST_FIELD(m_angularDrag), HOST_FIELD(m_sleepThreshold),
              HOST_OPERATION(SetIsKinematic), HOST_OPERATION(SetUsesGravity))

public:
    bool IsKinematic() const { return m_isKinematic; }

    /// Switches between kinematic and free movement. The body starts at rest.
    void SetIsKinematic(bool isKinematic);

    bool UsesGravity() const { return m_usesGravity; }
    void SetUsesGravity(bool usesGravity) {
        m_isPushed = m_isPushed || usesGravity != m_usesGravity;
        m_usesGravity = usesGravity;
    }

    /// The mass in kilograms. 1 by default.
    float Mass() const { return m_mass; }
    void SetMass(float mass);

    /// The share of its speed that the body loses per second. 0 by default.
    float Drag() const { return m_drag; }
    void SetDrag(float drag) { m_drag = drag; }
    float AngularDrag() const { return m_angularDrag; }
    void SetAngularDrag(float drag) { m_angularDrag = drag; }

    // ---- Velocity: kinematic bodies ignore the setters ----

    /// The velocity of the centre of mass, in metres per second.
    const glm::vec3& Velocity() const { return m_velocity; }
    void SetVelocity(const glm::vec3& velocity);

    /// The angular velocity in radians per second.
    const glm::vec3& AngularVelocity() const { return m_angularVelocity; }
    void SetAngularVelocity(const glm::vec3& velocity);

    /// Takes away all speed, as for a thing that is put back in its place.
    void Stop() {
        SetVelocity({});
        SetAngularVelocity({});
        m_acceleration = glm::vec3(0);
    }

    /// Changes the velocity by this amount, whatever the mass.
    void AddVelocity(const glm::vec3& velocity) { SetVelocity(m_velocity + velocity); }

    /// Accelerates the body during the next step, in metres per second squared, whatever the mass.
    void AddAcceleration(const glm::vec3& acceleration);

    // ---- Position and rotation in the world ----

    glm::vec3 Position() const;
    glm::quat Rotation() const;
    glm::vec3 CentreOfMass() const;

    /// Moves a kinematic body in the next step. Unlike writing the transform, this gives it a speed, which pushes the
    /// bodies that it hits.
    void MoveTo(const glm::vec3& position);
    void TurnTo(const glm::quat& rotation);

    /// Whether pictures show the body between its last two steps, so that it moves evenly at any frame rate. On by
    /// default. Off, it is shown where it is, which suits what follows the player's hand.
    bool IsShownBetweenSteps() const { return m_isShownBetweenSteps; }
    void SetIsShownBetweenSteps(bool isShownBetweenSteps) { m_isShownBetweenSteps = isShownBetweenSteps; }

    // ---- Sleep ----

    /// Whether the body is asleep. A kinematic body sleeps while nothing moves it.
    bool IsAsleep() const { return m_isAsleep; }

    /// The body falls asleep when about half of its squared speed stays below this value for half a second.
    float SleepThreshold() const { return m_sleepThreshold; }
    void SetSleepThreshold(float threshold) { m_sleepThreshold = threshold; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Physics::BodyActor;
    friend class Physics::Simulation;

    void OutdateColliders() const;
    void Rest();

    bool m_isKinematic = false;
    bool m_usesGravity = true;
    float m_mass = 1;
    float m_drag = 0;
    float m_angularDrag = 0.05f;
    float m_sleepThreshold = 0.005f;

    glm::vec3 m_velocity{0};
    glm::vec3 m_angularVelocity{0};
    glm::vec3 m_acceleration{0};
    std::optional<glm::vec3> m_nextPosition;
    std::optional<glm::quat> m_nextRotation;
    bool m_isPushed = false;  // whether it was accelerated since the last step
    bool m_isAsleep = false;
    bool m_isShownBetweenSteps = true;
    Physics::BodyActor* m_actor = nullptr;  // null unless it is active and enabled
};

/// Keeps all free bodies where they are, until the subscription ends. Then they go on at the speed that they had.
Subscription HoldBodies();

}  // namespace Host
