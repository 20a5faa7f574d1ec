// Commands for the player's view and stance. They take no time. What they set stays until it is set again or the player
// is reset, and is never saved:
//
//     { "$type": "CommandPlayerCrouchSet", "IsCrouch": true },
//     { "$type": "CommandCrouchDisable", "SetStandDisable": true, "StandDisable": true }
#pragma once

#include "engine/core/sequences/BaseCommand.h"

#include <glm/gtc/quaternion.hpp>

namespace Fennic::Velin {

class BaseCommandPlayer : public BaseCommand {
    HOST_TYPE(BaseCommandPlayer, BaseCommand)

public:
    int CommandVersion() const final { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) final;

protected:
    virtual void Apply() const = 0;
};

/// Turns the view against the body, or recentres the headset.
class CommandPlayerRotationOption final : public BaseCommandPlayer {
    HOST_TYPE(CommandPlayerRotationOption, BaseCommandPlayer, HOST_FIELD(RotationFix), HOST_FIELD(DestinationRotation))

public:
    HOST_INNER_ENUM(TypePlayerRotationFix, Nothing,
                    ResetTemporaryRotation,        // the view is no longer turned
                    SetTemporaryRotationToFront,   // where he looks now becomes the body's forward
                    SetTemporaryRotationAdvanced,  // the view is turned by `DestinationRotation`
                    AddTemporaryRotationAdvanced,  // the same, on top of its present turn
                    ForcePositionReset)            // recentres

    EnumTypeCommand CommandType() const override { return EnumTypeCommand::PlayerRotationOption; }

    TypePlayerRotationFix RotationFix = TypePlayerRotationFix::SetTemporaryRotationToFront;
    glm::quat DestinationRotation{0, 0, 0, 0};  // all zeros is no turn

private:
    void Apply() const override;
};

/// Does nothing. `CommandPlayerRotationOption` has taken its place.
class CommandPlayerRotation final : public BaseCommandPlayer {
    HOST_TYPE(CommandPlayerRotation, BaseCommandPlayer)

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::PlayerRotation; }
    bool IsDeprecated() const override { return true; }

private:
    void Apply() const override {}
};

/// Lowers or raises the view, whatever the player himself is allowed to do. Who ducks in his room already is not
/// lowered as well, or he would be too small once he stands up.
class CommandPlayerCrouchSet final : public BaseCommandPlayer {
    HOST_TYPE(CommandPlayerCrouchSet, BaseCommandPlayer, HOST_FIELD(IsCrouch))

public:
    bool IsCrouch = false;

private:
    void Apply() const override;
};

/// Forbids or allows crouching and standing up. A lock whose `Set...` flag is off stays as it is.
class CommandCrouchDisable final : public BaseCommandPlayer {
    HOST_TYPE(CommandCrouchDisable, BaseCommandPlayer, HOST_FIELD(SetCrouchDisable), HOST_FIELD(CrouchDisable),
              HOST_FIELD(SetStandDisable), HOST_FIELD(StandDisable))

public:
    bool SetCrouchDisable = false;
    bool CrouchDisable = false;
    bool SetStandDisable = false;
    bool StandDisable = false;

private:
    void Apply() const override;
};

/// Says whether the player is set down on the ground after he was moved.
class CommandChangeGroundCheck final : public BaseCommandPlayer {
    HOST_TYPE(CommandChangeGroundCheck, BaseCommandPlayer, HOST_FIELD(IsGroundCheckEnabled))

public:
    bool IsGroundCheckEnabled = true;

private:
    void Apply() const override;
};

/// Scales the player and his avatar for the play area, until he puts an avatar on again: see `WorldScaler`.
class CommandPlayAreaMode final : public BaseCommandPlayer {
    HOST_TYPE(CommandPlayAreaMode, BaseCommandPlayer, HOST_FIELD(GrabbableAreaFlg))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::PlayAreaMode; }

    bool GrabbableAreaFlg = false;  // true applies the database's world scale, false that of his avatar

private:
    void Apply() const override;
};

}  // namespace Fennic::Velin
