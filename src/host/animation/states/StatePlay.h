// One state of a chart while it plays in one animator: how far it is, and the clips that show it.
#pragma once

#include "host/animation/clips/ClipSampler.h"
#include "host/animation/states/StateChart.h"

#include <span>
#include <vector>

namespace Host {

class ClipSlots;

/// What all states of one animator work with.
struct StateInputs {
    Puppet* puppet;  // null while something else shows the pose
    const ClipSlots& slots;
    std::span<const float> parameters;
};

class StatePlay {
public:
    /// Of no state.
    StatePlay() = default;
    StatePlay(int state, double time) : m_state(state), m_time(time) {}

    int State() const { return m_state; }
    bool IsPlaying() const { return m_state != StateChart::None; }

    /// Normalised: 1 at the first end, and on from there.
    double Time() const { return m_time; }
    float Length() const { return m_length; }
    bool Loops() const { return m_loops; }

    /// Adds the events that it passes. The first time that any seconds pass, it still shows its first moment.
    /// False until it has shown that for a whole step.
    bool Advance(double seconds, const StateChart::State& state, const StateInputs& inputs,
                 std::vector<ClipEvent>& events);

    /// On a worker: writes its clips over the pose.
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
