/*
 * Registers the clip of a command with the sequence's preload set when the sequence is loaded,
 * once for each character target.
 */
#include "engine/commands/character/BaseCommandClip.h"

#include "engine/characters/data/DataAnimationCharaID.h"
#include "engine/core/sequences/SequenceReader.h"

namespace Fennic::Velin {

void BaseCommandClip::SetAnimationTargetEntityPrimaryIndex(int index) {
    // Only the first target changes, and an empty list stays empty.
    if (!TargetEntities.empty()) {
        TargetEntities.front().PrimaryIndex = index;
    }
}

void BaseCommandClip::PreloadClip(SequenceReader& reader, int characterIndex, MotionConst::MotionType type,
                                  const std::string& name) {
    // The owner depends on the name as well as the character, so a shared motion can be keyed to a
    // different id than the character's own.
    const int id = MotionConst::GetMotionOwnerID(AnimationCharaIDConverter::ConvertCharaID(characterIndex), name);
    reader.PreloadSet()->AddPreloadAnimationKey({{id, type, name}, ClipReference});
}

void BaseCommandClip::InternalOnSequenceLoadedEntity(SequenceReader& reader) {
    for (const ParamEntityTarget& target : TargetEntities) {
        if (target.Type == EntityTargetType::Character) {
            PreloadClip(reader, target.PrimaryIndex, MotionType, MotionName);
        }
    }
}

}  // namespace Fennic::Velin
