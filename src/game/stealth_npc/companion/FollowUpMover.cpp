/*
 * Turns and steps a character along the path that a `PathWalker` finds, and sets her down near a
 * pivot. `Update` hands the walker the target's position, then `FollowUpTarget` faces the next
 * corner, picks a speed and writes the new place to the shared transform. `m_isMoving` carries
 * over between frames and decides whether a plain follower gets any speed, while `m_isClosingIn`
 * is worked out anew by an update.
 */
#include "game/stealth_npc/companion/FollowUpMover.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/PlayerMath.h"
#include "engine/player/locomotion/DataLocomotionParameter.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "foundation/math/Ramp.h"
#include "game/menus/pause/PauseSystem.h"
#include "game/stealth_npc/companion/CompanionStory.h"
#include "host/frame/Clock.h"
#include "host/navigation/PathWalker.h"

#include <limits>

namespace Fennic::Solvane::Lily {
namespace {

using Velin::VelinManager;
using Velin::PlayerMath::Flat;
using Velin::PlayerMath::Heading;

constexpr float RecoveryRadius = 3;  // in metres; how far around the last place to try there may be ground
constexpr float Sway = 0.05f;        // in metres; she takes no steps for an adjusted target that is no further away

const Velin::DataLocomotionParameter& PlayerSpeeds() {
    return *VelinManager::Locomotion()->CurrentParameter();
}

}  // namespace

float FollowUpMover::Parameter::GetSmoothSpeed(float nextPointDistance, float sceneTopSpeed) const {
    const float share = m_moveLimitDistance > 0 ? nextPointDistance / m_moveLimitDistance : 1;
    return std::max(m_moveMinSpeed, std::max(sceneTopSpeed, m_moveSpeed) * share);
}

FollowUpMover::FollowUpMover(const Parameter& parameter, const Host::Ref<Host::PathWalker>& agent)
    : m_parameter(parameter), m_navAgent(agent), m_transform(agent->Place()) {
    m_navAgent->SetSpeed(0);
    m_navAgent->SetTurnsItself(false);
}

// ---- Following ----

void FollowUpMover::Update() {
    if (Pause::PauseSystem::IsPaused(Pause::PauseCategory::NavMesh)) {
        return;
    }
    m_isClosingIn = false;
    if (!m_target || m_navAgent->IsPathInvalid()) {
        m_isMoving = false;
        return;
    }
    const float distance = ToTargetDistance();
    // An adjusted target skips this stop, since she must walk on to the exact spot.
    if (!m_isAdjustTarget && distance < m_parameter.MoveLimitDistance()) {
        m_isMoving = false;
        return;
    }
    m_navAgent->SetDestination(m_target->Position());
    FollowUpTarget(distance);
}

void FollowUpMover::FollowUpTarget(float distance) {
    const glm::vec3 toCorner = Flat(m_navAgent->SteeringTarget() - m_transform->Position());
    const float cornerDistance = glm::length(toCorner);
    // When she cannot reach the target, the way ends before it. She then stops there.
    if (!m_navAgent->HasPath() || cornerDistance < m_parameter.NearestLimitDistance()) {
        m_isMoving = false;
        if (m_isAdjustTarget) {
            TurnTowards(Heading(m_target->Rotation()));
        }
        return;
    }
    // Taken before the turn, so the angle test and the step both use the heading from the start of
    // the frame.
    const glm::vec3 forward = Host::Normalised(Flat(m_transform->Forward()));
    TurnTowards(Host::LookRotation(toCorner));
    // At 90 degrees per second, a corner 45 degrees aside holds her for about a sixth of a second.
    // `m_isMoving` keeps its value meanwhile, so a sharp corner does not end a walk.
    if (Host::Angle(toCorner, forward) >= m_parameter.LimitMoveRotation()) {
        return;
    }
    // Worked out before the flag is updated: in the frame in which a follower passes the start
    // distance the speed is still 0, and she sets off in the next.
    const float speed = m_isAdjustTarget ? AdjustingSpeed(distance, cornerDistance) : FollowingSpeed(distance);
    UpdateIsMoving(distance);
    m_isClosingIn = m_isAdjustTarget && distance > Sway;
    StepTo(m_transform->Position() + forward * std::min(speed * Host::Clock::FrameTime(), cornerDistance));
}

void FollowUpMover::UpdateIsMoving(float distance) {
    // Two limits keep her from flickering between walking and standing. At 1.2 m, between the
    // defaults 1.1 and 1.3, she goes on with what she was doing.
    m_isMoving =
        m_isMoving ? distance >= m_parameter.MoveLimitDistance() : distance > m_parameter.StateChangeLimitDistance();
}

float FollowUpMover::FollowingSpeed(float distance) const {
    if (!m_isMoving) {
        return 0;
    }
    if (distance >= m_parameter.VariableSpeedDistance()) {
        return PlayerSpeeds().MoveSpeedRun;
    }
    const float scale = Story::Player().PlayerScale();
    const float hurry = Ramp(m_parameter.MoveLimitDistance(), m_parameter.VariableSpeedDistance(), distance);
    const float speed =
        Host::Lerp(scale * VelinManager::Locomotion()->PlayerSpeed(), PlayerSpeeds().MoveSpeedRun, hurry);
    // When the player stands still, the blend sinks towards 0 as she nears the stop distance. The
    // crouch speed as a floor lets her get there.
    return std::max(speed, scale * PlayerSpeeds().MoveSpeedCrouch);
}

float FollowUpMover::AdjustingSpeed(float distance, float cornerDistance) const {
    const float run = PlayerSpeeds().MoveSpeedRun;
    return distance >= m_parameter.MoveLimitDistance()
               ? run
               : m_parameter.GetSmoothSpeed(cornerDistance, Story::Player().PlayerScale() * run);
}

void FollowUpMover::TurnTowards(const glm::quat& rotation) const {
    const float mostDegrees = m_parameter.AngularSpeed() * Host::Clock::FrameTime();
    m_transform->SetRotation(Host::RotateTowards(m_transform->Rotation(), rotation, mostDegrees));
}

/// Moves her to that place, at the height of the ground there.
void FollowUpMover::StepTo(const glm::vec3& position) const {
    // The walker gets the place first, because the height is then read back from it.
    m_navAgent->SetNextPosition(position);
    m_transform->SetPosition({position.x, m_navAgent->NextPosition().y, position.z});
}

// ---- Distances ----

float FollowUpMover::ToDistance(const Host::Transform& transform) const {
    return glm::distance(m_transform->Position(), transform.Position());
}

float FollowUpMover::ToPathEndDistance() const {
    return m_navAgent->IsPathInvalid() ? std::numeric_limits<float>::max()
                                       : glm::distance(m_transform->Position(), m_navAgent->PathEnd());
}

// ---- Placing ----

void FollowUpMover::CheckValidPosition(const TransformRef& targetPivot) {
    if (!targetPivot) {
        return;
    }
    // Done before the target is checked, so she is placed even when she follows nothing.
    const bool isPlaced = TryTeleportSpawnPoint(*targetPivot);
    if (!m_target) {
        return;
    }
    if (isPlaced) {
        m_navAgent->SetDestination(m_target->Position());
    }
    // A walker that is switched off always says that it is not on the ground, so it is not asked.
    if (!isPlaced || (m_navAgent->IsActiveAndEnabled() && !m_navAgent->IsOnGround())) {
        Teleport(m_target->Position(), Heading(m_target->Rotation()));
    }
}

bool FollowUpMover::TryTeleportSpawnPoint(const Host::Transform& spawnPoint) {
    const auto tryAt = [&](const glm::vec3& offset, float radius) {
        const auto ground =
            Host::Navigation::Nearest(spawnPoint.Position() + Flat(spawnPoint.Rotation() * offset), radius);
        if (ground) {
            Teleport(*ground, Heading(spawnPoint.Rotation()));
        }
        return ground.has_value();
    };
    // The first spot with ground ends the search. By default that is 0.9 m to one side, then 0.9 m
    // to the other, then close behind with a wider radius.
    return tryAt(m_parameter.SpawnOffset(), m_parameter.RespawnMaxDistance()) ||
           tryAt(m_parameter.SpawnOffset() * glm::vec3(-1, 1, 1), m_parameter.RespawnMaxDistance()) ||
           tryAt(m_parameter.RecoveryOffset(), RecoveryRadius);
}

void FollowUpMover::Teleport(const glm::vec3& position, const glm::quat& rotation) {
    // The former setting is restored, not simply true: `FollowerLily` keeps the walker off while
    // she is stopped, and a jump must not switch it on.
    const bool wasEnabled = m_navAgent->IsEnabled();
    m_navAgent->SetEnabled(false);
    m_transform->SetPose({position, rotation});
    m_navAgent->SetEnabled(wasEnabled);
}

void FollowUpMover::ChangeNavMeshLayer(std::uint32_t areaMask) {
    m_navAgent->SetAreaMask(areaMask);
}

}  // namespace Fennic::Solvane::Lily
