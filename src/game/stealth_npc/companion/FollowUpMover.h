// Walks the companion after a target at the player's own pace, and puts her beside him when she has lost him:
//
//     m_mover.SetTarget(player.Place());
//     m_mover.Update();                               // in every frame in which she may walk
//
// Her `PathWalker` only knows the way. The mover turns her towards its next corner, and steps ahead once she faces that
// well enough. She stands until the target is beyond the start distance, and walks until it is within the stop
// distance. With `SetIsAdjustTarget` she goes on to the very spot, and takes the target's heading there.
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

        /// The speed within the stop distance of an adjusted target. It falls with the distance to the next corner.
        float GetSmoothSpeed(float nextPointDistance, float sceneTopSpeed) const;

    private:
        float m_moveLimitDistance = 1.1f;         // the stop distance
        float m_limitMoveRotation = 30;           // from this angle to her way on, she only turns
        float m_stateChangeLimitDistance = 1.3f;  // the start distance
        float m_variableSpeedDistance = 3;        // up to here her speed rises from the player's to his run speed
        float m_nearestLimitDistance = 0.01f;     // so near to an adjusted target, she has reached it
        float m_angularSpeed = 90;                // per second
        float m_moveSpeed = 0.1f;                 // the least top speed of `GetSmoothSpeed`
        float m_moveMinSpeed = 0.1f;              // the least speed that it gives
        float m_respawnMaxDistance = 0.6f;        // how far from a spot beside the player the ground may be
        glm::vec3 k_spawnOffset{0.9f, 0, -0.3f};  // that spot, as he faces; its mirror image is tried next
        glm::vec3 k_recoveryOffset{0, 0, -0.5f};  // the last spot that is tried
    };

    /// Stops the walker from moving and turning by itself. The mover moves the walker's own object.
    FollowUpMover(const Parameter& parameter, const Host::Ref<Host::PathWalker>& agent);

    /// She follows nothing while it is empty.
    const TransformRef& Target() const { return m_target; }
    void SetTarget(const TransformRef& target) { m_target = target; }
    void SetIsAdjustTarget(bool isAdjustTarget) { m_isAdjustTarget = isAdjustTarget; }

    /// False already during the last stretch to an adjusted target.
    bool IsMoving() const { return m_isMoving; }

    /// She stands without a target or a way to it. While navigation is paused, nothing changes.
    void Update();

    // ---- Distances, in straight lines ----

    float ToTargetDistance() const { return ToDistance(*m_target); }
    float ToDistance(const Host::Transform& transform) const;

    /// The greatest float while her way is still being worked out.
    float ToPathEndDistance() const;

    // ---- Placing ----

    /// Puts her on the ground beside the player's camera pivot or, where there is none, on her target.
    void CheckValidPosition(const TransformRef& targetPivot);

    /// Tries the spots to the right of the pivot, to its left and behind it. False when there is ground at none.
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
};

}  // namespace Fennic::Solvane::Lily
