/*
 * Applies sequence commands to the player's avatar as a whole. Most go through Apply, which gets
 * the avatar that is worn at that moment; the rotation command looks it up itself, and the change
 * command needs none, because it only passes an index to the avatar controller.
 */
#include "engine/commands/character/AvatarCommands.h"

#include "engine/characters/AvatarController.h"
#include "engine/commands/entity/BaseCommandEntity.h"
#include "engine/commands/screen/CommandProcessorFade.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/avatar/EntityAvatarParent.h"

namespace Fennic::Velin {
namespace {

Host::Task<> WearAsync(int avatarIndex) {
    co_await VelinManager::Objects()->Avatars()->ChangeAvatarAsync(avatarIndex);
}

}  // namespace

// ---- The avatar that he wears ----

void CommandAvatarActive::Apply(EntityAvatarParent& avatar) const {
    avatar.ChangeAvatarActiveMode(IsActive);
}

void CommandAvatarAdditionalMorph::Apply(EntityAvatarParent& avatar) const {
    avatar.ChangeAdditionalBlendShape(ChestTargetIndex, HandTargetIndex);
    // The shapes would otherwise outlast the game. The avatar may be gone by then, so the
    // reference is checked before both shapes go back to -1, which is none.
    CommandUtility::WhenGameEnds([worn = Host::Ref(&avatar)] {
        if (worn) {
            worn->ChangeAdditionalBlendShape(-1, -1);
        }
    });
}

void CommandAvatarArmPosition::Apply(EntityAvatarParent& avatar) const {
    // The avatar holds the change, so the reference stays valid for as long as the change exists.
    ApplyChange(avatar, IsDither, [&avatar, position = AvatarArmPosition] { avatar.SetArmBasePosition(position); });
}

Host::Task<> CommandAvatarRotation::PlayAsync(SequenceProcessor&, Host::CancellationToken) {
    if (const auto avatar = VelinManager::Objects()->Avatars()->CurrentAvatar()) {
        // The flag is inverted because the callee takes whether the body may rotate, while true in
        // the command holds it still.
        avatar->ChangeBodyRotControll(!IsRotateAvatarBody);
        if (IsSetYawAngle) {
            avatar->ChangeBodyYawAngleOnFix(YawAngleOnFix);
        }
    }
    return {};
}

// ---- Another avatar ----

Host::Task<> CommandChangeAvatar::PlayAsync(SequenceProcessor&, Host::CancellationToken token) {
    const auto change = [index = AvatarIndex] { return WearAsync(index); };
    // The duration covers both fades, so each gets half: 2 seconds give 1 to cover and 1 to
    // uncover. The token goes only to the fade; the change itself takes none and runs to its end.
    return UseAutoFade ? CommandProcessorFade::CoverWhileAsync(FadeEndColor.GetColor(), FadeDuration.GetDuration() / 2,
                                                               change, std::move(token))
                       : change();
}

}  // namespace Fennic::Velin
