// Components that authored events call to do one thing in the engine, without a sequence. The kinds are in
// ComponentActions.h.
//
//     "m_eventOnClick": [ { "to": "#door", "call": "DoAction", "with": 1 } ]      // the second row of its list
//
// The value selects a row of the component's list; a value outside the list does nothing. A running action continues if
// its component is destroyed, but ends when the player leaves the game. Failures are logged.
#pragma once

#include "engine/core/values/ParamConditions.h"
#include "engine/core/values/ParamVelinValueTarget.h"
#include "host/objects/Component.h"

namespace Fennic::Velin {

class BaseComponentAction : public Host::Component {
    HOST_TYPE(BaseComponentAction, Host::Component, HOST_FIELD(m_conditionsToAction), HOST_FIELD(m_defaultValue),
              HOST_OPERATION_AS(DoAction), HOST_OPERATION_AS(DoAction, int), HOST_OPERATION_AS(ForceAction),
              HOST_OPERATION_AS(ForceAction, int))

public:
    /// Runs the action if the conditions hold. The default value is `m_defaultValue`.
    void DoAction();
    void DoAction(int value);

    /// Runs the action without testing the conditions.
    void ForceAction() { InternalAction(m_defaultValue.GetValue(nullptr)); }
    void ForceAction(int value) { InternalAction(value); }

    /// Whether the conditions hold. `processor` provides the switches and variables of a sequence, and may be null.
    bool CheckCondition(SequenceProcessor* processor) const;

protected:
    virtual void InternalAction(int value) = 0;

private:
    ParamConditionsNestable m_conditionsToAction;
    ParamVelinValueTarget m_defaultValue;
};

}  // namespace Fennic::Velin
