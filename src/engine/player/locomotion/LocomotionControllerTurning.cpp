// The right stick turns the player, in snaps or smoothly. A click of either stick lowers his eye.
#include "engine/core/hub/VelinManager.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/PlayerMath.h"
#include "engine/player/TrackingSpace.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "engine/player/locomotion/DataLocomotionParameter.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/state/StorylineController.h"
#include "foundation/animation/ColorBlendContainer.h"
#include "foundation/data/ColorDefine.h"
#include "host/frame/Clock.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"
#include "sound/library/SoundManager.h"

namespace Fennic::Velin {

using Platform::VRPlatformManager;
using Platform::VRDefine::Buttons;

// ---- Turning ----

bool LocomotionController::Rotate() {
    if (TurnType() == TurnModeType::Smooth) {
        return SmoothRotate();
    }
    // Drops what is left of a smooth turn when the option changes, or a later change back would
    // begin at the old progress.
    StopTurning();
    return SnapRotate();
}

// Without this, a smooth turn that a menu or a teleport interrupts would go on afterwards.
void LocomotionController::StopTurning() {
    m_turnProgress = 0;
    m_lastHasSmoothTurnInput = false;
}

bool LocomotionController::SnapRotate() {
    const auto platform = VRPlatformManager::Platform();
    if (platform->GetButtonPressed(HandType::Right, Buttons::MoveLeft)) {
        TiltLeft();
        return true;
    }
    if (platform->GetButtonPressed(HandType::Right, Buttons::MoveRight)) {
        TiltRight();
        return true;
    }
    return false;
}

void LocomotionController::TiltLeft() {
    Tilt(-TurnAngle());
}

void LocomotionController::TiltRight() {
    Tilt(TurnAngle());
}

void LocomotionController::Tilt(float angle) {
    TiltRotate(angle);
    // `DoTurnFade` reads the current parameters without a check of its own. Without parameters the
    // player still turns, but sees no fade.
    if (IsTurnFade() && CurrentParameter()) {
        DoTurnFade();
    }
}

void LocomotionController::TiltRotate(float angle) {
    // This comes before the rotation: a warp that is fading out moves the player when it is
    // cancelled, and the turn then applies at his new place.
    ForceStopTeleport();
    const TrackingSpace::Jump jump;
    Player()->RotateAngle(angle);
}

void LocomotionController::DoTurnFade() {
    // The turn has already been made, so the screen starts black and only clears, in half the
    // duration: 0.2 gives 0.1 seconds. Slowed game time does not prolong the dark.
    m_blendElementTeleport
        ->TweenAsync(ColorDefine::Black, ColorDefine::TransparentBlack, CurrentParameter()->TurnFadeDuration / 2,
                     {.ignoreTimeScale = true})
        .Forget();
}

bool LocomotionController::SmoothRotate() {
    const float x = VRPlatformManager::Platform()->GetAxisStick2D(HandType::Right).x;
    const bool hasInput = !Host::NearlyEqual(x, 0);
    if (hasInput) {
        // The last deflection outlives the release of the stick, so that the turn eases out in the
        // same direction.
        m_lastXInput = x;
    }
    m_turnProgress = PlayerMath::Ramp(m_turnProgress, hasInput, hasInput ? m_turnStartEaseTime : m_turnEndEaseTime);
    if (m_turnProgress > 0) {
        // With the default easing, a progress of 0.25 gives a factor of 0.125: a fully pushed
        // stick at 120 degrees per second then turns him by 15.
        const float speed = Host::EaseValue(m_smoothTurnEase, m_turnProgress) * m_lastXInput * TurnSpeed();
        Player()->RotateAngle(speed * Host::Clock::FrameTime());
    }
    m_lastHasSmoothTurnInput = hasInput;
    return hasInput;
}

// ---- Crouching ----

bool LocomotionController::IsCrouchViewAllowed() const {
    if (!CurrentParameter() || !CurrentParameter()->EnableLocomotion) {
        return false;
    }
    return m_isAllowMove || VelinManager::Interaction()->GlobalInteractable() ||
           VelinManager::Storyline()->CurrentStoryProcessMode() == StoryProcessModeType::SceneBased;
}

void LocomotionController::UpdateCrouch(const EntityPlayer& player) {
    if (VRPlatformManager::Platform()->GetButtonPressed(HandType::Both, Buttons::PositionReset) &&
        IsCrouchViewAllowed()) {
        // A lowered view stays down only if standing is locked, and a raised one goes down only if
        // crouching is not. `IsDisableCrouchable` is also true while he may not move, so a click
        // can then raise the view but not lower it.
        m_isViewDownedForCrouch = m_isViewDownedForCrouch ? IsDisableStandable() : !IsDisableCrouchable();
    }
    if (m_useCrouchByHeight) {
        SetCrouch(IsLow(player));
    }
}

// He who has begun on a chair and stands up has his eyes above their usual height, also with a lowered view. So the
// lower one of view and head counts.
bool LocomotionController::IsLow(const EntityPlayer& player) const {
    constexpr float Sway = 0.03f;  // metres that he has to rise above the height at which he crouched
    const float eye = std::min(TrackingSpace::Head().Position().y, player.CameraPivotTransform()->Position().y);
    const float standing = player.Place()->PointToWorld(player.EyeOffset()).y;
    // With the defaults, a scale of 1 and standing eyes at 1.6, he crouches at 1.45 or below and
    // gets up only above 1.48. Without this margin a head near the limit would switch back and
    // forth.
    const float threshold = m_threshouldCrouchHeight - (m_isCrouch ? Sway : 0);
    return eye <= standing - threshold * player.PlayerLossyScale().y;
}

bool LocomotionController::IsDucking() const {
    return m_useCrouchByHeight && Player()->GetHeadLocalOffset().y <= -m_threshouldCrouchHeight;
}

void LocomotionController::SetCrouch(bool isCrouch) {
    // The exchange has to stay first in the condition, so that the state is stored even without a
    // sound manager. `UpdateCrouch` may call this repeatedly with the same value, and only a
    // change, down or up, makes the sound.
    if (std::exchange(m_isCrouch, isCrouch) != isCrouch && FNSound::SoundManager::HasInstance()) {
        FNSound::SoundManager::Instance()->PlaySASDuck();
    }
}

}  // namespace Fennic::Velin
