// The base of the commands that direct characters. They start a change and end at once: its fade runs on by itself,
// whatever becomes of the sequence. A hard skip passes over them, and so do they over targets that are no characters.
#pragma once

#include "engine/characters/MotionConst.h"
#include "engine/commands/entity/BaseCommandEntity.h"

#include <functional>
#include <string>

namespace Fennic::Velin {

class EntityCharacter;

class BaseCommandCharacter : public BaseCommandEntity {
    HOST_TYPE(BaseCommandCharacter, BaseCommandEntity)

public:
    int CommandVersion() const override { return 0; }

protected:
    /// The flags with which clips are preloaded.
    static constexpr ReferenceFlag ClipReference = ReferenceFlag::Referenced | ReferenceFlag::LoadRequested;

    /// The targeted characters that have a `CharaAnimController`, in the order of the list.
    Host::ScratchList<Host::Ref<EntityCharacter>> GetTargetedCharacters(const SequenceProcessor& processor) const;

    /// Has the motion's clip preloaded for every target of the type `Character`.
    void PreloadClip(SequenceReader& reader, MotionConst::MotionType type, const std::string& name) const;

    /// Makes the change now, or with `isDither` once the entity has faded out for it.
    static void ApplyChange(BaseEntity& entity, bool isDither, std::function<void()> change);
};

}  // namespace Fennic::Velin
