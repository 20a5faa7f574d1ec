// Switches and variables that are never saved, and that others can follow. They begin as two tables say:
//
//     states.Initialize(database->LocalSwitches, database->LocalVariables);
//     states.SwitchAsObservable().Subscribe([this](SwitchChange change) { ... }).AddTo(this);
//
// Who listens is told inside the write that changes something, and may write again there.
#pragma once

#include "engine/state/StateValues.h"
#include "host/objects/Ref.h"
#include "host/streams/Stream.h"

namespace Fennic::Velin {

class DataGameSwitches;
class DataGameVariables;

class LocalStates {
public:
    /// Either table may be missing.
    void Initialize(const Host::Ref<DataGameSwitches>& dataSwitches, const Host::Ref<DataGameVariables>& dataVariables);

    bool GetSwitch(int index) const { return m_localState.GetSwitch(index); }
    int GetVariable(int index) const { return m_localState.GetVariable(index); }

    /// Both tell whether the value changed, as `StateValues` does.
    bool SetSwitch(int index, bool flag);
    bool SetVariable(int index, int value);

    Host::Observable<SwitchChange> SwitchAsObservable() const { return m_subjectSwitch; }
    Host::Observable<VariableChange> VariableAsObservable() const { return m_subjectVariable; }

    /// What the tables declare gets its initial value; the rest stays.
    void SetSwitchToInitial();
    void SetVariableToInitial();
    void SetDataToInitial();

    /// The same, after everything was turned off or set to 0. Does nothing before the first value was written.
    void ClearSwitch();
    void ClearVariable();
    void Clear();

private:
    StateValues m_localState;
    Host::Subject<SwitchChange> m_subjectSwitch;
    Host::Subject<VariableChange> m_subjectVariable;
    Host::Ref<DataGameSwitches> m_targetSwitchData;
    Host::Ref<DataGameVariables> m_targetVariableData;
};

}  // namespace Fennic::Velin
