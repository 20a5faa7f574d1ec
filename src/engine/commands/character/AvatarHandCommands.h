// Commands for the hands of the player's avatar: which of them are shown, and the poses of their fingers.
//
//     { "$type": "CommandAvatarHandPose", "HandType": "Right", "HandPose": "Place", "Weight": 1, "DisableGesture": true },
//     ...
//     { "$type": "CommandAvatarHandPose", "HandType": "Right", "HandPose": "Place" }
#pragma once

#include "engine/commands/character/BaseCommandAvatar.h"
#include "engine/player/avatar/AvatarDefine.h"
#include "platform/VRDefine.h"

namespace Fennic::Velin {

/// Chooses the limbs that are shown, the meshes of the hands, and where the arms stand.
class CommandAvatarChangeHandMode final : public BaseCommandAvatar {
    HOST_TYPE(CommandAvatarChangeHandMode, BaseCommandAvatar, HOST_FIELD(AvatarHandMode), HOST_FIELD(NoChangeRightHand),
              HOST_FIELD(AvatarRightHandMeshMode), HOST_FIELD(NoChangeLeftHand), HOST_FIELD(AvatarLeftHandMeshMode),
              HOST_FIELD(IsArmAttachRootPosition))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::AvatarChangeHandMode; }

    HandMode AvatarHandMode = HandMode::arm;
    bool NoChangeRightHand = false;  // the hand keeps the mesh that it has
    HandMeshMode AvatarRightHandMeshMode = HandMeshMode::Original;
    bool NoChangeLeftHand = false;
    HandMeshMode AvatarLeftHandMeshMode = HandMeshMode::Original;
    bool IsArmAttachRootPosition = false;  // the arms stand at the player's feet instead of hanging at his neck

private:
    void Apply(EntityAvatarParent& avatar) const override;
};

/// Sets the weight of one pose, which stays until another command sets it back to 0, or the game ends.
class CommandAvatarHandPose final : public BaseCommandAvatar {
    HOST_TYPE(CommandAvatarHandPose, BaseCommandAvatar, HOST_FIELD(HandType), HOST_FIELD(HandPose),
              HOST_FIELD(DisableGesture), HOST_FIELD(Weight))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::AvatarHandPose; }

    Platform::VRDefine::HandType HandType = Platform::VRDefine::HandType::Left;
    Velin::HandPose HandPose = Velin::HandPose::Neutral;
    bool DisableGesture = false;  // the controller's sensors no longer move the fingers
    float Weight = 0;             // from 0 to 1

private:
    void Apply(EntityAvatarParent& avatar) const override;
};

/// Brings back both hands with their own meshes, their gestures and their full alpha. The weights of poses stay.
class CommandAvatarHandReset final : public BaseCommandAvatar {
    HOST_TYPE(CommandAvatarHandReset, BaseCommandAvatar)

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::AvatarHandReset; }

private:
    void Apply(EntityAvatarParent& avatar) const override;
};

}  // namespace Fennic::Velin
