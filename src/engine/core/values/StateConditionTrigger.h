// Evaluates a condition when an authored event calls `Evaluate`, and invokes the authored events for the result.
#pragma once

#include "engine/core/values/ParamConditions.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"

namespace Fennic::Velin {

class StateConditionTrigger final : public Host::Component {
    HOST_TYPE(StateConditionTrigger, Host::Component, HOST_FIELD(m_evaluateCondition), HOST_FIELD(m_eventOnEvaluated),
              HOST_FIELD(m_eventOnEvaluateSucceeded), HOST_OPERATION(Evaluate))

public:
    const ParamConditionsNestable& EvaluateCondition() const { return m_evaluateCondition; }

    void Evaluate() {
        const bool result = m_evaluateCondition.CalculateConditions(nullptr);
        m_eventOnEvaluated.Invoke(result);
        if (result) {
            m_eventOnEvaluateSucceeded.Invoke();
        }
    }

private:
    ParamConditionsNestable m_evaluateCondition;
    Host::AuthoredEvent<bool> m_eventOnEvaluated;
    Host::AuthoredEvent<> m_eventOnEvaluateSucceeded;
};

}  // namespace Fennic::Velin
