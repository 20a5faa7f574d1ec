// Commands that write, reset and wait for the story's switches and variables, and one that forbids auto-saves.
#pragma once

#include "engine/core/sequences/BaseCommand.h"
#include "engine/core/values/ParamVelinValueTarget.h"

namespace Fennic::Velin {

/// Writes a value to a switch or variable.
class CommandStateWrite final : public BaseCommand {
    HOST_TYPE(CommandStateWrite, BaseCommand, HOST_FIELD(Target), HOST_FIELD(Source))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::StateSwitch; }
    int CommandVersion() const override { return 0; }
    bool ProcessInHardSkip() const override { return true; }

    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    ParamVelinValueWriteTarget Target;
    ParamVelinValueTarget Source;

private:
    /// Accepts a `CommandStateWrite` or a `CommandStateWriteAdvanced`.
    void InternalPasteParameters(const BaseCommand& source) override;
};

/// Combines a switch or variable with a value, for example by adding it, and stores the result.
class CommandStateWriteAdvanced final : public BaseCommand {
    HOST_TYPE(CommandStateWriteAdvanced, BaseCommand, HOST_FIELD(Target), HOST_FIELD(Source),
              HOST_FIELD(ManipulateOperand))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::StateVariable; }
    int CommandVersion() const override { return 0; }
    bool ProcessInHardSkip() const override { return true; }

    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    /// Describes one write for the debug screen.
    std::string GetVariableLabelResult(int old, int source, int result) const;

    ParamVelinValueWriteTarget Target;
    ParamVelinValueTarget Source;
    OperandType ManipulateOperand = OperandType::Equal;

private:
    /// Accepts a `CommandStateWriteAdvanced` or a `CommandStateWrite`, which leaves `ManipulateOperand` unchanged.
    void InternalPasteParameters(const BaseCommand& source) override;
};

/// Resets a group of values to their initial state.
class CommandStateReset final : public BaseCommand {
    HOST_TYPE(CommandStateReset, BaseCommand, HOST_FIELD(TargetStateType), HOST_FIELD(TargetStateGroup))

public:
    /// `Internals` are the examine counts of the current sequence; other groups have none of their own.
    HOST_INNER_ENUM(ManipulateStateType, Everything, Switch, Variable, SwitchAndVariable, Internals)

    /// In the group `Global` only switches can be reset.
    HOST_INNER_ENUM(ManipulateGroupType, Global, File, CurrentSequence)

    EnumTypeCommand CommandType() const override { return EnumTypeCommand::StateReset; }
    int CommandVersion() const override { return 0; }
    bool ProcessInHardSkip() const override { return true; }

    bool IsClearSwitch() const;
    bool IsClearVariable() const;
    bool IsClearInternal() const;

    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    ManipulateStateType TargetStateType = ManipulateStateType::Everything;
    ManipulateGroupType TargetStateGroup = ManipulateGroupType::CurrentSequence;
};

/// Waits until `Target` and `Source` have the same value.
class CommandWaitState final : public BaseCommand {
    HOST_TYPE(CommandWaitState, BaseCommand, HOST_FIELD(Target), HOST_FIELD(Source))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    ParamVelinValueWriteTarget Target;
    ParamVelinValueTarget Source;
};

/// Forbids auto-saves, or allows them again. Allowing them once undoes any number of earlier commands that forbade
/// them.
class CommandLimitAutoSave final : public BaseCommand {
    HOST_TYPE(CommandLimitAutoSave, BaseCommand, HOST_FIELD(IsLimitAutoSave))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    bool IsLimitAutoSave = false;
};

}  // namespace Fennic::Velin
