// Components that let a scene react to the story without code. They evaluate a value once the engine is ready, or in
// each frame, and invoke their authored events whenever it has changed.
//
//     "$components": [{"$type": "StateWatcherCondition", "m_evaluateInLoop": true,
//                      "m_evaluateCondition": {"Comparisons": [...]},
//                      "m_eventOnEvaluateChanged": [{"to": "#lamp", "call": "SetEnabled", "pass": true}]}]
//
// The first result always counts as a change. The evaluation in each frame pauses while the component is disabled or
// inactive.
#pragma once

#include "engine/core/values/ParamConditions.h"
#include "engine/core/values/ParamVelinValueTarget.h"
#include "host/frame/FramePoint.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/streams/Stream.h"

#include <optional>
#include <string>

namespace Fennic::Velin {

class ISequenceProcessorSource;

template <class T>
class BaseStateWatcher : public Host::Component {
    HOST_TYPE(BaseStateWatcher, Host::Component, HOST_FIELD(m_processorSource), HOST_FIELD(m_evaluateOnStart),
              HOST_FIELD(m_delayStartEvaluate), HOST_FIELD(m_evaluateInLoop), HOST_FIELD(m_timingEvaluate),
              HOST_FIELD(m_eventOnEvaluateChanged), HOST_OPERATION(ForceEvaluate))

public:
    /// The last result; false or 0 before the first evaluation.
    T Value() const { return m_value.value_or(T()); }
    bool IsEvaluatedOnce() const { return m_value.has_value(); }

    /// For the debug screen: "True", "12", or "(N/A)" before the first result.
    std::string ValueLabel() const;

    Host::Observable<T> OnEvaluateChangedAsObObservable() { return m_eventOnEvaluateChanged.AsObservable(); }

    /// Evaluates now and returns the result. With `isForce`, the events are invoked even if the result is unchanged.
    T Evaluate(bool isForce);
    void ForceEvaluate() { Evaluate(true); }
    bool IsValueChanged(T result) const { return m_value != result; }

protected:
    void OnStarted() override;

    virtual T InternalEvaluate(SequenceProcessor* processor) = 0;

private:
    Host::Task<> EvaluateAsync();

    Host::Ref<ISequenceProcessorSource> m_processorSource;
    bool m_evaluateOnStart = true;
    bool m_delayStartEvaluate = false;  // waits one frame before the first evaluation
    bool m_evaluateInLoop = false;      // evaluates in each frame, not only at the start
    int m_timingEvaluate = static_cast<int>(Host::FramePoint::PreUpdate);  // the `FramePoint` of the evaluations
    Host::AuthoredEvent<T> m_eventOnEvaluateChanged;
    std::optional<T> m_value;
};

extern template class BaseStateWatcher<bool>;
extern template class BaseStateWatcher<int>;

/// Watches a condition. By default, the object's children are active only while it holds.
class StateWatcherCondition final : public BaseStateWatcher<bool> {
    HOST_TYPE(StateWatcherCondition, BaseStateWatcher<bool>, HOST_FIELD(m_evaluateCondition),
              HOST_FIELD(m_autoObjectActive), HOST_OPERATION(SetActiveChildren))

public:
    const ParamConditionsNestable& EvaluateCondition() const { return m_evaluateCondition; }

    /// Spawns or despawns the children that are entities, and activates or deactivates all others.
    void SetActiveChildren(bool flag);

protected:
    void OnStarted() override;
    bool InternalEvaluate(SequenceProcessor* processor) override;

private:
    ParamConditionsNestable m_evaluateCondition;
    bool m_autoObjectActive = true;
};

/// Watches a switch or a variable.
class StateWatcherValue final : public BaseStateWatcher<int> {
    HOST_TYPE(StateWatcherValue, BaseStateWatcher<int>, HOST_FIELD(m_valutTarget))

protected:
    int InternalEvaluate(SequenceProcessor* processor) override { return m_valutTarget.GetValue(processor); }

private:
    ParamVelinValueTarget m_valutTarget;
};

}  // namespace Fennic::Velin
