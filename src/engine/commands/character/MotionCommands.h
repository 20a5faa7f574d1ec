// Commands that switch what a character's body or face plays. Each has its clip preloaded with the sequence:
//
//     { "$type": "CommandCharacterMotion", "TargetEntities": [ { "Type": "Character", "PrimaryIndex": 1 } ],
//       "MotionName": "Wave" }
#pragma once

#include "engine/commands/character/BaseCommandCharacter.h"

#include <string>

namespace Fennic::Velin {

class CommandCharacterMotion final : public BaseCommandCharacter {
    HOST_TYPE(CommandCharacterMotion, BaseCommandCharacter, HOST_FIELD(MotionName), HOST_FIELD(MotionType),
              HOST_FIELD(IsInstantAnimation), HOST_FIELD(IsSkipAnimation), HOST_FIELD(IsDither),
              HOST_FIELD(IsOverrideBlendTime), HOST_FIELD(BlendTime), HOST_FIELD(m_showEditorSpecialMotionList))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::CharacterMotion; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    std::string MotionName;
    MotionConst::MotionType MotionType = MotionConst::MotionType::Motion;
    bool IsInstantAnimation = false;   // without a cross-fade
    bool IsSkipAnimation = false;      // straight to the motion's end
    bool IsDither = false;             // the character fades out for the switch
    bool IsOverrideBlendTime = false;  // the cross-fade takes `BlendTime` seconds instead of the character's own time
    float BlendTime = 0;

private:
    void InternalOnSequenceLoadedEntity(SequenceReader& reader) override {
        PreloadClip(reader, MotionType, MotionName);
    }

    bool m_showEditorSpecialMotionList = false;  // for authors
};

/// Always cross-fades. Fails for a face that is unknown.
class CommandCharacterExpression final : public BaseCommandCharacter {
    HOST_TYPE(CommandCharacterExpression, BaseCommandCharacter, HOST_FIELD(MotionName), HOST_FIELD(MotionType),
              HOST_FIELD(IsInstantAnimation), HOST_FIELD(IsSkipAnimation), HOST_FIELD(IsDither),
              HOST_FIELD(ShowSpecialMotionList))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::CharacterExpression; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    std::string MotionName;
    MotionConst::MotionType MotionType = MotionConst::MotionType::Facial;

    // For authors: playing reads none of these.
    bool IsInstantAnimation = false;
    bool IsSkipAnimation = false;
    bool IsDither = false;
    bool ShowSpecialMotionList = false;

private:
    void InternalOnSequenceLoadedEntity(SequenceReader& reader) override {
        PreloadClip(reader, MotionType, MotionName);
    }
};

}  // namespace Fennic::Velin
