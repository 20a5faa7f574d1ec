/*
 * Carries out the commands that write, reset and compare story values. Writes and comparisons go
 * through the Target and Source parameters, which are resolved against the running processor.
 * Resets and the auto-save lock go to the state controller of VelinManager. Only CommandWaitState
 * spans frames; the others finish their work before PlayAsync returns.
 */
#include "engine/commands/StateCommands.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/core/values/VelinOperand.h"
#include "engine/state/VelinStateController.h"
#include "host/base/Text.h"
#include "host/frame/Waits.h"

namespace Fennic::Velin {

// ---- Writing ----

Host::Task<> CommandStateWrite::PlayAsync(SequenceProcessor& processor, Host::CancellationToken /*token*/) {
    Target.SetValue(&processor, Source.GetValue(&processor));
    return {};
}

// Takes only the target and source from an advanced command and drops its operand. An advanced
// command that adds 5 thus becomes one that writes 5.
void CommandStateWrite::InternalPasteParameters(const BaseCommand& source) {
    if (const auto* const advanced = dynamic_cast<const CommandStateWriteAdvanced*>(&source)) {
        Target = advanced->Target;
        Source = advanced->Source;
    } else {
        BaseCommand::InternalPasteParameters(source);
    }
}

Host::Task<> CommandStateWriteAdvanced::PlayAsync(SequenceProcessor& processor, Host::CancellationToken /*token*/) {
    // A plain assignment does not depend on the old value, so the target is not read and 0 takes
    // its place. Every other operand needs the current value, which has to be fetched before
    // SetValue replaces it.
    const int current = ManipulateOperand == OperandType::Equal ? 0 : Target.GetValue(&processor);
    const int source = Source.GetValue(&processor);
    Target.SetValue(&processor, VelinOperand::Calculate(current, source, ManipulateOperand));
    return {};
}

// A simple command has no operand to give, so this one keeps its own. If it was set to Add, it
// goes on adding, now with the pasted target and source.
void CommandStateWriteAdvanced::InternalPasteParameters(const BaseCommand& source) {
    if (const auto* const simple = dynamic_cast<const CommandStateWrite*>(&source)) {
        Target = simple->Target;
        Source = simple->Source;
    } else {
        BaseCommand::InternalPasteParameters(source);
    }
}

std::string CommandStateWriteAdvanced::GetVariableLabelResult(int old, int source, int result) const {
    // {0} target, {1} old value, {2} source value, {3} source, {4} result, {5} sign of the operand
    constexpr std::string_view Assignment = "{0} (Old: {1}) = <b>{4}</b> (Source: {3})";
    // With old value 3, source value 4 and Add, this shows the target's label, (3) + 4, the
    // source's label in brackets, and = 7.
    constexpr std::string_view Sum = "{0} ({1}) {5} <b>{2}</b> ({3}) = <b>{4}</b>";
    // X8 pads to eight hexadecimal digits, so that the bits line up. For 12 AND 10 the values
    // appear as 0x0000000C, 0x0000000A and 0x00000008, and the result again in decimal as 8.
    constexpr std::string_view Bits = "{0} (0x{1:X8}) {5} <b>0x{2:X8}</b> ({3}) = <b>0x{4:X8}</b> ({4})";
    constexpr std::string_view Complement = "{0} = <b>0x{4:X8}</b> ({4}) (Source: {3} (0x{2:X8}), Old: {1:X8})";

    // Passes all six arguments to every form, and each form picks by position. Changing the order
    // here means renumbering all four forms.
    const auto describe = [&](std::string_view form, std::string_view sign = "") {
        return Host::Format(form, Target.GetLabel(), old, source, Source.GetLabel(), result, sign);
    };
    switch (ManipulateOperand) {
        case OperandType::Equal:
            return describe(Assignment);
        case OperandType::Add:
            return describe(Sum, "+");
        case OperandType::Subtract:
            return describe(Sum, "-");
        case OperandType::Multiply:
            return describe(Sum, "*");
        case OperandType::Divide:
            return describe(Sum, "/");
        case OperandType::Modulo:
            return describe(Sum, "%");
        case OperandType::Power:
            return describe(Sum, "Pow");
        case OperandType::BitOr:
            return describe(Bits, "OR");
        case OperandType::BitAnd:
            return describe(Bits, "AND");
        case OperandType::BitXor:
            return describe(Bits, "XOR");
        case OperandType::BitNot:
            return describe(Complement);
        case OperandType::BitShiftLeft:
            return describe(Bits, "<<");
        case OperandType::BitShiftRight:
            return describe(Bits, ">>");
    }
    // Reached only when ManipulateOperand holds a number that matches none of the cases.
    return "????";
}

// ---- Resetting ----

bool CommandStateReset::IsClearSwitch() const {
    using enum ManipulateStateType;
    return TargetStateType == Everything || TargetStateType == Switch || TargetStateType == SwitchAndVariable;
}

bool CommandStateReset::IsClearVariable() const {
    using enum ManipulateStateType;
    return TargetStateType == Everything || TargetStateType == Variable || TargetStateType == SwitchAndVariable;
}

// SwitchAndVariable does not include the internals; only Everything and Internals do.
bool CommandStateReset::IsClearInternal() const {
    using enum ManipulateStateType;
    return TargetStateType == Everything || TargetStateType == Internals;
}

// The group selects the store and the type selects what is cleared in it. Combinations without a
// matching call do nothing, such as Global with Variable.
Host::Task<> CommandStateReset::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken /*token*/) {
    VelinStateController& states = *VelinManager::States();
    switch (TargetStateGroup) {
        case ManipulateGroupType::CurrentSequence:
            if (IsClearSwitch()) {
                states.ClearCurrentSequenceSwitch();
            }
            if (IsClearVariable()) {
                states.ClearCurrentSequenceVariable();
            }
            if (IsClearInternal()) {
                states.ClearCurrentSequenceExamined();
            }
            break;
        case ManipulateGroupType::File:
            if (IsClearSwitch()) {
                states.ClearFileSwitch();
            }
            if (IsClearVariable()) {
                states.ClearFileVariable();
            }
            // Tests for Everything itself instead of calling IsClearInternal, so File with
            // Internals leaves the states of the sequences alone.
            if (TargetStateType == ManipulateStateType::Everything) {
                states.ClearAllSequenceStates();
            }
            break;
        case ManipulateGroupType::Global:
            if (IsClearSwitch()) {
                states.ClearGlobalSwitch();
            }
            break;
    }
    return {};
}

// ---- Waiting and saving ----

Host::Task<> CommandWaitState::PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) {
    // Compares before the first wait, so values that already match cost no frame. Both sides are
    // read again on each pass, which means a match that comes and goes between two checks goes
    // unnoticed. The processor is held by reference across frames and must outlive the wait.
    while (Source.GetValue(&processor) != Target.GetValue(&processor)) {
        co_await Host::NextFrame(token);
    }
}

// Both branches name the sequence controller as holder of the lock, not this command, so a
// different command can release it.
Host::Task<> CommandLimitAutoSave::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken /*token*/) {
    if (IsLimitAutoSave) {
        VelinManager::States()->LockAutoSave(VelinManager::Sequence());
    } else {
        VelinManager::States()->UnlockAutoSave(VelinManager::Sequence());
    }
    return {};
}

}  // namespace Fennic::Velin
