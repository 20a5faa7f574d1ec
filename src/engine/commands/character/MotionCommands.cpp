/*
 * Passes motions and layer weights to the animation controllers of the targets, or to the avatar
 * that the player has at that moment. Clips go through `ApplyChange`, which runs them at once or
 * queues them behind a fade; the additional layer is queued directly, while expressions and the
 * sway and idle weights take effect immediately. No method here waits for a motion to finish, so
 * the sequence moves on as soon as the calls are made.
 */
#include "engine/commands/character/MotionCommands.h"

#include "engine/characters/AvatarController.h"
#include "engine/characters/CharaAnimController.h"
#include "engine/characters/PropStateAnimController.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/BaseEntityPropAnimatable.h"
#include "engine/entities/EntityCharacter.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/avatar/EntityAvatarParent.h"

namespace Fennic::Velin {

// ---- Clips. A change holds a copy of its command, which may be unloaded while the entity fades out ----

Host::Task<> CommandCharacterMotion::PlayAsync(SequenceProcessor& processor, Host::CancellationToken) {
    for (const auto& character : GetTargetedCharacters(processor)) {
        ApplyChange(*character, IsDither, [*this, anim = character->CharaAnimController()] {
            // Tested when the change runs, not when it is queued: dither actions also run when
            // their entity is destroyed, and the controller may be gone by then.
            if (anim) {
                anim->BlendNextMotion(MotionType, MotionName, IsInstantAnimation, IsSkipAnimation, IsOverrideBlendTime,
                                      BlendTime);
            }
        });
    }
    return {};
}

Host::Task<> CommandCharacterExpression::PlayAsync(SequenceProcessor& processor, Host::CancellationToken) {
    for (const auto& character : GetTargetedCharacters(processor)) {
        // Unlike a motion, an expression does not go through `ApplyChange`, so it changes even
        // while the character fades out for something else.
        character->CharaAnimController()->BlendNextMotion(MotionType, MotionName);
    }
    return {};
}

Host::Task<> CommandPropMotion::PlayAsync(SequenceProcessor& processor, Host::CancellationToken) {
    for (const auto& entity : GetTargetedEntities(processor)) {
        // Targets of another kind give an empty reference here and are passed over.
        if (const auto prop = entity.As<EntityAnimProp>()) {
            ApplyChange(*prop, IsDither, [*this, anim = prop->PropAnimController()] {
                if (anim) {
                    anim->BlendNextMotion(MotionType, MotionName, IsInstantAnimation, IsSkipAnimation);
                }
            });
        }
    }
    return {};
}

Host::Task<> CommandAvatarMotion::PlayAsync(SequenceProcessor&, Host::CancellationToken) {
    if (const auto avatar = VelinManager::Objects()->Avatars()->CurrentAvatar()) {
        // Holds the avatar found now. If the player changes avatars during the fade, the new one
        // does not get this motion.
        ApplyChange(*avatar, IsDither, [*this, avatar] {
            if (avatar) {
                avatar->SetAvaterMotion(MotionName, IsInstantAnimation, IsSkipAnimation);
            }
        });
    }
    return {};
}

// ---- Layers ----

Host::Task<> CommandCharacterAdditionalMotion::PlayAsync(SequenceProcessor& processor, Host::CancellationToken) {
    constexpr float MorphWeight = 100;
    for (const auto& character : GetTargetedCharacters(processor)) {
        character->AddDitherAction([*this, anim = character->CharaAnimController()] {
            if (anim) {
                anim->SetAdditinalMotionWeight(IsUseMorph ? MorphWeight : 0, IsAdditionalInstantTransition);
            }
        });
    }
    return {};
}

Host::Task<> CommandCharacterSwayMotion::PlayAsync(SequenceProcessor& processor, Host::CancellationToken) {
    for (const auto& entity : GetTargetedEntities(processor)) {
        // The character controller is looked up first, so an entity that has both gets its weights
        // only there.
        if (const auto anim = entity->GetAddon<CharaAnimController>()) {
            anim->SetSwayMotionWeight(SwayTransitionWeight, IsSwayInstantTransition);
            anim->SetIdleMotionWeight(IdleTransitionWeight, IsIdleInstantTransition);
        } else if (const auto propAnim = entity->GetAddon<PropStateAnimController>()) {
            propAnim->SetIdleMotionWeight(IdleTransitionWeight, IsIdleInstantTransition);
        }
    }
    return {};
}

}  // namespace Fennic::Velin
