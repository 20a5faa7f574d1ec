// Walks the companion after a target at the player's own pace, and puts her beside him when she has lost him:
//
//     m_mover.SetTarget(player.Standpoint());
//     m_mover.Update();                               // in every frame in which she may walk
//
// Her `PathWalker` only finds the path. The mover turns her towards the next corner of that path, and moves her forward
// once she roughly faces it. She starts to walk when the target is beyond the start distance, and stops when it is
// within the stop distance. With `SetIsAdjustTarget` she walks to the exact spot, and takes the target's heading there.
#pragma once

#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>

#include <cstdint>

namespace Host {
class PathWalker;
class Transform;
}  // namespace Host

namespace Fennic::Solvane::Lily {

class FollowUpMover {
    using TransformRef = Host::Ref<Host::Transform>;

public:
    /// Distances are in metres, speeds in metres per second, and angles in degrees.
    class Parameter {
        HOST_TYPE(Parameter, void, HOST_FIELD(m_moveLimitDistance), HOST_FIELD(m_limitMoveRotation),
                  HOST_FIELD(m_stateChangeLimitDistance), HOST_FIELD(m_variableSpeedDistance),
                  HOST_FIELD(m_nearestLimitDistance), HOST_FIELD(m_angularSpeed), HOST_FIELD(m_moveSpeed),
                  HOST_FIELD(m_moveMinSpeed), HOST_FIELD(m_respawnMaxDistance), HOST_FIELD(k_spawnOffset),
                  HOST_FIELD(k_recoveryOffset))

    public:
        float MoveLimitDistance() const { return m_moveLimitDistance; }
        float LimitMoveRotation() const { return m_limitMoveRotation; }
        float StateChangeLimitDistance() const { return m_stateChangeLimitDistance; }
        float VariableSpeedDistance() const { return m_variableSpeedDistance; }
        float NearestLimitDistance() const { return m_nearestLimitDistance; }
        float AngularSpeed() const { return m_angularSpeed; }
        float MoveSpeed() const { return m_moveSpeed; }
        float MoveMinSpeed() const { return m_moveMinSpeed; }
        float RespawnMaxDistance() const { return m_respawnMaxDistance; }
        const glm::vec3& SpawnOffset() const { return k_spawnOffset; }
        const glm::vec3& RecoveryOffset() const { return k_recoveryOffset; }

        /// Returns her speed within the stop distance of an adjusted target. It falls with the distance to the next
        /// corner.
        float GetSmoothSpeed(float nextPointDistance, float sceneTopSpeed) const;

    private:
        float m_moveLimitDistance = 1.1f;  // the stop distance
        float m_limitMoveRotation = 30;    // if the next corner lies at this angle or more, she turns before she walks
        float m_stateChangeLimitDistance = 1.3f;  // the start distance
        float m_variableSpeedDistance = 3;        // beyond this she moves at the player's run speed
        float m_nearestLimitDistance = 0.01f;     // a corner nearer than this counts as reached
        float m_angularSpeed = 90;                // degrees per second
        float m_moveSpeed = 0.1f;                 // the lowest top speed that `GetSmoothSpeed` assumes
        float m_moveMinSpeed = 0.1f;              // the lowest speed that `GetSmoothSpeed` returns
        float m_respawnMaxDistance = 0.6f;        // how far the ground may be from the spots below
        glm::vec3 k_spawnOffset{0.9f, 0, -0.3f};  // her spot beside the player; the mirrored one is tried next
        glm::vec3 k_recoveryOffset{0, 0, -0.5f};  // the spot that is tried last
    };

    /// Stops the walker from moving and turning by itself. The mover moves the walker's own object.
    FollowUpMover(const Parameter& parameter, const Host::Ref<Host::PathWalker>& agent);

    /// The target that she follows. Empty when she follows nothing.
    const TransformRef& Target() const { return m_target; }
    void SetTarget(const TransformRef& target) { m_target = target; }
    void SetIsAdjustTarget(bool isAdjustTarget) { m_isAdjustTarget = isAdjustTarget; }

    /// Whether she walks after the target. On the last stretch to an adjusted target this is already false.
    bool IsMoving() const { return m_isMoving; }

    /// Whether she walks, on that last stretch too.
    bool IsWalking() const { return m_isMoving || m_isClosingIn; }

    /// Moves her for one frame. Without a target or a path to it she stands still. While navigation is paused, nothing
    /// changes.
    void Update();

    // ---- Distances, in straight lines ----

    float ToTargetDistance() const { return ToDistance(*m_target); }
    float ToDistance(const Host::Transform& transform) const;

    /// Returns the distance to the end of her path, or the greatest float while there is no ground for one.
    float ToPathEndDistance() const;

    // ---- Placing ----

    /// Places her on the ground beside `targetPivot`, which stands there itself. If there is no ground, places her at
    /// her target.
    void CheckValidPosition(const TransformRef& targetPivot);

    /// Places her to the right of the pivot, to its left, or behind it. Returns false when none of these spots has
    /// ground.
    bool TryTeleportSpawnPoint(const Host::Transform& spawnPoint);

    void Teleport(const glm::vec3& position, const glm::quat& rotation);

    /// Sets the ground areas on which she may walk, one bit for each. Her way is then found anew.
    void ChangeNavMeshLayer(std::uint32_t areaMask);

private:
    void FollowUpTarget(float distance);
    void UpdateIsMoving(float distance);
    float FollowingSpeed(float distance) const;
    float AdjustingSpeed(float distance, float cornerDistance) const;
    void TurnTowards(const glm::quat& rotation) const;
    void StepTo(const glm::vec3& position) const;

    Parameter m_parameter;
    Host::Ref<Host::PathWalker> m_navAgent;
    TransformRef m_transform;
    TransformRef m_target;
    bool m_isAdjustTarget = false;
    bool m_isMoving = false;
    bool m_isClosingIn = false;  // the last update has moved her towards an adjusted target
};

}  // namespace Fennic::Solvane::Lily
