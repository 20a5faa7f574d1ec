// Switches and variables that are never saved, and whose changes can be observed. Two tables give their initial values:
//
//     states.Initialize(database->LocalSwitches, database->LocalVariables);
//     states.SwitchAsObservable().Subscribe([this](SwitchChange change) { ... }).AddTo(this);
//
// Subscribers are notified inside the write that changes a value, and may write again there.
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

    /// Both return whether the value changed, like those of `StateValues`.
    bool SetSwitch(int index, bool flag);
    bool SetVariable(int index, int value);

    Host::Observable<SwitchChange> SwitchAsObservable() const { return m_subjectSwitch; }
    Host::Observable<VariableChange> VariableAsObservable() const { return m_subjectVariable; }

    /// Set everything that the tables declare to its initial value. All other values stay.
    void SetSwitchToInitial();
    void SetVariableToInitial();
    void SetDataToInitial();

    /// Turn everything off or set it to 0, and then do the same. Nothing happens before the first value was written.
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
