// Targets for authored events that do one thing of the engine without a sequence. ComponentActions.h has the kinds.
//
//     "m_eventOnClick": [ { "to": "#door", "call": "DoAction", "with": 1 } ]      // the second row of its list
//
// The value picks a row of the kind's list, and one outside the list does nothing. What an action has begun goes on
// when its component is destroyed, but not when the player leaves the game. A failure is logged.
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
    /// Acts if the conditions hold. Without a value, `m_defaultValue` gives it.
    void DoAction();
    void DoAction(int value);

    /// Acts whether they hold or not.
    void ForceAction() { InternalAction(m_defaultValue.GetValue(nullptr)); }
    void ForceAction(int value) { InternalAction(value); }

    /// Whether the conditions hold. `processor` gives the values of a sequence, and may be null.
    bool CheckCondition(SequenceProcessor* processor) const;

protected:
    virtual void InternalAction(int value) = 0;

private:
    ParamConditionsNestable m_conditionsToAction;
    ParamVelinValueTarget m_defaultValue;
};

}  // namespace Fennic::Velin
