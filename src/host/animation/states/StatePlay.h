// One state of a chart while it plays in one animator: its time, and the clips that it samples.
#pragma once

#include "host/animation/clips/ClipSampler.h"
#include "host/animation/states/StateChart.h"

#include <span>
#include <vector>

namespace Host {

class ClipSlots;

/// The data that all states of one animator share.
struct StateInputs {
    Puppet* puppet;  // null while an `AnimationGraph` supplies the pose
    const ClipSlots& slots;
    std::span<const float> parameters;
};

class StatePlay {
public:
    /// No state: `IsPlaying` is false.
    StatePlay() = default;
    StatePlay(int state, double time) : m_state(state), m_time(time) {}

    int State() const { return m_state; }
    bool IsPlaying() const { return m_state != StateChart::None; }

    /// The normalised time: 1 is the end of the clip, and it counts on from there.
    double Time() const { return m_time; }
    float Length() const { return m_length; }
    bool Loops() const { return m_loops; }

    /// Advances the time and appends the events that are passed. The first step with `seconds` above 0 still shows the
    /// first moment, and returns false; later steps return true.
    bool Advance(double seconds, const StateChart::State& state, const StateInputs& inputs,
                 std::vector<ClipEvent>& events);

    /// Worker: writes the state's clips over what `pose` already holds.
    void Show(PuppetPose& pose, PoseKind kind);

private:
    struct Source {
        ClipSampler clip;
        float weight = 1;
    };

    void TakeClips(const StateChart::State& state, const StateInputs& inputs);
    void Weigh(const StateChart::State& state, std::span<const float> parameters);
    void WeighNeighbours(const std::vector<StateChart::Motion>& motions, float value);
    void WeighByDistance(const std::vector<StateChart::Motion>& motions, const glm::vec2& value);
    void Measure();

    int m_state = StateChart::None;
    bool m_isNew = true;
    bool m_loops = false;
    float m_length = 0;
    double m_time = 0;
    std::vector<Source> m_sources;
};

}  // namespace Host
