// A timeline track whose clips are named sections that loop, branch and jump. This one repeats "Round" until somebody
// calls `SetBranchName("Home")`:
//
//     { "$type": "TimeControlTrack", "clips": [
//         { "start": 1, "duration": 2, "content": { "Type": "Loop", "MarkerLabel": "Round" } },
//         { "start": 4, "duration": 2, "content": { "Type": "Marker", "MarkerLabel": "Home" } } ] }
//
// A section acts when the play head has passed its end, so one that jumps must end before its timeline does. A clip
// without a label, or with that of an earlier clip, is no section. A jump to an unknown label does not happen.
//
// The branch name lasts until the timeline is stopped. Stop one that is held at its end before playing it again, or its
// loop does not repeat.
#pragma once

#include "host/animation/timelines/Timeline.h"
#include "host/animation/timelines/TimelineBehaviour.h"
#include "host/objects/types/Enum.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Fennic::Velin {

class TimeControlMixerBehaviour;

/// The action of one section, in one run of the timeline.
class TimeControlBehaviour final : public Host::TimelineBehaviour {
    HOST_TYPE(TimeControlBehaviour, void, HOST_FIELD(Type), HOST_FIELD(markerToJumpTo))

public:
    HOST_INNER_ENUM(ActionType,
                    Marker,    // only a place to jump to
                    Loop,      // repeats until the branch name is set; one that lies before that branch jumps to it
                    Branch,    // always jumps to its default target
                    FlagJamp)  // jumps to its default target, unless the branch name is set while it plays

    /// Called while the play head is in the section. Only the first call has an effect.
    void OnBegin(TimeControlMixerBehaviour& mixer);

    /// Called when the play head has passed the section's end.
    void OnEnd(const TimeControlMixerBehaviour& mixer) const;

    // Its clip sets both.
    ActionType Type = ActionType::Marker;
    std::string markerToJumpTo;

private:
    std::optional<double> JumpTime(const TimeControlMixerBehaviour& mixer) const;

    bool isInit = false;
};

/// Follows the play head from section to section.
class TimeControlMixerBehaviour final : public Host::TimelineBehaviour {
public:
    struct Section {
        std::string label;
        double start = 0;  // seconds
        double end = 0;
        std::size_t input = 0;  // its clip's place among the mixer's inputs
    };

    void ProcessFrame(const Host::TimelineNode& node, const Host::TimelineFrame& frame,
                      const Host::TimelineBound& bound) override;

    /// Returns the section with this label, or null for an unknown label.
    const Section* FindSection(const std::string& label) const;

    /// Whether the section `name` ends before that of `TargetWhenLoop` starts.
    bool IsSkipTimeSituation(const std::string& name) const;

    std::vector<Section> ClipTimes;  // in the order of the clips
    std::string TargetWhenLoop;      // where the running loop or flag jump goes at its end

private:
    const Section* _currentClip = nullptr;  // null between sections
};

class TimeControlClip final : public Host::TimelineContent {
    HOST_TYPE(TimeControlClip, Host::TimelineContent, HOST_FIELD(m_template), HOST_FIELD(Type), HOST_FIELD(MarkerLabel),
              HOST_FIELD(DefaultTarget))

public:
    std::shared_ptr<Host::TimelineBehaviour> CreatePlayable(Host::TimelineGraph& graph,
                                                            Host::SceneObject& owner) override;

    TimeControlBehaviour m_template;
    TimeControlBehaviour::ActionType Type = TimeControlBehaviour::ActionType::Marker;
    std::string MarkerLabel;
    std::string DefaultTarget;  // the label to which a `Branch` or a `FlagJamp` goes
};

class TimeControlTrack final : public Host::TimelineTrack {
    HOST_TYPE(TimeControlTrack, Host::TimelineTrack)

public:
    /// Names the section to which the running loop or flag jump goes at its end. While the timeline is stopped, the
    /// name is kept for its next run alone.
    void SetBranchName(std::string branchName);

    std::string_view ContentType() const override { return "TimeControlClip"; }
    std::shared_ptr<Host::TimelineBehaviour> CreateTrackMixer(Host::TimelineGraph& graph, Host::SceneObject& owner,
                                                              int inputCount) override;

private:
    std::weak_ptr<TimeControlMixerBehaviour> _behaviour;  // exists from play to stop
    std::string m_pendingBranchName;
};

}  // namespace Fennic::Velin
