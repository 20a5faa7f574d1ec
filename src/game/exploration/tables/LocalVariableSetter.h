// Lets the authored events of a scene write one local variable of the running sequence:
//
//     { "$type": "LocalVariableSetter", "m_variableIndex": 1 }
//     "m_onPushed": [ { "to": "#setter", "call": "SetVariableValue", "with": 3 } ]
#pragma once

#include "host/objects/Component.h"

namespace Fennic::Solvane::States {

class LocalVariableSetter final : public Host::Component {
    HOST_TYPE(LocalVariableSetter, Host::Component, HOST_FIELD(m_variableIndex), HOST_FIELD(m_defaultValue),
              HOST_OPERATION(SetVariableValue), HOST_OPERATION(ResetVariableValue))

public:
    void SetVariableValue(int val) const;

    /// Writes `m_defaultValue`.
    void ResetVariableValue() const { SetVariableValue(m_defaultValue); }

private:
    int m_variableIndex = 0;
    int m_defaultValue = 0;
};

}  // namespace Fennic::Solvane::States
