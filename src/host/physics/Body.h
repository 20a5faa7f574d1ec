// What makes the colliders of an object and of all below it move as one: freely, pushed about by gravity and by others,
// or kinematic, so that it goes only where it is put.
//
//     ball->AddVelocity(muzzle->Forward() * 10.0f);
//
// It moves in fixed steps and writes its transform. Writing that transform puts it somewhere else at once, without a
// speed. What is carried about and shall be noticed by triggers needs one, too: a kinematic one.
#pragma once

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

    /// Either way it begins at rest.
    void SetIsKinematic(bool isKinematic);

    bool UsesGravity() const { return m_usesGravity; }
    void SetUsesGravity(bool usesGravity) { m_usesGravity = usesGravity; }

    float Mass() const { return m_mass; }
    void SetMass(float mass);

    /// The share of its speed that it loses in a second.
    float Drag() const { return m_drag; }
    void SetDrag(float drag) { m_drag = drag; }
    float AngularDrag() const { return m_angularDrag; }
    void SetAngularDrag(float drag) { m_angularDrag = drag; }

    // ---- Speed: writing does nothing while it is kinematic ----

    /// Metres per second, of its centre of mass.
    const glm::vec3& Velocity() const { return m_velocity; }
    void SetVelocity(const glm::vec3& velocity);

    /// Radians per second.
    const glm::vec3& AngularVelocity() const { return m_angularVelocity; }
    void SetAngularVelocity(const glm::vec3& velocity);

    /// Whatever its mass.
    void AddVelocity(const glm::vec3& velocity) { SetVelocity(m_velocity + velocity); }

    /// For the length of the next step, whatever its mass.
    void AddAcceleration(const glm::vec3& acceleration);

    // ---- Place, in the world ----

    glm::vec3 Position() const;
    glm::quat Rotation() const;
    glm::vec3 CentreOfMass() const;

    /// For kinematic bodies: the next step takes it there, and whatever it meets on arrival feels its speed.
    void MoveTo(const glm::vec3& position);
    void TurnTo(const glm::quat& rotation);

    // ---- Rest ----

    /// A kinematic body sleeps whenever nothing moves it.
    bool IsAsleep() const { return m_isAsleep; }

    /// Half the square of its speed, roughly: what stays below for half a second falls asleep.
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
    bool m_isPushed = false;  // since the last step
    bool m_isAsleep = false;
    Physics::BodyActor* m_actor = nullptr;  // while it is active and enabled
};

}  // namespace Host
