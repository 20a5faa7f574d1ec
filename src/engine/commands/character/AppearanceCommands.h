// Commands that change how a character is presented: its render mode, the name that it shows, and where it is heard.
//
//     { "$type": "CommandCharacterChangeName", "TargetEntityPrimaryIndex": 1, "SourceEntityPrimaryIndex": 4 },
//     ...
//     { "$type": "CommandCharacterChangeName", "TargetEntityPrimaryIndex": 1, "IsClear": true }
//
// A borrowed name or voice is never saved. It lasts until it is cleared or replaced, or until the next node.
#pragma once

#include "engine/commands/character/BaseCommandCharacter.h"
#include "engine/core/VelinDefine.h"
#include "engine/entities/looks/AddonRendererHoloComponent.h"

namespace Fennic::Velin {

/// Switches the render mode of every target that has a renderer addon, be it a character or not.
class CommandCharacterChangeMaterial final : public BaseCommandCharacter {
    HOST_TYPE(CommandCharacterChangeMaterial, BaseCommandCharacter, HOST_FIELD(RenderMode), HOST_FIELD(GlitchMode))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::CharacterChangeMaterial; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    ObjectRenderMode RenderMode = ObjectRenderMode::Dither;

    /// When the entity glitches. Used only by the render modes `Holo` and `DitherOutlineGlitch`.
    AddonRendererHoloComponent::Mode GlitchMode = AddonRendererHoloComponent::Mode::None;
};

class CommandCharacterChangeName final : public BaseCommand {
    HOST_TYPE(CommandCharacterChangeName, BaseCommand, HOST_FIELD(TargetEntityPrimaryIndex),
              HOST_FIELD(SourceEntityPrimaryIndex), HOST_FIELD(IsClear))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::CharacterChangeName; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    int TargetEntityPrimaryIndex = 0;   // the character whose name changes
    int SourceEntityPrimaryIndex = -1;  // the character whose name it shows; -1 for its own
    bool IsClear = false;               // it shows its own name again
};

class CommandCharacterChangeVoicePivot final : public BaseCommand {
    HOST_TYPE(CommandCharacterChangeVoicePivot, BaseCommand, HOST_FIELD(TargetEntityPrimaryIndex),
              HOST_FIELD(SourceEntity), HOST_FIELD(IsClear))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::CharacterChangeVoicePivot; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    int TargetEntityPrimaryIndex = 0;  // the character whose voice moves
    ParamEntityTarget SourceEntity;    // where it plays; resolved for each line, also after this sequence has gone
    bool IsClear = false;              // it plays at its usual place again
};

}  // namespace Fennic::Velin
