// Commands that trigger an entity's own actions, animator parameters, animation clips and timelines.
//
//     {"$type": "CommandEntityTimeline", "TargetEntities": [{"Type": "PropScene"}], "PlayMode": "Play",
//      "IsWaitWhilePlay": true}
//
// All but the timeline command end at once, and ignore entities that lack the component they need.
#pragma once

#include "engine/commands/entity/BaseCommandEntity.h"
#include "engine/entities/ParamAnimator.h"

#include <string>

namespace Fennic::Velin {

/// Triggers one action of each entity's `EntityAddonActions`.
class CommandEntityAction final : public BaseCommandEntity {
    HOST_TYPE(CommandEntityAction, BaseCommandEntity, HOST_FIELD(TargetActionIndex), HOST_FIELD(TargetActionName))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::EntityAction; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    int TargetActionIndex = 0;  // used only while the name is empty
    std::string TargetActionName;
};

/// Sets a parameter of the first `StateAnimator` on or below each entity, including those on inactive objects.
class CommandEntityAnimatorParam final : public BaseCommandEntity {
    HOST_TYPE(CommandEntityAnimatorParam, BaseCommandEntity, HOST_FIELD(Param))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    ParamAnimator Param;
};

/// Switches props to another clip of their `EntityPropAnimationAddon`.
class CommandEntityPropAnimation final : public BaseCommandEntity {
    HOST_TYPE(CommandEntityPropAnimation, BaseCommandEntity, HOST_FIELD(MotionIndex), HOST_FIELD(IsInstantAnimation),
              HOST_FIELD(IsSkipAnimation), HOST_FIELD(IsDither))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::EntityPropAnimation; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    int MotionIndex = 0;
    bool IsInstantAnimation = false;  // switches without a cross-fade
    bool IsSkipAnimation = false;     // switches without a cross-fade to the end of the clip
    bool IsDither = false;            // the prop fades out for the switch, and in again
};

/// Plays, stops, pauses or resumes one timeline of each entity, one entity after the other. Fails with
/// `MissingComponentException` at the first entity without an `EntityAddonTimeline`. An index without a timeline does
/// nothing.
///
/// A wait that begins after the timeline has stopped lasts until it has played again. So give a timeline that may be
/// over by then the wrap mode `Hold`: it stays at its end, and the wait ends at once.
class CommandEntityTimeline final : public BaseCommandEntity {
    HOST_TYPE(CommandEntityTimeline, BaseCommandEntity, HOST_FIELD(TimelineIndex), HOST_FIELD(IsSetBranchName),
              HOST_FIELD(TargetBranchName), HOST_FIELD(PlayMode), HOST_FIELD(IsWaitWhilePlay))

public:
    /// `Play` first waits until the entity's films are ready.
    HOST_INNER_ENUM(PlayModeType, Nothing, Play, Stop, Pause, Resume)

    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    int TimelineIndex = 0;
    bool IsSetBranchName = false;  // first tells the timeline's time-control track which branch to take
    std::string TargetBranchName;
    PlayModeType PlayMode = PlayModeType::Nothing;
    bool IsWaitWhilePlay = false;  // waits for the timeline's end, unless the mode is `Stop`; no skip ends that wait

private:
    Host::Task<> WorkTimelineAsync(Host::Ref<BaseEntity> entity, Host::CancellationToken token) const;
};

}  // namespace Fennic::Velin
