// One layer of a state chart as it runs in one animator: its current state and, during a transition, the next one,
// which fades in.
#pragma once

#include "host/animation/states/StatePlay.h"

#include <optional>
#include <string>
#include <vector>

namespace Host {

/// The events and state exits of one step. They are published after all poses are written.
struct StateNews {
    struct Exit {
        int layer;
        std::string state;  // "Layer.State"
    };
    std::vector<ClipEvent> events;
    std::vector<Exit> exits;
    std::vector<int> usedParameters;  // tested by the transitions that were taken; their triggers are reset
};

class StateLayer {
public:
    explicit StateLayer(int index) : m_index(index) {}

    /// The current state. Does not play while the animator is off.
    const StatePlay& Current() const { return m_current; }

    /// The state that is fading in. Does not play while there is no transition.
    const StatePlay& Next() const { return m_next; }

    /// Requests a state for the next step. Without a normalised time, it continues if it is already the current state.
    void Ask(int state, std::optional<double> time) { m_request = {state, time}; }
    bool IsAsked() const { return m_request.has_value(); }

    /// Enters the layer's start state.
    void Start(const StateChart::Layer& chart);

    /// Leaves all states without reporting an exit.
    void Stop();

    void Advance(double seconds, const StateChart::Layer& chart, const StateInputs& inputs, StateNews& news);

    /// Worker: writes the layer's pose over what `pose` already holds.
    void Show(PuppetPose& pose, PoseKind kind);

private:
    struct Request {
        int state;
        std::optional<double> time;
    };

    void TakeRequest(const StateChart::Layer& chart, StateNews& news);
    void Leave(const StateChart::Layer& chart, StateNews& news) const;
    const StateChart::Transition* Choose(const StateChart::Layer& chart, std::span<const float> parameters) const;

    int m_index;
    StatePlay m_current;
    StatePlay m_next;
    double m_fade = 0;  // length of the fade, and how much of it has passed, in seconds
    double m_faded = 0;
    std::optional<Request> m_request;
};

}  // namespace Host
