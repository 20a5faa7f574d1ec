// Commands that play motions on characters, props and the player's avatar, and set the weights of their extra layers:
//
//     { "$type": "CommandCharacterMotion", "TargetEntities": [ { "Type": "Character", "PrimaryIndex": 1 } ],
//       "MotionName": "Wave" }
#pragma once

#include "engine/commands/character/BaseCommandClip.h"

namespace Fennic::Velin {

class CommandCharacterMotion final : public BaseCommandClip {
    HOST_TYPE(CommandCharacterMotion, BaseCommandClip, HOST_FIELD(IsOverrideBlendTime), HOST_FIELD(BlendTime),
              HOST_FIELD(m_showEditorSpecialMotionList))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::CharacterMotion; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    bool ShowEditorSpecialMotionList() const override { return m_showEditorSpecialMotionList; }
    void SetShowEditorSpecialMotionList(bool isShown) override { m_showEditorSpecialMotionList = isShown; }

    bool IsOverrideBlendTime = false;  // the cross-fade takes `BlendTime` seconds instead of the character's own time
    float BlendTime = 0;

private:
    bool m_showEditorSpecialMotionList = false;  // read only by editors
};

/// Changes a character's facial expression. It always cross-fades and ignores the three flags of its base. An unknown
/// expression fails.
class CommandCharacterExpression final : public BaseCommandClip {
    HOST_TYPE(CommandCharacterExpression, BaseCommandClip, HOST_FIELD(ShowSpecialMotionList))

public:
    CommandCharacterExpression() { MotionType = MotionConst::MotionType::Facial; }

    EnumTypeCommand CommandType() const override { return EnumTypeCommand::CharacterExpression; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    bool ShowEditorSpecialMotionList() const override { return ShowSpecialMotionList; }
    void SetShowEditorSpecialMotionList(bool isShown) override { ShowSpecialMotionList = isShown; }

    bool ShowSpecialMotionList = false;  // read only by editors
};

/// Plays a motion on each targeted `EntityAnimProp`, which looks the clip up under its own animation id.
class CommandPropMotion final : public BaseCommandClip {
    HOST_TYPE(CommandPropMotion, BaseCommandClip, HOST_FIELD(TargetMotionSet),
              HOST_FIELD(m_showEditorSpecialMotionList))

public:
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    int AnimationTargetEntityPrimaryIndex() const override { return TargetMotionSet.PrimaryIndex; }
    void SetAnimationTargetEntityPrimaryIndex(int index) override { TargetMotionSet.PrimaryIndex = index; }
    bool ShowEditorSpecialMotionList() const override { return m_showEditorSpecialMotionList; }
    void SetShowEditorSpecialMotionList(bool isShown) override { m_showEditorSpecialMotionList = isShown; }

    ParamEntityTarget TargetMotionSet;  // its `PrimaryIndex` is the character whose clip is preloaded

private:
    void InternalOnSequenceLoadedEntity(SequenceReader& reader) override {
        PreloadClip(reader, TargetMotionSet.PrimaryIndex, MotionType, MotionName);
    }

    bool m_showEditorSpecialMotionList = false;  // read only by editors
};

/// Plays a motion on the arms of the avatar that the player wears, if any. The targets only steer the preload.
class CommandAvatarMotion final : public BaseCommandClip {
    HOST_TYPE(CommandAvatarMotion, BaseCommandClip, HOST_FIELD(TargetEntityPrimaryIndex),
              HOST_FIELD(ShowSpecialMotionList))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::AvatarMotion; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    bool ShowEditorSpecialMotionList() const override { return ShowSpecialMotionList; }
    void SetShowEditorSpecialMotionList(bool isShown) override { ShowSpecialMotionList = isShown; }

    // Both are read only by editors.
    int TargetEntityPrimaryIndex = 0;
    bool ShowSpecialMotionList = false;
};

/// Switches a character's additional layer on or off. The character always fades out for it.
class CommandCharacterAdditionalMotion final : public BaseCommandCharacter {
    HOST_TYPE(CommandCharacterAdditionalMotion, BaseCommandCharacter, HOST_FIELD(IsAdditionalInstantTransition),
              HOST_FIELD(IsUseMorph))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::CharacterAdditionalMotion; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    bool IsAdditionalInstantTransition = false;  // the layer's weight jumps instead of fading
    bool IsUseMorph = false;                     // sets the layer's weight to 100, otherwise to 0
};

/// Sets the weights of the sway and idle layers, from 0 to 1. An animated prop has only the idle layer.
class CommandCharacterSwayMotion final : public BaseCommandEntity {
    HOST_TYPE(CommandCharacterSwayMotion, BaseCommandEntity, HOST_FIELD(IsSwayInstantTransition),
              HOST_FIELD(SwayTransitionWeight), HOST_FIELD(IsIdleInstantTransition), HOST_FIELD(IdleTransitionWeight))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::CharacterSwayMotion; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    bool IsSwayInstantTransition = false;  // the weight jumps instead of fading
    float SwayTransitionWeight = 0;
    bool IsIdleInstantTransition = false;
    float IdleTransitionWeight = 0;
};

}  // namespace Fennic::Velin
