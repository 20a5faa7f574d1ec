/*
 * Changes which limbs and hand meshes of the avatar are shown, and weights the poses of its
 * fingers. Pose changes are undone by a callback at the end of the game, while the mode and the
 * reset are passed straight to the avatar.
 */
#include "engine/commands/character/AvatarHandCommands.h"

#include "engine/core/sequences/CommandUtility.h"
#include "engine/player/avatar/EntityAvatarParent.h"
#include "engine/player/avatar/HandPoseController.h"

namespace Fennic::Velin {

void CommandAvatarChangeHandMode::Apply(EntityAvatarParent& avatar) const {
    // A hand that is to stay as it is gets its current mesh mode passed back in, since the call
    // always sets both hands.
    avatar.ChangeHandActiveMode(AvatarHandMode, IsDither,
                                NoChangeRightHand ? avatar.HandRight()->MeshMode() : AvatarRightHandMeshMode,
                                NoChangeLeftHand ? avatar.HandLeft()->MeshMode() : AvatarLeftHandMeshMode);
    avatar.ChangeArmAttachRootTransform(IsArmAttachRootPosition);
}

void CommandAvatarHandPose::Apply(EntityAvatarParent& avatar) const {
    using enum Platform::VRDefine::HandType;
    for (const auto side : {Left, Right}) {
        if (HandType == side || HandType == Both) {
            const auto fingers = avatar.GetHand(side)->HandPoseController;
            fingers->UpdateWeight(HandPose, Weight);
            // Written every time, so a later pose command without DisableGesture switches the
            // gestures on again.
            fingers->gestureWeight = DisableGesture ? 0 : 1;
            // The pose is copied into the callback, which removes just that one and leaves the
            // weights of others alone.
            CommandUtility::WhenGameEnds([fingers, pose = HandPose] {
                if (fingers) {
                    fingers->RemoveWeight(pose);
                    fingers->gestureWeight = 1;
                }
            });
        }
    }
}

void CommandAvatarHandReset::Apply(EntityAvatarParent& avatar) const {
    avatar.ResetAvatarParameters(IsDither);
}

}  // namespace Fennic::Velin
