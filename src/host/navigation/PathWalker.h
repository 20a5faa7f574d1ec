// Moves a character over the ground to a destination:
//
//     guard->SetDestination(noise);
//     if (guard->IsOnGround() && guard->RemainingDistance() <= guard->StoppingDistance()) { LookAround(); }
//
// The ground consists of the solid colliders at and below a `WalkableGround`:
//
//     "$components": [ { "$type": "WalkableGround" }, { "$type": "Collider", "m_size": [9, 0.1, 9] } ]
//
// While the component is disabled, it is on no ground, has no path and ignores destinations.
//
// Walkers step aside for each other, so those who have the same destination come to stand beside each other.
//
// The walker moves its transform before the animation step. With a speed of 0 it only finds the path, and other code
// can move the object along it. If other code moves the transform, the walker continues from there.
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

    // ---- Settings: lengths in metres, times in seconds ----

    float Speed() const { return m_speed; }
    void SetSpeed(float speed) { m_speed = speed; }

    /// Whether it turns the object in the direction of its movement. On by default.
    void SetTurnsItself(bool turnsItself) { m_turnsItself = turnsItself; }

    /// The distance to the destination at which it stops.
    float StoppingDistance() const { return m_stoppingDistance; }
    void SetStoppingDistance(float distance) { m_stoppingDistance = distance; }

    /// The areas on which it may walk: one bit for each `GroundArea`.
    void SetAreaMask(std::uint32_t mask);

    // ---- Path ----

    /// Finds the path to the destination, or to the reachable point nearest to it, immediately.
    void SetDestination(const glm::vec3& destination);
    void ResetPath();

    bool HasPath() const;

    /// Whether the last destination has no path, because there is no ground at the walker or near the destination.
    bool IsPathInvalid() const { return m_isInvalid; }

    /// The end of the path. Without a path, its own position.
    glm::vec3 PathEnd() const;
    glm::vec3 SteeringTarget() const;  // the next corner of the path; without one, its own position

    /// The remaining length of the path, in metres. 0 without a path, infinite if the path is invalid.
    float RemainingDistance() const;

    // ---- Movement ----

    const glm::vec3& Velocity() const { return m_velocity; }

    /// Sets the current velocity. Zero halts it at once, but it accelerates again in the next frame unless `IsStopped`.
    void SetVelocity(const glm::vec3& velocity) { m_velocity = velocity; }

    /// The velocity that it tries to reach: along the path, as fast as its speed and the distance to the end allow.
    const glm::vec3& DesiredVelocity() const { return m_desiredVelocity; }

    /// Whether it is told to stop. It slows down and keeps its path.
    bool IsStopped() const { return m_isStopped; }
    void SetIsStopped(bool isStopped) { m_isStopped = isStopped; }

    bool IsOnGround() const { return m_path != nullptr; }

    /// Moves it to the ground near `position`, and removes its path. Returns false if there is no ground nearby.
    bool Warp(const glm::vec3& position);

    /// The walker's own position on the ground, from which it continues. Setting it keeps the destination; the
    /// transform follows with the next movement.
    glm::vec3 NextPosition() const;
    void SetNextPosition(const glm::vec3& position);

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class NavigationWorld;

    void Seat(const glm::vec3& position);
    void Refresh();
    bool IsPathOutdated() const;
    void Walk(float seconds);
    glm::vec3 OnSurface(const glm::vec3& point) const;

    float m_speed = 3.5f;
    float m_acceleration = 8;
    float m_turnSpeed = 120;  // in degrees per second; used only if `m_turnsItself`
    float m_stoppingDistance = 0;
    std::uint32_t m_areaMask = Navigation::AllAreas;
    bool m_turnsItself = true;

    std::unique_ptr<GroundPath> m_path;  // null while it is on no ground
    Ref<WalkableGround> m_ground;
    std::optional<glm::vec3> m_destination;
    glm::vec3 m_velocity{0};
    float m_aside = 0;  // how far it steps to the right for others now, in metres for each metre ahead
    glm::vec3 m_desiredVelocity{0};
    bool m_isInvalid = false;
    bool m_isStopped = false;
    bool m_mayBeMisplaced = true;  // until it has found ground, which may go later, or has warned that there is none
    std::uint32_t m_knownGrounds = 0;  // the version of the meshes for which the path was found
    std::uint32_t m_knownHoles = 0;
    double m_searchTime = 0;       // when it last searched, in scaled seconds
    glm::vec3 m_knownPosition{0};  // the position to which it last moved its transform
};

}  // namespace Host
