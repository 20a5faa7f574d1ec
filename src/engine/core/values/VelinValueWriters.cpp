/*
 * Routes each read, write and subscription for a switch or a variable to the store that holds its
 * scope. The four state scopes go to the state controller, the other two to the processor passed
 * in. Overloads that take a target only unpack its scope and index and forward them, so the choice
 * is made in the `switch` statements of the others. Switches and variables share the processor's
 * single return value, an `int`, so a write through one side shows up in reads through the other.
 */
#include "engine/core/values/VelinValueWriters.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/state/VelinStateController.h"
#include "host/base/Errors.h"

#include <utility>

namespace Fennic::Velin {
namespace {

// Builds the exception but leaves the `throw` to the caller, so that a function with a result
// visibly ends there instead of running off its end.
Host::ArgumentOutOfRangeException Unsupported(ValueSetterType type) {
    return {"SetterType", Host::EnumText(type), "Unsupported setter type."};
}

// Compares first, so that writing the present value reports false and never reaches the
// processor's setter: with 1 stored, a second write of 1 stops at the test.
bool SetReturnValue(SequenceProcessor* processor, int value) {
    if (!processor || processor->ReturnValue() == value) {
        return false;
    }
    processor->SetReturnValue(value);
    return true;
}

// The 0 for a missing processor looks the same as a stored 0, so a caller who must tell them apart
// has to check the processor first.
int GetReturnValue(SequenceProcessor* processor) {
    return processor ? processor->ReturnValue() : 0;
}

/// The changes of all variables of a scope.
Host::Observable<VariableChange> VariableChanges(SequenceProcessor* processor, ValueSetterType type) {
    switch (type) {
        case ValueSetterType::StateGlobal:
            return VelinManager::States()->GlobalVariableAsObservable();
        case ValueSetterType::StateFile:
            return VelinManager::States()->FileVariableAsObservable();
        case ValueSetterType::Processor:
            return processor ? processor->OnStateVariableChangedAsObservable() : Host::Observable<VariableChange>();
        case ValueSetterType::StateLocal:
            return VelinManager::States()->LocalState().VariableAsObservable();
        case ValueSetterType::StateEvt:
            return VelinManager::States()->EvtState().VariableAsObservable();
        // Breaks to reach the `throw` below, which happens during this call and not later inside a
        // stream.
        case ValueSetterType::ReturnValue:
            break;
    }
    throw Unsupported(type);
}

}  // namespace

namespace VelinSwitchWriter {

bool SetValue(SequenceProcessor* processor, const ParamVelinValueWriteTarget& target, bool value) {
    return SetValue(processor, target.SourceType, target.Index, value);
}

bool SetValue(SequenceProcessor* processor, SetterType type, int index, bool value) {
    switch (type) {
        case SetterType::StateGlobal:
            return VelinManager::States()->SetGlobalSwitch(index, value);
        case SetterType::StateFile:
            return VelinManager::States()->SetFileSwitch(index, value);
        case SetterType::Processor:
            return processor && processor->SetSwitch(index, value);
        case SetterType::ReturnValue:
            // A switch is stored as 1 or 0. Over a stored 5, writing true puts 1 there and reports
            // a change, although `GetValue` gives true before and after.
            return SetReturnValue(processor, value ? 1 : 0);
        case SetterType::StateLocal:
            return VelinManager::States()->LocalState().SetSwitch(index, value);
        case SetterType::StateEvt:
            return VelinManager::States()->EvtState().SetSwitch(index, value);
    }
    throw Unsupported(type);
}

bool GetValue(SequenceProcessor* processor, const ParamVelinValueWriteTarget& target) {
    return GetValue(processor, target.SourceType, target.Index);
}

bool GetValue(SequenceProcessor* processor, SetterType type, int index) {
    switch (type) {
        case SetterType::StateGlobal:
            return VelinManager::States()->GetGlobalSwitch(index);
        case SetterType::StateFile:
            return VelinManager::States()->GetFileSwitch(index);
        case SetterType::Processor:
            return processor && processor->GetSwitch(index);
        case SetterType::ReturnValue:
            // Any nonzero number counts as on, so a 5 or -1 that a variable write left here reads
            // as true.
            return GetReturnValue(processor) != 0;
        case SetterType::StateLocal:
            return VelinManager::States()->LocalState().GetSwitch(index);
        case SetterType::StateEvt:
            return VelinManager::States()->EvtState().GetSwitch(index);
    }
    throw Unsupported(type);
}

Host::Observable<bool> ValueChangedObservable(SequenceProcessor* processor, const ParamVelinValueWriteTarget& target) {
    return ValueChangedObservable(processor, target.SourceType, target.Index);
}

// Narrows the stream of the whole scope: for index 3, a change of switch 4 is dropped and a change
// of switch 3 arrives as its bare flag. The filter copies `index`, because it runs after this call
// has returned.
Host::Observable<bool> ValueChangedObservable(SequenceProcessor* processor, SetterType type, int index) {
    return ValueChangedObservable(processor, type)
        .Where([index](const SwitchChange& change) { return change.Index == index; })
        .Select([](const SwitchChange& change) { return change.Flag; });
}

// Passes on the whole `SwitchChange`, so a subscriber can tell which switch changed.
Host::Observable<SwitchChange> ValueChangedObservable(SequenceProcessor* processor, SetterType type) {
    switch (type) {
        case SetterType::StateGlobal:
            return VelinManager::States()->GlobalSwitchAsObservable();
        case SetterType::StateFile:
            return VelinManager::States()->FileSwitchAsObservable();
        case SetterType::Processor:
            return processor ? processor->OnStateSwitchChangedAsObservable() : Host::Observable<SwitchChange>();
        case SetterType::StateLocal:
            return VelinManager::States()->LocalState().SwitchAsObservable();
        case SetterType::StateEvt:
            return VelinManager::States()->EvtState().SwitchAsObservable();
        case SetterType::ReturnValue:
            break;
    }
    throw Unsupported(type);
}

}  // namespace VelinSwitchWriter

namespace VelinVariableWriter {

bool SetValue(SequenceProcessor* processor, const ParamVelinValueWriteTarget& target, int value) {
    return SetValue(processor, target.SourceType, target.Index, value);
}

bool SetValue(SequenceProcessor* processor, SetterType type, int index, int value) {
    switch (type) {
        case SetterType::StateGlobal:
            return VelinManager::States()->SetGlobalVariable(index, value);
        case SetterType::StateFile:
            return VelinManager::States()->SetFileVariable(index, value);
        case SetterType::Processor:
            return processor && processor->SetVariable(index, value);
        case SetterType::ReturnValue:
            // Stores the number as it is, where the switch writer would reduce it to 1 or 0.
            return SetReturnValue(processor, value);
        case SetterType::StateLocal:
            return VelinManager::States()->LocalState().SetVariable(index, value);
        case SetterType::StateEvt:
            return VelinManager::States()->EvtState().SetVariable(index, value);
    }
    throw Unsupported(type);
}

int GetValue(SequenceProcessor* processor, const ParamVelinValueWriteTarget& target) {
    return GetValue(processor, target.SourceType, target.Index);
}

int GetValue(SequenceProcessor* processor, SetterType type, int index) {
    switch (type) {
        case SetterType::StateGlobal:
            return VelinManager::States()->GetGlobalVariable(index);
        case SetterType::StateFile:
            return VelinManager::States()->GetFileVariable(index);
        case SetterType::Processor:
            // A conditional and not `&&` as in the switch writer, since `&&` gives a `bool` and
            // would turn a 7 into 1.
            return processor ? processor->GetVariable(index) : 0;
        case SetterType::ReturnValue:
            return GetReturnValue(processor);
        case SetterType::StateLocal:
            return VelinManager::States()->LocalState().GetVariable(index);
        case SetterType::StateEvt:
            return VelinManager::States()->EvtState().GetVariable(index);
    }
    throw Unsupported(type);
}

Host::Observable<int> ValueChangedObservable(SequenceProcessor* processor, const ParamVelinValueWriteTarget& target) {
    return ValueChangedObservable(processor, target.SourceType, target.Index);
}

// The scope is resolved first, in `VariableChanges`, so an unsupported one throws before the
// filter is built.
Host::Observable<int> ValueChangedObservable(SequenceProcessor* processor, SetterType type, int index) {
    return VariableChanges(processor, type)
        .Where([index](const VariableChange& change) { return change.Index == index; })
        .Select([](const VariableChange& change) { return change.Value; });
}

}  // namespace VelinVariableWriter

}  // namespace Fennic::Velin
