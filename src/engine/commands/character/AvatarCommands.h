// Commands for the player's avatar as a whole: whether it is shown, how its chest and arms are placed, and which avatar
// he wears.
//
//     { "$type": "CommandAvatarRotation", "IsRotateAvatarBody": true, "IsSetYawAngle": true, "YawAngleOnFix": 30 },
//     { "$type": "CommandChangeAvatar", "AvatarIndex": 2800, "FadeDuration": { "Preset": "Fast" } }
#pragma once

#include "engine/commands/character/BaseCommandAvatar.h"
#include "engine/entities/ParamDuration.h"
#include "engine/entities/ParamFadeColor.h"

namespace Fennic::Velin {

/// Spawns or despawns the whole avatar.
class CommandAvatarActive final : public BaseCommandAvatar {
    HOST_TYPE(CommandAvatarActive, BaseCommandAvatar, HOST_FIELD(IsActive))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::ChangeAvatarActiveMode; }

    bool IsActive = false;

private:
    void Apply(EntityAvatarParent& avatar) const override;
};

/// Picks the additional blend shape of the chest and of the hands; -1 is none.
class CommandAvatarAdditionalMorph final : public BaseCommandAvatar {
    HOST_TYPE(CommandAvatarAdditionalMorph, BaseCommandAvatar, HOST_FIELD(ChestTargetIndex),
              HOST_FIELD(HandTargetIndex))

public:
    int ChestTargetIndex = -1;
    int HandTargetIndex = -1;  // a shape also switches on the arms' additional motion

private:
    void Apply(EntityAvatarParent& avatar) const override;
};

/// Moves the animated arms: at once or, with `IsDither` or while the avatar fades out already, once it has faded out.
class CommandAvatarArmPosition final : public BaseCommandAvatar {
    HOST_TYPE(CommandAvatarArmPosition, BaseCommandAvatar, HOST_FIELD(AvatarArmPosition))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::AvatarArmPosition; }

    glm::vec3 AvatarArmPosition{0};  // metres from the neck, or from the feet while the arms stand there

private:
    void Apply(EntityAvatarParent& avatar) const override;
};

/// Holds chest and arms still, or lets them follow the head again. Does nothing while the player wears no avatar.
class CommandAvatarRotation final : public BaseCommand {
    HOST_TYPE(CommandAvatarRotation, BaseCommand, HOST_FIELD(IsRotateAvatarBody), HOST_FIELD(IsSetYawAngle),
              HOST_FIELD(YawAngleOnFix))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::AvatarRotation; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    bool IsRotateAvatarBody = false;  // despite its name, true holds the body still
    bool IsSetYawAngle = false;       // the body also turns to `YawAngleOnFix` degrees from the avatar's heading
    float YawAngleOnFix = 0;
};

/// Has the player wear another avatar, behind a fade of the screen. A skip passes over the fades, but the sequence
/// always waits for the avatar.
class CommandChangeAvatar final : public BaseCommand {
    HOST_TYPE(CommandChangeAvatar, BaseCommand, HOST_FIELD(AvatarIndex), HOST_FIELD(UseAutoFade),
              HOST_FIELD(FadeEndColor), HOST_FIELD(FadeDuration))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    int AvatarIndex = 0;  // the avatar's index in the character table; a negative one takes the avatar off
    bool UseAutoFade = true;
    ParamFadeColor FadeEndColor;
    ParamDuration FadeDuration;  // the length of both fades together
};

}  // namespace Fennic::Velin
