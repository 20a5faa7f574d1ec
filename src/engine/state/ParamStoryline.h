// One node of the story: the sequence to play, how it is played, and which node follows each of its results.
#pragma once

#include "engine/core/VelinDefine.h"
#include "engine/core/data/MergeableData.h"
#include "host/objects/types/Type.h"

#include <memory>
#include <string>
#include <vector>

namespace Fennic::Velin {

/// A node plays its sequence, or loads one scene and waits until something in it ends the node.
HOST_ENUM(StoryProcessModeType, Invalid = -1, SequenceBased, SceneBased)

HOST_ENUM(DayType, Invalid, Day1, Day2, Day3, Day4, Day5, Day6, Day7)
HOST_ENUM(TimeZone, Invalid, Morning, Noon, Afternoon, Night, Midnight)

class ParamStoryline : public IMergeableDataParam {
    HOST_TYPE(ParamStoryline, void, HOST_FIELD(SequenceIndex), HOST_FIELD(KeyName), HOST_FIELD(Status),
              HOST_FIELD(StoryProcessMode), HOST_FIELD(TargetScene), HOST_FIELD(TargetDayType),
              HOST_FIELD(TargetTimeZone), HOST_FIELD(SpawnIndex), HOST_FIELD(BackgroundIndex), HOST_FIELD(InputValue),
              HOST_FIELD(NextTarget))

public:
    /// Creates a node for a sequence that is in no table. No other node follows it.
    static std::shared_ptr<ParamStoryline> CreateEmpty(int index);

    int MergeIndex() const override { return SequenceIndex; }

    /// Whether no node follows this result.
    bool IsEndOfStory(int returnValue) const;

    /// Returns the index of the node that follows this result; -1 if the story ends. Authors may also name -1
    /// themselves.
    int GetNextSequenceIndex(int returnValue) const;

    /// Returns the first result that leads to the sequence; -1 if none does.
    int FindIndexInNextTarget(int sequenceID) const;

    int SequenceIndex = 0;
    std::string KeyName;
    DataStatusType Status = DataStatusType::FromEditor;
    StoryProcessModeType StoryProcessMode = StoryProcessModeType::SequenceBased;
    std::string TargetScene;  // of a `SceneBased` node, unless the saved location names another
    DayType TargetDayType = DayType::Invalid;
    TimeZone TargetTimeZone = TimeZone::Invalid;
    int SpawnIndex = 0;
    int BackgroundIndex = 0;  // which of the sequence's scenes becomes the active one
    int InputValue = 0;
    std::vector<int> NextTarget;  // indexed by result
};

}  // namespace Fennic::Velin
