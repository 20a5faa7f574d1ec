// Walks over the ground to wherever it is sent:
//
//     guard->SetDestination(noise);
//     if (guard->IsOnGround() && guard->RemainingDistance() <= guard->StoppingDistance()) { LookAround(); }
//
// The ground is made of the solid colliders below a `WalkableGround`:
//
//     "$components": [ { "$type": "WalkableGround" }, { "$type": "Collider", "m_size": [9, 0.1, 9] } ]
//
// Switched off, it is on no ground, forgets its way and takes no new one.
//
// It writes its transform before animation. With a speed of 0 it stands still and only knows the way: others may walk
// its object then. Wherever its transform is written to, it goes on from there.
#pragma once

#include "host/navigation/Navigation.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <glm/vec3.hpp>

#include <memory>
#include <optional>

namespace Host {

class GroundPath;
class WalkableGround;

class PathWalker final : public Component {
    HOST_TYPE(PathWalker, Component, HOST_FIELD(m_speed), HOST_FIELD(m_acceleration), HOST_FIELD(m_turnSpeed),
              HOST_FIELD(m_stoppingDistance), HOST_FIELD(m_areaMask), HOST_FIELD(m_turnsItself),
              HOST_OPERATION(SetSpeed), HOST_OPERATION(SetIsStopped), HOST_OPERATION(ResetPath))

public:
    PathWalker();
    ~PathWalker() override;

    // ---- How it walks ----

    float Speed() const { return m_speed; }
    void SetSpeed(float speed) { m_speed = speed; }
    float Acceleration() const { return m_acceleration; }
    void SetAcceleration(float acceleration) { m_acceleration = acceleration; }

    /// In degrees per second; only while it turns itself.
    float TurnSpeed() const { return m_turnSpeed; }
    void SetTurnSpeed(float speed) { m_turnSpeed = speed; }
    bool TurnsItself() const { return m_turnsItself; }
    void SetTurnsItself(bool turnsItself) { m_turnsItself = turnsItself; }

    /// It has arrived when no more than this is left of its way.
    float StoppingDistance() const { return m_stoppingDistance; }
    void SetStoppingDistance(float distance) { m_stoppingDistance = distance; }

    /// Where it may walk: one bit for each `GroundArea`.
    std::uint32_t AreaMask() const { return m_areaMask; }
    void SetAreaMask(std::uint32_t mask);

    // ---- Its way ----

    /// Finds the way inside the call. It leads to the nearest point that can be reached.
    void SetDestination(const glm::vec3& destination);
    void ResetPath();

    bool HasPath() const;

    /// It is not: ways are found at once.
    bool IsPathPending() const { return false; }

    /// There was no ground to walk on.
    bool IsPathInvalid() const { return m_isInvalid; }

    /// Its own position without a path.
    glm::vec3 PathEnd() const;
    glm::vec3 SteeringTarget() const;  // the next corner

    /// Along the path: 0 without one, infinite for an invalid one.
    float RemainingDistance() const;

    // ---- Its movement ----

    const glm::vec3& Velocity() const { return m_velocity; }

    /// Zero stops it dead; it sets off again in the next frame unless it is stopped, too.
    void SetVelocity(const glm::vec3& velocity) { m_velocity = velocity; }

    /// Along the path, as fast as it may.
    const glm::vec3& DesiredVelocity() const { return m_desiredVelocity; }

    /// Stopped, it brakes and keeps its path.
    bool IsStopped() const { return m_isStopped; }
    void SetIsStopped(bool isStopped) { m_isStopped = isStopped; }

    bool IsOnGround() const { return m_path != nullptr; }

    /// Puts it somewhere else, without a path. False when there is no ground near by.
    bool Warp(const glm::vec3& position);

    /// Where it takes itself to be. Writing it seats it there, on the same way to its destination.
    glm::vec3 NextPosition() const;
    void SetNextPosition(const glm::vec3& position);

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class NavigationWorld;

    void Seat(const glm::vec3& position);
    void Refresh();
    void Walk(float seconds);
    glm::vec3 OnSurface(const glm::vec3& point) const;

    float m_speed = 3.5f;
    float m_acceleration = 8;
    float m_turnSpeed = 120;
    float m_stoppingDistance = 0;
    std::uint32_t m_areaMask = Navigation::AllAreas;
    bool m_turnsItself = true;

    std::unique_ptr<GroundPath> m_path;  // null when it is not on any ground
    Ref<WalkableGround> m_ground;
    std::optional<glm::vec3> m_destination;
    glm::vec3 m_velocity{0};
    glm::vec3 m_desiredVelocity{0};
    bool m_isInvalid = false;
    bool m_isStopped = false;
    bool m_hasWarned = false;
    std::uint32_t m_knownGround = 0;  // the version of the meshes that the path was made for
    glm::vec3 m_knownPosition{0};     // where it has left its transform
};

}  // namespace Host
