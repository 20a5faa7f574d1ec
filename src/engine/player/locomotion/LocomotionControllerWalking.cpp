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
    return EffectiveStickMode(StickManipulationMode()) != StickManipulationModeType::TeleportOnly ||
           !CanAcceptTeleport(HandType::Left);
}

void LocomotionController::UpdateCharacterMovement(EntityPlayer& player) {
    constexpr float StandstillSpeed = 0.001f;
    if (!m_isTeleportMode && Rotate()) {
        player.RotateFixEntityPlayerToHead();
    }
    player.CharaMove()->MoveHorizontalToCamera();  // as he walks about his real room
    glm::vec2 stick(0);
    if (CanAcceptMove()) {
        stick = Platform::VRPlatformManager::Platform()->GetAxisStick2D(HandType::Left);
    } else {
        ClearMoveVector();
    }
    const bool hasInput = !Host::NearlyEqual(glm::length(stick), 0);
    if (hasInput) {
        if (!m_lastHasSmoothMoveInput) {
            player.BringHeadBack(m_thresholdMovementRepositon);  // a wall may have held up his body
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

// The tracking space moves by as much as the body does, so that he can lean and turn meanwhile.
void LocomotionController::MovePlayerContinuous(EntityPlayer& player, float targetSpeed) {
    const float blend = m_playerSpeed < targetSpeed ? m_moveSpeedLerp : m_moveSpeedStopLerp;
    m_playerSpeed = Host::Lerp(m_playerSpeed, targetSpeed, blend);
    glm::vec3 velocity = m_lastMoveDirection * m_playerSpeed;
    if (CurrentParameter()->AffecSpeedByScale) {
        velocity *= player.Place()->WorldScale();
    }
    CharacterMovement& body = *player.CharaMove();
    const glm::vec3 before = body.Position();
    body.ManualMove(Host::Clock::FrameTime(), velocity, {}, 0);
    TrackingSpace::Root().Translate(Flat(body.Position() - before), Host::Space::World);
    player.MoveVerticalToCameraPivot();
}

void LocomotionController::MovePlayerVerticalContinuous(EntityPlayer& player) {
    player.CharaMove()->ManualMove(Host::Clock::FrameTime(), {}, {}, 0);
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
