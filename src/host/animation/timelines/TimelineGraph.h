// One run of a timeline: the behaviours that its tracks and clips have made for it.
#pragma once

#include "host/animation/timelines/Timeline.h"
#include "host/animation/timelines/TimelineBehaviour.h"

#include <memory>
#include <vector>

namespace Host {

class TimelinePlayer;

class TimelineGraph {
public:
    /// Has all behaviours made: for each track its mixer, those of the clips, and the mixer of its layers.
    TimelineGraph(TimelinePlayer& player, const Timeline& timeline);
    TimelineGraph(const TimelineGraph&) = delete;
    TimelineGraph& operator=(const TimelineGraph&) = delete;

    /// Ends all behaviours.
    ~TimelineGraph();

    TimelinePlayer& Player() const { return m_player; }

    /// Shows a moment of the timeline.
    void Process(double time, double length, const TimelineFrame& frame);

    /// Tells all that are active.
    void Pause();

private:
    using BehaviourPtr = std::shared_ptr<TimelineBehaviour>;

    /// A track as it was when the run began.
    struct Layer {
        std::vector<std::shared_ptr<TimelineClip>> clips;
        std::vector<bool> isActive;
        BehaviourPtr mixer;
        TimelineNode node;  // an input for each clip
    };
    /// A track with all its layers.
    struct Group {
        std::string name;
        std::vector<Layer> layers;
        BehaviourPtr mixer;
        TimelineNode node;  // an input for each layer
    };

    BehaviourPtr Begin(BehaviourPtr behaviour);
    Layer MakeLayer(TimelineTrack& track);
    void ProcessClips(Layer& layer, const TimelineFrame& frame, const TimelineBound& bound);

    /// Clips before their mixer, that before the one of the layers.
    void Tell(void (TimelineBehaviour::*hook)(), bool onlyActive = false) const;

    TimelinePlayer& m_player;
    std::vector<Group> m_groups;
    bool m_isPaused = true;
};

}  // namespace Host
