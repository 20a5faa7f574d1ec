#include "engine/commands/character/MotionCommands.h"

#include "engine/characters/CharaAnimController.h"
#include "engine/entities/EntityCharacter.h"

namespace Fennic::Velin {

Host::Task<> CommandCharacterMotion::PlayAsync(SequenceProcessor& processor, Host::CancellationToken) {
    for (const auto& character : GetTargetedCharacters(processor)) {
        // The change holds a copy of the command, which may be unloaded while the character fades out.
        ApplyChange(*character, IsDither, [*this, anim = character->CharaAnimController()] {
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
        character->CharaAnimController()->BlendNextMotion(MotionType, MotionName);
    }
    return {};
}

}  // namespace Fennic::Velin
