/*
 * Wraps a set of values so that each write that changes one is published to the subscribers.
 * Resetting and clearing go through the same two setters, so these changes are observed as well.
 * The tables given to `Initialize` are kept for later resets; without them, clearing only turns
 * things off or to 0.
 */
#include "engine/state/LocalStates.h"

#include "engine/core/data/BaseDataGameStates.h"

namespace Fennic::Velin {

void LocalStates::Initialize(const Host::Ref<DataGameSwitches>& dataSwitches,
                             const Host::Ref<DataGameVariables>& dataVariables) {
    m_targetSwitchData = dataSwitches;
    m_targetVariableData = dataVariables;
    SetDataToInitial();
}

bool LocalStates::SetSwitch(int index, bool flag) {
    const bool hasChanged = m_localState.SetSwitch(index, flag);
    if (hasChanged) {
        m_subjectSwitch.Publish({index, flag});
    }
    return hasChanged;
}

bool LocalStates::SetVariable(int index, int value) {
    const bool hasChanged = m_localState.SetVariable(index, value);
    if (hasChanged) {
        m_subjectVariable.Publish({index, value});
    }
    return hasChanged;
}

void LocalStates::SetSwitchToInitial() {
    if (m_targetSwitchData) {
        for (const auto& row : m_targetSwitchData->Params) {
            SetSwitch(row->Index, row->InitialValue);
        }
    }
}

void LocalStates::SetVariableToInitial() {
    if (m_targetVariableData) {
        for (const auto& row : m_targetVariableData->Params) {
            SetVariable(row->Index, row->InitialValue);
        }
    }
}

void LocalStates::SetDataToInitial() {
    SetSwitchToInitial();
    SetVariableToInitial();
}

void LocalStates::ClearSwitch() {
    if (!m_localState.Switches) {
        return;
    }
    for (const int index : m_localState.SwitchesOn()) {
        // A switch that is on and is also initially on is published twice: off here, and on again
        // by `SetSwitchToInitial`.
        SetSwitch(index, false);
    }
    SetSwitchToInitial();
}

void LocalStates::ClearVariable() {
    if (!m_localState.Variables) {
        return;
    }
    for (const int index : m_localState.VariablesInUse()) {
        SetVariable(index, 0);
    }
    // Comes after the loop, because emptying the container directly would notify nobody.
    m_localState.Variables->clear();
    SetVariableToInitial();
}

void LocalStates::Clear() {
    ClearSwitch();
    ClearVariable();
}

}  // namespace Fennic::Velin
