// Let a scene react to the story without code: they ask for a value once the engine is ready, in each frame too if
// wanted, and call what content lists whenever it has changed.
//
//     "$components": [{"$type": "StateWatcherCondition", "m_evaluateInLoop": true,
//                      "m_evaluateCondition": {"Comparisons": [...]},
//                      "m_eventOnEvaluateChanged": [{"to": "#lamp", "call": "SetEnabled", "pass": true}]}]
//
// The first result counts as a change, whatever it is. While the component is disabled or inactive, it does not look.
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
    /// The last result; off or 0 before the first.
    T Value() const { return m_value.value_or(T()); }
    bool IsEvaluatedOnce() const { return m_value.has_value(); }

    /// For the debug screen: "True", "12", or "(N/A)" before the first result.
    std::string ValueLabel() const;

    Host::Observable<T> OnEvaluateChangedAsObObservable() { return m_eventOnEvaluateChanged.AsObservable(); }

    /// Asks now. With `isForce`, everybody hears of the result even if it is the same as before.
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
    bool m_delayStartEvaluate = false;  // by a frame
    bool m_evaluateInLoop = false;      // without it, it looks once and never again by itself
    int m_timingEvaluate = static_cast<int>(Host::FramePoint::PreUpdate);  // a `FramePoint`
    Host::AuthoredEvent<T> m_eventOnEvaluateChanged;
    std::optional<T> m_value;
};

extern template class BaseStateWatcher<bool>;
extern template class BaseStateWatcher<int>;

/// Does a condition hold? Unless told otherwise, the object's children are there only while it does.
class StateWatcherCondition final : public BaseStateWatcher<bool> {
    HOST_TYPE(StateWatcherCondition, BaseStateWatcher<bool>, HOST_FIELD(m_evaluateCondition),
              HOST_FIELD(m_autoObjectActive), HOST_OPERATION(SetActiveChildren))

public:
    const ParamConditionsNestable& EvaluateCondition() const { return m_evaluateCondition; }

    /// Entities come and go by themselves; other children are switched on and off.
    void SetActiveChildren(bool flag);

protected:
    void OnStarted() override;
    bool InternalEvaluate(SequenceProcessor* processor) override;

private:
    ParamConditionsNestable m_evaluateCondition;
    bool m_autoObjectActive = true;
};

/// What is a value now?
class StateWatcherValue final : public BaseStateWatcher<int> {
    HOST_TYPE(StateWatcherValue, BaseStateWatcher<int>, HOST_FIELD(m_valutTarget))

protected:
    int InternalEvaluate(SequenceProcessor* processor) override { return m_valutTarget.GetValue(processor); }

private:
    ParamVelinValueTarget m_valutTarget;
};

}  // namespace Fennic::Velin
