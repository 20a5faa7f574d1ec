// What one layer of a chart does in one animator: the state that it is in, and perhaps the next one, which fades in.
#pragma once

#include "host/animation/states/StatePlay.h"

#include <optional>
#include <string>
#include <vector>

namespace Host {

/// What happened in a step, to be told when all poses are written.
struct StateNews {
    struct Exit {
        int layer;
        std::string state;  // "Layer.State"
    };
    std::vector<ClipEvent> events;
    std::vector<Exit> exits;
    std::vector<int> usedParameters;  // by the transitions that were taken
};

class StateLayer {
public:
    explicit StateLayer(int index) : m_index(index) {}

    /// The one that it is in; of no state while the animator is off.
    const StatePlay& Current() const { return m_current; }

    /// The one that fades in; else of no state.
    const StatePlay& Next() const { return m_next; }

    /// Asks for a state, from the next step on. Without a time it goes on if it is the current one.
    void Ask(int state, std::optional<double> time) { m_request = {state, time}; }
    bool IsAsked() const { return m_request.has_value(); }

    /// Into the chart's first state.
    void Start(const StateChart::Layer& chart);

    /// Out of all states, without telling anybody.
    void Stop();

    void Advance(double seconds, const StateChart::Layer& chart, const StateInputs& inputs, StateNews& news);

    /// On a worker.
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
    double m_fade = 0;  // how long the fade takes, and has taken
    double m_faded = 0;
    std::optional<Request> m_request;
};

}  // namespace Host
