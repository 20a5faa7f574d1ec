// Forks in the wiring of a scene: an authored event calls `Run`, and the filter calls one of two lists of its own.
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

/// Decides by the argument of the call.
class EventFilterBoolean final : public BaseEventFilter {
    HOST_TYPE(EventFilterBoolean, BaseEventFilter, HOST_OPERATION(Run))

public:
    void Run(bool flag) { Forward(flag); }
};

/// Decides by a condition on the story's state.
class EventFilterVelinConditional final : public BaseEventFilter {
    HOST_TYPE(EventFilterVelinConditional, BaseEventFilter, HOST_FIELD(m_evaluateCondition),
              HOST_FIELD(m_processorSource), HOST_FIELD(m_eventOnEvaluate), HOST_OPERATION(Run))

public:
    /// Calls the list for true or that for false, and then `m_eventOnEvaluate` with the same result.
    void Run();

    /// The sequence whose own switches and variables the condition reads. Empty without a living source.
    Host::Ref<SequenceProcessor> Processor() const;

private:
    ParamConditionsNestable m_evaluateCondition;
    Host::Ref<BaseSequenceComponent> m_processorSource;
    Host::AuthoredEvent<bool> m_eventOnEvaluate;
};

}  // namespace Fennic::Velin
