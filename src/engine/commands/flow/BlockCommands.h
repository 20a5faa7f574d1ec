// Conditions and loops. A sequence is a flat list: one command opens a block, and a later one closes it.
//
//     { "$type": "CommandLogicLoopSimple", "MaxLoopCount": 3 },
//       { "$type": "CommandLogicIf", "m_serializeVersion": 1, "LogicConditions": { "Comparisons": [ ... ] } },
//         { "$type": "CommandLogicBreak" },
//       { "$type": "CommandLogicElse" },
//         ...
//       { "$type": "CommandLogicEndBlock" },
//     { "$type": "CommandLogicEndBlock" }
//
// A disabled block start skips its block, and a disabled block end still closes one.
#pragma once

#include "engine/commands/flow/BaseCommandLogic.h"
#include "engine/core/values/ParamConditions.h"

namespace Fennic::Velin {

/// Opens a block that is entered when a condition holds.
class BaseCommandLogicCondition : public BaseCommandLogic, public virtual ICommandIndenter {
    HOST_TYPE(BaseCommandLogicCondition, BaseCommandLogic, HOST_FIELD(LogicConditions))

public:
    int CommandVersion() const override { return 1; }

    bool CheckCondition(SequenceProcessor& processor) const { return LogicConditions.CalculateConditions(&processor); }
    bool CheckIndent(SequenceProcessor& processor) override { return CheckCondition(processor); }

    ParamConditionsNestable LogicConditions;
};

// ---- Branches. A chain is one If, any number of Elsif, at most one Else, and one EndBlock ----

class CommandLogicIf final : public BaseCommandLogicCondition {
    HOST_TYPE(CommandLogicIf, BaseCommandLogicCondition)

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::LogicIf; }
};

/// Closes the branch before it and opens its own. Its condition is read only when no earlier branch was entered.
class CommandLogicElsif final : public BaseCommandLogicCondition, public ICommandDeindenter {
    HOST_TYPE(CommandLogicElsif, BaseCommandLogicCondition)

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::LogicElsif; }
    bool CheckIndent(SequenceProcessor& processor) override;
};

/// Closes the branch before it, and opens one that is entered when no earlier branch was.
class CommandLogicElse final : public BaseCommandLogic, public ICommandIndenter, public ICommandDeindenter {
    HOST_TYPE(CommandLogicElse, BaseCommandLogic)

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::LogicElse; }
    int CommandVersion() const override { return 0; }
    bool CheckIndent(SequenceProcessor& processor) override;
};

/// Closes the innermost open block, of whatever kind.
class CommandLogicEndBlock final : public BaseCommandLogic, public ICommandDeindenter {
    HOST_TYPE(CommandLogicEndBlock, BaseCommandLogic)

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::LogicEndBlock; }
    int CommandVersion() const override { return 0; }
};

// ---- Loops ----

/// Repeats its block while the condition holds. The 201st repeat in one run fails as an endless loop.
class CommandLogicWhile final : public BaseCommandLogicCondition, public ICommandLoopIndenter {
    HOST_TYPE(CommandLogicWhile, BaseCommandLogicCondition)

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::LogicWhile; }

    bool IsCheckInfinity() const override { return true; }
    bool CheckLoopOnDeindent(SequenceProcessor& /*processor*/) override { return true; }
    bool OnBreak(SequenceProcessor& /*processor*/) override { return true; }
};

/// Runs its block a fixed number of times, which has no upper limit.
class CommandLogicLoopSimple final : public BaseCommandLogic, public ICommandLoopIndenter {
    HOST_TYPE(CommandLogicLoopSimple, BaseCommandLogic, HOST_FIELD(MaxLoopCount))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::LogicLoopSimple; }
    int CommandVersion() const override { return 0; }

    bool CheckIndent(SequenceProcessor& /*processor*/) override { return MaxLoopCount > 0; }
    bool IsCheckInfinity() const override { return false; }
    bool CheckLoopOnDeindent(SequenceProcessor& processor) override;
    bool OnBreak(SequenceProcessor& processor) override;

    int MaxLoopCount = 1;  // 0 or less skips the block

private:
    int m_completedPasses = 0;
};

// ---- Early exits. For Break and Continue, the block of an interaction or a selection counts as a loop ----

/// Leaves the innermost loop. Outside of any loop the run fails.
class CommandLogicBreak final : public BaseCommandLogic {
    HOST_TYPE(CommandLogicBreak, BaseCommandLogic)

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::LogicBreak; }
    int CommandVersion() const override { return 0; }
    void ProcessLogic(SequenceProcessor& processor) override;
};

/// Goes to the end of the innermost loop, which then repeats by its own rule. Outside of any loop the run fails.
class CommandLogicContinue final : public BaseCommandLogic {
    HOST_TYPE(CommandLogicContinue, BaseCommandLogic)

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::LogicContinue; }
    int CommandVersion() const override { return 0; }
    void ProcessLogic(SequenceProcessor& processor) override;
};

/// Ends the run. In a nested sequence it ends only that one.
class CommandLogicEnd final : public BaseCommandLogic {
    HOST_TYPE(CommandLogicEnd, BaseCommandLogic, HOST_FIELD(IsWriteReturnValue), HOST_FIELD(TargetReturnValue))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::LogicEnd; }
    int CommandVersion() const override { return 0; }
    void ProcessLogic(SequenceProcessor& processor) override;

    bool IsWriteReturnValue = false;  // otherwise the run returns its input, or what a command has written
    int TargetReturnValue = 0;
};

}  // namespace Fennic::Velin
