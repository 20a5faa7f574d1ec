// Write, read and follow a switch or a variable in one of the scopes that can be written. A record with the numbers is
// a `ParamVelinValueWriteTarget`, which is what content has; code that knows what it wants asks for it:
//
//     using Setter = VelinSwitchWriter::SetterType;
//     VelinSwitchWriter::ValueChangedObservable(nullptr, Setter::StateGlobal).Subscribe(...).AddTo(this);
//
// Without a processor there is nothing in its two scopes: what is read is off or 0, a write changes nothing, and no
// change ever comes. A scope that there is not raises an `ArgumentOutOfRangeException`.
#pragma once

#include "engine/core/values/ParamVelinValueTarget.h"

namespace Fennic::Velin {

struct SwitchChange;

namespace VelinSwitchWriter {

using SetterType = ValueSetterType;

/// True when that changed the value.
bool SetValue(SequenceProcessor* processor, const ParamVelinValueWriteTarget& target, bool value);
bool SetValue(SequenceProcessor* processor, SetterType type, int index, bool value);

bool GetValue(SequenceProcessor* processor, const ParamVelinValueWriteTarget& target);
bool GetValue(SequenceProcessor* processor, SetterType type, int index);

/// The changes of one switch. A return value cannot be followed, which is an error.
Host::Observable<bool> ValueChangedObservable(SequenceProcessor* processor, const ParamVelinValueWriteTarget& target);
Host::Observable<bool> ValueChangedObservable(SequenceProcessor* processor, SetterType type, int index);

/// The changes of all switches of a scope.
Host::Observable<SwitchChange> ValueChangedObservable(SequenceProcessor* processor, SetterType type);

std::string GetLabel(const ParamVelinValueWriteTarget& target);
std::string GetLabel(SetterType type, int index);

}  // namespace VelinSwitchWriter

namespace VelinVariableWriter {

using SetterType = ValueSetterType;

/// True when that changed the value.
bool SetValue(SequenceProcessor* processor, const ParamVelinValueWriteTarget& target, int value);
bool SetValue(SequenceProcessor* processor, SetterType type, int index, int value);

int GetValue(SequenceProcessor* processor, const ParamVelinValueWriteTarget& target);
int GetValue(SequenceProcessor* processor, SetterType type, int index);

/// The changes of one variable. A return value cannot be followed, which is an error.
Host::Observable<int> ValueChangedObservable(SequenceProcessor* processor, const ParamVelinValueWriteTarget& target);
Host::Observable<int> ValueChangedObservable(SequenceProcessor* processor, SetterType type, int index);

std::string GetLabel(const ParamVelinValueWriteTarget& target);
std::string GetLabel(SetterType type, int index);

}  // namespace VelinVariableWriter

}  // namespace Fennic::Velin
