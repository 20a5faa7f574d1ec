// Commands for the timelines of a background, which its `BackgroundAddonTimeline` lists:
//
//     { "$type": "CommandTimelinePlayer", "TimelineIndex": 0 },
//     ...
//     { "$type": "CommandTimelineEscapeTo", "TimelineIndex": 0, "BranchNameFromLoop": "Home" },
//     { "$type": "CommandWaitTimeline", "TimelineIndex": 0 }
//
// Only timelines with the wrap mode `Hold` are waited for, and a skip does not shorten a wait that has begun. An index
// that names no timeline does nothing, with a warning. Where the background has no `BackgroundAddonTimeline`, the first
// and the last of these commands fail.
#pragma once

#include "engine/core/sequences/BaseCommand.h"
#include "host/objects/Ref.h"

#include <string>

namespace Host {
class TimelinePlayer;
}

namespace Fennic::Velin {

class BackgroundAddonTimeline;

class BaseCommandTimeline : public BaseCommand {
    HOST_TYPE(BaseCommandTimeline, BaseCommand, HOST_FIELD(TimelineIndex), HOST_FIELD(IsAnotherBackground),
              HOST_FIELD(SceneName))

public:
    int CommandVersion() const final { return 0; }

    /// Waits until the timeline is held at its end or stops. Ends at once for a missing timeline, and for one whose
    /// wrap mode is not `Hold`.
    static Host::Task<> WaitTimelineTask(const Host::Ref<Host::TimelinePlayer>& playable,
                                         Host::CancellationToken token);

    int TimelineIndex = 0;
    bool IsAnotherBackground = false;  // the background of the scene `SceneName` is meant, not the current one
    std::string SceneName;

protected:
    /// Both return the background's addon. When there is none, the first returns an empty reference, and the second
    /// throws `MissingComponentException`.
    Host::Ref<BackgroundAddonTimeline> FindTimelines() const;
    Host::Ref<BackgroundAddonTimeline> RequireTimelines() const;

    /// Returns the timeline at `TimelineIndex`. When there is none, logs a warning and returns an empty reference.
    Host::Ref<Host::TimelinePlayer> FindPlayable(const BackgroundAddonTimeline& timelines) const;
};

class CommandTimelinePlayer final : public BaseCommandTimeline {
    HOST_TYPE(CommandTimelinePlayer, BaseCommandTimeline, HOST_FIELD(TimelinePlayerType),
              HOST_FIELD(TimelinePlayerStartWithWaitFlag))

public:
    /// `Play` first waits until the background's films are ready.
    HOST_INNER_ENUM(TimelineType, Play, Stop, Pause, Resume)

    EnumTypeCommand CommandType() const override { return EnumTypeCommand::TimelinePlayer; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    TimelineType TimelinePlayerType = TimelineType::Play;
    bool TimelinePlayerStartWithWaitFlag = false;  // `Play` also waits for the timeline's end
};

/// Waits for the end of a timeline. A negative index, the default, waits for all timelines, even for those that were
/// never started.
class CommandWaitTimeline final : public BaseCommandTimeline {
    HOST_TYPE(CommandWaitTimeline, BaseCommandTimeline)

public:
    CommandWaitTimeline() { TimelineIndex = -1; }

    EnumTypeCommand CommandType() const override { return EnumTypeCommand::WaitTimeline; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;
};

/// Releases the loop of a `TimeControlTrack`. Does nothing when the background has no timelines.
class CommandTimelineEscapeTo final : public BaseCommandTimeline {
    HOST_TYPE(CommandTimelineEscapeTo, BaseCommandTimeline, HOST_FIELD(BranchNameFromLoop))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::TimelineEscapeTo; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    std::string BranchNameFromLoop;  // the label to jump to when the running loop next comes to its end
};

}  // namespace Fennic::Velin
