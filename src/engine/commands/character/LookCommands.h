// Commands that make characters look at something or turn to it. Here character 1 looks the player in the eye:
//
//     { "$type": "CommandCharacterLookAt", "TargetEntities": [ { "Type": "Character", "PrimaryIndex": 1 } ],
//       "TargetLookAt": { "Type": "Player", "SecondaryIndex": 0 } }
#pragma once

#include "engine/commands/character/BaseCommandCharacter.h"
#include "engine/entities/ParamDuration.h"

namespace Fennic::Velin {

/// Moves only the gaze: the feet stay as they stand.
class CommandCharacterLookAt final : public BaseCommandCharacter {
    HOST_TYPE(CommandCharacterLookAt, BaseCommandCharacter, HOST_FIELD(TargetLookAt), HOST_FIELD(TransitionDuration),
              HOST_FIELD(BodyLookAtWeight), HOST_FIELD(NeckLookAtWeight), HOST_FIELD(HeadLookAtWeight),
              HOST_FIELD(EyeLookAtWeight), HOST_FIELD(TransitionWeightTime))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::CharacterLookAt; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    ParamEntityTarget TargetLookAt;  // when it is nowhere, as with the type `World`, its `PrimaryIndex` is a preset:
                                     // 0 looks straight ahead, and 1 to 8 look aside, clockwise from above
    ParamDuration TransitionDuration;

    // How much each joint takes part, from 0 to 1, and the seconds in which the weights get there.
    float BodyLookAtWeight = 1;
    float NeckLookAtWeight = 1;
    float HeadLookAtWeight = 1;
    float EyeLookAtWeight = 1;
    float TransitionWeightTime = 1;
};

/// Turns the whole character towards the player or a target. It steps round with a turn motion if it has one, and
/// keeps still for less than 15 degrees. Without one, and beyond 160 degrees, it fades out for the turn, as all other
/// entities do.
class CommandLookToTargetCharacter final : public BaseCommandCharacter {
    HOST_TYPE(CommandLookToTargetCharacter, BaseCommandCharacter, HOST_FIELD(AnyTarget), HOST_FIELD(DestinationEntity))

public:
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    /// Returns the horizontal angle from the entity's forward direction to the target: from -180 to 180 degrees,
    /// positive to the right. An empty target means the player; one straight above or below gives 0.
    static float CalculateLookDegree(const BaseEntity& entity, const Host::Ref<Host::Transform>& target);

    bool AnyTarget = false;  // turns to `DestinationEntity` if that is there; otherwise to the player
    ParamEntityTarget DestinationEntity;

private:
    void InternalOnSequenceLoadedEntity(SequenceReader& reader) override;
};

}  // namespace Fennic::Velin
