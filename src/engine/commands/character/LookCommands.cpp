#include "engine/commands/character/LookCommands.h"

#include "engine/characters/CharaAnimController.h"
#include "engine/entities/EntityCharacter.h"
#include "engine/entities/ParamEntityTargetHelper.h"

namespace Fennic::Velin {

Host::Task<> CommandCharacterLookAt::PlayAsync(SequenceProcessor& processor, Host::CancellationToken) {
    for (const auto& character : GetTargetedCharacters(processor)) {
        CharaAnimController& anim = *character->CharaAnimController();
        anim.SetNextLookAtTarget(ParamEntityTargetHelper::GetTransform(TargetLookAt, &processor),
                                 TargetLookAt.PrimaryIndex, TransitionDuration.GetDuration());
        anim.SetNextLookAtWeight(BodyLookAtWeight, NeckLookAtWeight, HeadLookAtWeight, EyeLookAtWeight,
                                 TransitionWeightTime);
    }
    return {};
}

}  // namespace Fennic::Velin
