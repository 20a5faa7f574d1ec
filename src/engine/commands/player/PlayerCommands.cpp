/*
 * Changes the player's view, stance, ground check or scale at once, through the player, the
 * locomotion controller, the scaler or the headset platform. `BaseCommandPlayer::PlayAsync` calls
 * the `Apply` of the concrete command and returns a task with nothing left to wait for. The
 * commands keep no state of their own between runs.
 */
#include "engine/commands/player/PlayerCommands.h"

#include "engine/core/data/DataVelin.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "host/base/Math.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Velin {

Host::Task<> BaseCommandPlayer::PlayAsync(SequenceProcessor&, Host::CancellationToken) {
    Apply();
    return {};
}

void CommandPlayerRotationOption::Apply() const {
    const auto& player = VelinManager::Objects()->Player();
    // An all-zero rotation has no direction, and normalizing it would divide by zero, so it counts
    // as no turn. Other lengths are scaled to 1: a quaternion of length 2 has each component
    // halved. Only the two `Advanced` cases use the result.
    const glm::quat turn =
        glm::length(DestinationRotation) > 0 ? glm::normalize(DestinationRotation) : Host::NoRotation;
    switch (RotationFix) {
        case TypePlayerRotationFix::ResetTemporaryRotation:
            return player->RevertRotationCameraPivot(true);
        case TypePlayerRotationFix::SetTemporaryRotationToFront:
            return player->SetTemporaryCameraPivotForCentering(true);
        case TypePlayerRotationFix::SetTemporaryRotationAdvanced:
            return player->SetTemporaryCameraPivot(turn, true);
        case TypePlayerRotationFix::AddTemporaryRotationAdvanced:
            return player->RotateTemporaryCameraPivot(turn, true);
        case TypePlayerRotationFix::ForcePositionReset:
            return Platform::VRPlatformManager::Instance()->Recenter();
        case TypePlayerRotationFix::Nothing:
            return;
    }
}

void CommandPlayerCrouchSet::Apply() const {
    LocomotionController& locomotion = *VelinManager::Locomotion();
    // Ducking blocks only the lowering. With `IsCrouch` false the first test already passes, so
    // the view can be raised whatever the player's posture.
    if (!IsCrouch || !locomotion.IsDucking()) {
        locomotion.SetViewDownedForCrouch(IsCrouch);
    }
}

void CommandCrouchDisable::Apply() const {
    // Each flag guards its own lock, so one command can set both, one or neither. `CrouchDisable`
    // false with `SetCrouchDisable` true lifts the lock, while with `SetCrouchDisable` false its
    // value is ignored.
    if (SetCrouchDisable) {
        VelinManager::Locomotion()->SetDisableCrouchable(CrouchDisable);
    }
    if (SetStandDisable) {
        VelinManager::Locomotion()->SetDisableStandable(StandDisable);
    }
}

void CommandChangeGroundCheck::Apply() const {
    VelinManager::Objects()->Player()->SetEnableGroundCheck(IsGroundCheckEnabled);
}

void CommandPlayAreaMode::Apply() const {
    const WorldScaler& scaler = VelinManager::Objects()->Scaler();
    if (GrabbableAreaFlg) {
        // The database's scale is read when the command runs, not when it is loaded.
        scaler.SetWorldScale(VelinManager::Database()->WorldScale(), false);
    } else {
        scaler.SetToDefault();
    }
}

}  // namespace Fennic::Velin
