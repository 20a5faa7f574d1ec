#include "engine/commands/character/BaseCommandCharacter.h"

#include "engine/characters/data/DataAnimationCharaID.h"
#include "engine/core/sequences/SequenceReader.h"
#include "engine/entities/EntityCharacter.h"

namespace Fennic::Velin {

Host::ScratchList<Host::Ref<EntityCharacter>> BaseCommandCharacter::GetTargetedCharacters(
    const SequenceProcessor& processor) const {
    Host::ScratchList<Host::Ref<EntityCharacter>> characters;
    for (const auto& entity : GetTargetedEntities(processor)) {
        if (const auto character = entity.As<EntityCharacter>(); character && character->CharaAnimController()) {
            characters.push_back(character);
        }
    }
    return characters;
}

void BaseCommandCharacter::PreloadClip(SequenceReader& reader, MotionConst::MotionType type,
                                       const std::string& name) const {
    for (const ParamEntityTarget& target : TargetEntities) {
        if (target.Type == EntityTargetType::Character) {
            const int id =
                MotionConst::GetMotionOwnerID(AnimationCharaIDConverter::ConvertCharaID(target.PrimaryIndex), name);
            reader.PreloadSet()->AddPreloadAnimationKey({{id, type, name}, ClipReference});
        }
    }
}

void BaseCommandCharacter::ApplyChange(BaseEntity& entity, bool isDither, std::function<void()> change) {
    if (isDither) {
        entity.AddDitherAction(std::move(change));
    } else {
        change();
    }
}

}  // namespace Fennic::Velin
