// Commands that let characters face something. This one has character 1 look the player in the eye:
//
//     { "$type": "CommandCharacterLookAt", "TargetEntities": [ { "Type": "Character", "PrimaryIndex": 1 } ],
//       "TargetLookAt": { "Type": "Player", "SecondaryIndex": 0 } }
#pragma once

#include "engine/commands/character/BaseCommandCharacter.h"
#include "engine/entities/ParamDuration.h"

namespace Fennic::Velin {

/// Moves only the gaze: the feet stay as they stand. Fails when the entity to look at is not there.
class CommandCharacterLookAt final : public BaseCommandCharacter {
    HOST_TYPE(CommandCharacterLookAt, BaseCommandCharacter, HOST_FIELD(TargetLookAt), HOST_FIELD(TransitionDuration),
              HOST_FIELD(BodyLookAtWeight), HOST_FIELD(NeckLookAtWeight), HOST_FIELD(HeadLookAtWeight),
              HOST_FIELD(EyeLookAtWeight), HOST_FIELD(TransitionWeightTime))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::CharacterLookAt; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    ParamEntityTarget TargetLookAt;  // with the type `World` or `None`, its `PrimaryIndex` is a preset from 0 to 8
    ParamDuration TransitionDuration;

    // How much each joint takes part, from 0 to 1, and the seconds in which it comes to that.
    float BodyLookAtWeight = 1;
    float NeckLookAtWeight = 1;
    float HeadLookAtWeight = 1;
    float EyeLookAtWeight = 1;
    float TransitionWeightTime = 1;
};

}  // namespace Fennic::Velin
