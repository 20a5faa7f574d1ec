// Functions that write, read and observe a switch or a variable in one of the writable scopes. Content names the place
// in a `ParamVelinValueWriteTarget`; code can name it directly:
//
//     using Setter = VelinSwitchWriter::SetterType;
//     VelinSwitchWriter::ValueChangedObservable(nullptr, Setter::StateGlobal).Subscribe(...).AddTo(this);
//
// Without a processor, its two scopes `Processor` and `ReturnValue` are empty: reads give false or 0, writes change
// nothing, and no change is ever emitted. An unknown scope throws an `ArgumentOutOfRangeException`.
#pragma once

#include "engine/core/values/ParamVelinValueTarget.h"

namespace Fennic::Velin {

struct SwitchChange;

namespace VelinSwitchWriter {

using SetterType = ValueSetterType;

/// Sets the value, and returns whether that changed it.
bool SetValue(SequenceProcessor* processor, const ParamVelinValueWriteTarget& target, bool value);
bool SetValue(SequenceProcessor* processor, SetterType type, int index, bool value);

bool GetValue(SequenceProcessor* processor, const ParamVelinValueWriteTarget& target);
bool GetValue(SequenceProcessor* processor, SetterType type, int index);

/// Emits the changes of one switch. Throws for `ReturnValue`, which cannot be observed.
Host::Observable<bool> ValueChangedObservable(SequenceProcessor* processor, const ParamVelinValueWriteTarget& target);
Host::Observable<bool> ValueChangedObservable(SequenceProcessor* processor, SetterType type, int index);

/// Emits the changes of all switches of a scope.
Host::Observable<SwitchChange> ValueChangedObservable(SequenceProcessor* processor, SetterType type);

std::string GetLabel(const ParamVelinValueWriteTarget& target);
std::string GetLabel(SetterType type, int index);

}  // namespace VelinSwitchWriter

namespace VelinVariableWriter {

using SetterType = ValueSetterType;

/// Sets the value, and returns whether that changed it.
bool SetValue(SequenceProcessor* processor, const ParamVelinValueWriteTarget& target, int value);
bool SetValue(SequenceProcessor* processor, SetterType type, int index, int value);

int GetValue(SequenceProcessor* processor, const ParamVelinValueWriteTarget& target);
int GetValue(SequenceProcessor* processor, SetterType type, int index);

/// Emits the changes of one variable. Throws for `ReturnValue`, which cannot be observed.
Host::Observable<int> ValueChangedObservable(SequenceProcessor* processor, const ParamVelinValueWriteTarget& target);
Host::Observable<int> ValueChangedObservable(SequenceProcessor* processor, SetterType type, int index);

std::string GetLabel(const ParamVelinValueWriteTarget& target);
std::string GetLabel(SetterType type, int index);

}  // namespace VelinVariableWriter

}  // namespace Fennic::Velin
