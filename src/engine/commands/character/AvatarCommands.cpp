#include "engine/commands/character/AvatarCommands.h"

#include "engine/characters/AvatarController.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/avatar/EntityAvatarParent.h"

namespace Fennic::Velin {

// ---- The avatar that he wears ----

void CommandAvatarActive::Apply(EntityAvatarParent& avatar) const {
    avatar.ChangeAvatarActiveMode(IsActive);
}

void CommandAvatarAdditionalMorph::Apply(EntityAvatarParent& avatar) const {
    avatar.ChangeAdditionalBlendShape(ChestTargetIndex, HandTargetIndex);
    CommandUtility::WhenGameEnds([worn = Host::Ref(&avatar)] {
        if (worn) {
            worn->ChangeAdditionalBlendShape(-1, -1);
        }
    });
}

void CommandAvatarArmPosition::Apply(EntityAvatarParent& avatar) const {
    if (IsDither) {
        // The avatar keeps the action, and so outlives it.
        avatar.AddDitherAction([&avatar, position = AvatarArmPosition] { avatar.SetArmBasePosition(position); });
    } else {
        avatar.SetArmBasePosition(AvatarArmPosition);
    }
}

Host::Task<> CommandAvatarRotation::PlayAsync(SequenceProcessor&, Host::CancellationToken) {
    if (const auto avatar = VelinManager::Objects()->Avatars()->CurrentAvatar()) {
        avatar->ChangeBodyRotControll(!IsRotateAvatarBody);
        if (IsSetYawAngle) {
            avatar->ChangeBodyYawAngleOnFix(YawAngleOnFix);
        }
    }
    return {};
}

// ---- Another avatar ----

Host::Task<> CommandChangeAvatar::PlayAsync(SequenceProcessor&, Host::CancellationToken token) {
    Host::Color color = FadeEndColor.GetColor();
    if (UseAutoFade) {
        co_await FadeAsync(color, token);
    }
    color.a = 0;
    try {
        co_await VelinManager::Objects()->Avatars()->ChangeAvatarAsync(AvatarIndex);
    } catch (const Host::CancelledException&) {
        throw;
    } catch (...) {  // an avatar that cannot be loaded must not leave the screen covered
        if (UseAutoFade) {
            VelinManager::Screen()->SetFadeColorSequenceNormal(color);
        }
        throw;
    }
    if (UseAutoFade) {
        co_await FadeAsync(color, token);
        VelinManager::Screen()->SetFadeColorSequenceNormal(color);  // a skip may have passed over that fade
    }
}

Host::Task<> CommandChangeAvatar::FadeAsync(Host::Color color, Host::CancellationToken token) const {
    co_await CommandUtility::SkippableTaskAsync(
        [color, seconds = FadeDuration.GetDuration() / 2](Host::CancellationToken wanted) {
            return VelinManager::Screen()->FadeScreenSequenceNormalAsync(color, seconds, std::move(wanted));
        },
        token);
    token.ThrowIfCancelled();  // the fade itself ends normally
}

}  // namespace Fennic::Velin
