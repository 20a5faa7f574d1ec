/*
 * Stores what code asks of a body until the next physics step takes it over. The setters for free
 * bodies mark it as pushed, which wakes it in that step, while kinematic ones only keep a goal to
 * reach. Enabling, disabling and switching the kind of movement also outdate the colliders below.
 */
#include "host/physics/Body.h"

#include "host/base/Errors.h"
#include "host/base/Finite.h"
#include "host/objects/SceneObject.h"
#include "host/physics/Actor.h"
#include "host/physics/Collider.h"
#include "host/physics/PhysicsWorld.h"

namespace Host {

void Body::OnEnabled() {
    PhysicsWorld::Running().Add(*this);
    OutdateColliders();
}

void Body::OnDisabled() {
    PhysicsWorld::Running().Remove(*this);
    OutdateColliders();
    Rest();
}

void Body::OutdateColliders() const {
    for (const auto& collider : Self()->GetAllBelow<Collider>()) {
        collider->Outdate();
    }
}

void Body::Rest() {
    m_velocity = m_angularVelocity = m_acceleration = glm::vec3(0);
    m_nextPosition.reset();
    m_nextRotation.reset();
}

void Body::SetIsKinematic(bool isKinematic) {
    if (isKinematic != m_isKinematic) {
        m_isKinematic = isKinematic;
        // A body that becomes free counts as awake.
        m_isAsleep = m_isAsleep && isKinematic;
        Rest();
        OutdateColliders();
    }
}

void Body::SetMass(float mass) {
    // Written this way round, the test also rejects NaN.
    if (!(mass > 0)) {
        throw ArgumentException("A body needs a mass above 0.", "mass");
    }
    m_mass = mass;
}

void Body::SetVelocity(const glm::vec3& velocity) {
    // Setting the same velocity again is no push, so it does not keep the body from falling
    // asleep.
    if (!m_isKinematic && velocity != m_velocity && CanTake(velocity, *this)) {
        m_velocity = velocity;
        m_isPushed = true;
    }
}

void Body::SetAngularVelocity(const glm::vec3& velocity) {
    if (!m_isKinematic && velocity != m_angularVelocity && CanTake(velocity, *this)) {
        m_angularVelocity = velocity;
        m_isPushed = true;
    }
}

void Body::AddAcceleration(const glm::vec3& acceleration) {
    if (!m_isKinematic && acceleration != glm::vec3(0) && CanTake(acceleration, *this)) {
        // Calls add up until the next step uses the sum and clears it.
        m_acceleration += acceleration;
        m_isPushed = true;
    }
}

glm::vec3 Body::Position() const {
    return Place()->Position();
}

glm::quat Body::Rotation() const {
    return Place()->Rotation();
}

glm::vec3 Body::CentreOfMass() const {
    return m_actor ? m_actor->Centre() : Position();
}

void Body::MoveTo(const glm::vec3& position) {
    if (m_isKinematic) {
        // Of several calls before a step, the last one counts.
        m_nextPosition = position;
    }
}

void Body::TurnTo(const glm::quat& rotation) {
    if (m_isKinematic) {
        m_nextRotation = rotation;
    }
}

}  // namespace Host
