// Branches in the authored events of a scene: an event calls `Run`, and the filter then calls one of its own two
// events.
//
//     { "$type": "EventFilterVelinConditional", "m_evaluateCondition": { ... },
//       "m_eventOnTrue": [ { "to": "#door", "call": "DoAction" } ], "m_eventOnFalse": [ { "to": "#rattle", "call": "Play" } ] }
#pragma once

#include "engine/core/values/ParamConditions.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"

namespace Fennic::Velin {

class BaseSequenceComponent;
class SequenceProcessor;

class BaseEventFilter : public Host::Component {
    HOST_TYPE(BaseEventFilter, Host::Component, HOST_FIELD(m_eventOnTrue), HOST_FIELD(m_eventOnFalse))

protected:
    BaseEventFilter() = default;

    void Forward(bool flag) const { (flag ? m_eventOnTrue : m_eventOnFalse).Invoke(); }

private:
    Host::AuthoredEvent<> m_eventOnTrue;
    Host::AuthoredEvent<> m_eventOnFalse;
};

/// Chooses the event by the argument of `Run`.
class EventFilterBoolean final : public BaseEventFilter {
    HOST_TYPE(EventFilterBoolean, BaseEventFilter, HOST_OPERATION(Run))

public:
    void Run(bool flag) { Forward(flag); }
};

/// Chooses the event by a condition on the story's state.
class EventFilterVelinConditional final : public BaseEventFilter {
    HOST_TYPE(EventFilterVelinConditional, BaseEventFilter, HOST_FIELD(m_evaluateCondition),
              HOST_FIELD(m_processorSource), HOST_FIELD(m_eventOnEvaluate), HOST_OPERATION(Run))

public:
    /// Evaluates the condition, and calls the event for that result. Then calls `m_eventOnEvaluate` with the result.
    void Run();

    /// The sequence whose own switches and variables the condition reads. Empty if there is no such sequence component.
    Host::Ref<SequenceProcessor> Processor() const;

private:
    ParamConditionsNestable m_evaluateCondition;
    Host::Ref<BaseSequenceComponent> m_processorSource;
    Host::AuthoredEvent<bool> m_eventOnEvaluate;
};

}  // namespace Fennic::Velin
