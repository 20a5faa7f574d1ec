/*
 * Runs one layer of a chart step by step: a waiting request is applied first, then the current
 * state advances, then a running fade goes on or a transition is chosen. Exits, clip events and
 * the tested parameters are collected in the `StateNews` that the caller passes in. `Start` has to
 * come before `Advance`, because the current state's index is used to look it up in the chart.
 */
#include "host/animation/states/StateLayer.h"

#include "host/base/Scratch.h"
#include "host/frame/Clock.h"

#include <algorithm>

namespace Host {
namespace {

bool Holds(const StateChart::Condition& condition, std::span<const float> parameters) {
    using Test = StateChart::Condition::Test;
    const float value = parameters[condition.parameter];
    switch (condition.test) {
        case Test::Equal:
            return value == condition.value;
        case Test::NotEqual:
            return value != condition.value;
        case Test::Less:
            return value < condition.value;
        case Test::LessOrEqual:
            return value <= condition.value;
        case Test::Greater:
            return value > condition.value;
        case Test::GreaterOrEqual:
            return value >= condition.value;
    }
    return false;
}

}  // namespace

// Leaves a waiting request in place, so one made before the start is taken in the first step.
void StateLayer::Start(const StateChart::Layer& chart) {
    m_current = StatePlay(chart.start, 0);
    m_next = {};
}

void StateLayer::Stop() {
    m_current = {};
    m_next = {};
    m_request.reset();
}

void StateLayer::Advance(double seconds, const StateChart::Layer& chart, const StateInputs& inputs, StateNews& news) {
    const auto advance = [&](StatePlay& play) {
        return play.Advance(seconds, chart.states[play.State()], inputs, news.events);
    };
    TakeRequest(chart, news);
    // A newly entered state returns false here, so no transition can leave it before its first
    // moment has been shown.
    const bool wasSeen = advance(m_current);
    if (m_next.IsPlaying()) {
        m_faded += seconds;
        advance(m_next);
    } else if (const auto* const transition = wasSeen ? Choose(chart, inputs.parameters) : nullptr) {
        for (const auto& condition : transition->when) {
            news.usedParameters.push_back(condition.parameter);
        }
        m_fade = transition->fade;
        m_faded = 0;
        m_next = StatePlay(transition->to, 0);
        advance(m_next);
    }
    // A fade of 0 ends in the step that takes the transition. A fade of 0.1 with steps of 0.05
    // ends two steps later.
    if (m_next.IsPlaying() && m_faded >= m_fade - Clock::Tolerance) {
        // Must come before the exchange, because it reads the path of the state being left from
        // `m_current`.
        Leave(chart, news);
        m_current = std::exchange(m_next, {});
    }
}

void StateLayer::TakeRequest(const StateChart::Layer& chart, StateNews& news) {
    const auto request = std::exchange(m_request, std::nullopt);
    if (!request) {
        return;
    }
    // A request cuts off a running fade, even if it asks for the current state. The state that was
    // fading in reports no exit.
    m_next = {};
    const bool isCurrent = request->state == m_current.State();
    if (!isCurrent) {
        Leave(chart, news);
    }
    if (!isCurrent || request->time) {
        m_current = StatePlay(request->state, request->time.value_or(0));
    }
}

void StateLayer::Leave(const StateChart::Layer& chart, StateNews& news) const {
    news.exits.push_back({m_index, chart.states[m_current.State()].path});
}

const StateChart::Transition* StateLayer::Choose(const StateChart::Layer& chart,
                                                 std::span<const float> parameters) const {
    const int state = m_current.State();
    // The first match in chart order wins. A transition from any state skips its own target, which
    // would otherwise restart again and again while the conditions hold.
    const auto found = std::ranges::find_if(chart.transitions, [&](const StateChart::Transition& each) {
        return (each.from == StateChart::None ? each.to != state : each.from == state) &&
               (!each.at || m_current.Time() >= *each.at - Clock::Tolerance) &&
               std::ranges::all_of(each.when, [&](const auto& condition) { return Holds(condition, parameters); });
    });
    return found == chart.transitions.end() ? nullptr : &*found;
}

void StateLayer::Show(PuppetPose& pose, PoseKind kind) {
    if (!m_next.IsPlaying()) {
        m_current.Show(pose, kind);
        return;
    }
    Scratch<PuppetPose> next(pose);
    m_next.Show(next, kind);
    m_current.Show(pose, kind);
    // `Advance` ends a fade once `m_faded` reaches `m_fade`, so the divisor is above 0 here. After
    // 0.05 of 0.1 seconds the factor is 0.5.
    Mix(pose, next, static_cast<float>(m_faded / m_fade));
}

}  // namespace Host
