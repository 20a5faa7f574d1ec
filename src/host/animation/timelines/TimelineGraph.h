// One run of a timeline: creates the behaviours of its tracks and clips, calls them in each frame, and ends them.
#pragma once

#include "host/animation/timelines/Timeline.h"
#include "host/animation/timelines/TimelineBehaviour.h"

#include <memory>
#include <vector>

namespace Host {

class TimelinePlayer;

class TimelineGraph {
public:
    /// Creates all behaviours: for each track its mixer, those of its clips, and the mixer of its layers.
    TimelineGraph(TimelinePlayer& player, const Timeline& timeline);
    TimelineGraph(const TimelineGraph&) = delete;
    TimelineGraph& operator=(const TimelineGraph&) = delete;

    /// Stops and destroys all behaviours.
    ~TimelineGraph();

    TimelinePlayer& Player() const { return m_player; }

    /// Calls the behaviours for the given time of the timeline, in seconds.
    void Process(double time, double length, const TimelineFrame& frame);

    /// Calls `OnPaused` on all active behaviours.
    void Pause();

private:
    using BehaviourPtr = std::shared_ptr<TimelineBehaviour>;

    /// A track as it was when the run began.
    struct Layer {
        std::vector<std::shared_ptr<TimelineClip>> clips;
        std::vector<bool> isActive;
        BehaviourPtr mixer;
        TimelineNode node;  // has one input for each clip
    };
    /// A track with all its layers.
    struct Group {
        std::string name;
        std::vector<Layer> layers;
        BehaviourPtr mixer;
        TimelineNode node;  // has one input for each layer
    };

    BehaviourPtr Begin(BehaviourPtr behaviour);
    Layer MakeLayer(TimelineTrack& track);
    void ProcessClips(Layer& layer, const TimelineFrame& frame, const TimelineBound& bound);

    /// Calls a hook on all behaviours: clips first, then the track's mixer, then the layer mixer. `onlyActive` skips
    /// clips that do not play now.
    void Tell(void (TimelineBehaviour::*hook)(), bool onlyActive = false) const;

    TimelinePlayer& m_player;
    std::vector<Group> m_groups;
    bool m_isPaused = true;
};

}  // namespace Host
