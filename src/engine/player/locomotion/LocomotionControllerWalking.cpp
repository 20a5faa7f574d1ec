// The left stick walks the player's body through the scene, and the tracking space goes along with it.
#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/PlayerMath.h"
#include "engine/player/TrackingSpace.h"
#include "engine/player/locomotion/CharacterMovement.h"
#include "engine/player/locomotion/DataLocomotionParameter.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/scenes/descriptors/BaseSceneDescriptor.h"
#include "host/frame/Clock.h"
#include "host/objects/Transform.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"

namespace Fennic::Velin {
namespace {

using PlayerMath::Flat;

/// Returns the level direction in the world that the stick means: forward is where the head faces.
glm::vec3 DirectionOf(const glm::vec2& stick) {
    const glm::vec3 ahead = PlayerMath::WithoutPitch(TrackingSpace::Head().Rotation()) * Host::Axis::Forward;
    return PlayerMath::StickHeading(stick) * Host::Normalised(Flat(ahead));
}

}  // namespace

void LocomotionController::ClearMoveVector() {
    m_playerSpeed = 0;
    m_lastMoveDirection = glm::vec3(0);
}

bool LocomotionController::CanAcceptMove() const {
    return StickManipulationMode() != StickManipulationModeType::TeleportOnly || !CanAcceptTeleport(HandType::Left);
}

void LocomotionController::UpdateCharacterMovement(EntityPlayer& player) {
    constexpr float StandstillSpeed = 0.001f;
    if (!m_isTeleportMode && Rotate()) {
        player.RotateFixEntityPlayerToHead();
    }
    if (!CanAcceptMove()) {
        ClearMoveVector();
        m_lastHasSmoothMoveInput = false;
        return;
    }
    const glm::vec2 stick = Platform::VRPlatformManager::Platform()->GetAxisStick2D(HandType::Left);
    const bool hasInput = !Host::NearlyEqual(glm::length(stick), 0);
    if (hasInput) {
        if (!m_lastHasSmoothMoveInput) {
            StartContinuousMovement(player);
        }
        m_lastMoveDirection = DirectionOf(stick);
        MovePlayerContinuous(player, MagnitudeToMovementSpeed(glm::length(stick)));
    } else if (std::abs(m_playerSpeed) > StandstillSpeed) {
        MovePlayerContinuous(player, 0);
    } else {
        ClearMoveVector();
        MovePlayerVerticalContinuous(player);
    }
    m_lastHasSmoothMoveInput = hasInput;
    CheckPlayerY(player);
}

float LocomotionController::MagnitudeToMovementSpeed(float magnitude) const {
    const DataLocomotionParameter& parameter = *CurrentParameter();
    const float rate = PlayerMath::RateIn(0, m_threshouldMagnitudeRun, magnitude);
    if (m_isCrouch) {
        return parameter.MoveSpeedCrouch * rate;
    }
    return magnitude >= m_threshouldMagnitudeRun ? parameter.MoveSpeedRun : parameter.MoveSpeedWalk * rate;
}

// While he walks, the tracking space keeps the place beside his body that it has now.
void LocomotionController::StartContinuousMovement(EntityPlayer& player) {
    CharacterMovement& body = *player.CharaMove();
    body.MoveHorizontalToCamera();
    if (glm::length(Flat(TrackingSpace::Head().Position() - body.Position())) > m_thresholdMovementRepositon) {
        player.MoveToCameraPivot();
    }
    const Host::Transform& space = TrackingSpace::Root();
    m_continuousMoveLocalHorizontalOffset = space.DirectionToLocal(Flat(space.Position() - body.Position()));
}

void LocomotionController::MovePlayerContinuous(EntityPlayer& player, float targetSpeed) {
    const float blend = m_playerSpeed < targetSpeed ? m_moveSpeedLerp : m_moveSpeedStopLerp;
    m_playerSpeed = Host::Lerp(m_playerSpeed, targetSpeed, blend);
    glm::vec3 velocity = m_lastMoveDirection * m_playerSpeed;
    if (CurrentParameter()->AffecSpeedByScale) {
        velocity *= player.Place()->WorldScale();
    }
    player.CharaMove()->ManualMove(Host::Clock::FrameTime(), velocity, {}, 0);
    player.MoveToCameraPivot(TrackingSpace::Root().DirectionToWorld(m_continuousMoveLocalHorizontalOffset));
}

// Without the stick it is the body that follows the head, as the player walks about his real room.
void LocomotionController::MovePlayerVerticalContinuous(EntityPlayer& player) {
    CharacterMovement& body = *player.CharaMove();
    body.MoveHorizontalToCamera();
    body.ManualMove(Host::Clock::FrameTime(), {}, {}, 0);
    player.MoveVerticalToCameraPivot();
}

void LocomotionController::CheckPlayerY(EntityPlayer& player) const {
    if (player.Place()->Position().y >= m_minimumYPosition) {
        return;
    }
    const auto scene = VelinManager::Scenes()->GetCurrentManagedScene();
    if (const auto descriptor = scene ? scene->Descriptor() : nullptr) {
        descriptor->SetPlayerToSpawn(0);
    } else {  // a scene that places nobody has its floor at the origin
        player.MoveToPositionRotation({}, Host::NoRotation, EntityPlayer::WarpMode::ForceWarp);
    }
    player.CharaMove()->StopVelocity();
    VelinManager::Screen()->DoRecenterFade();
}

}  // namespace Fennic::Velin
