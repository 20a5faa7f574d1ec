#include "engine/commands/flow/BlockCommands.h"

#include "engine/core/sequences/SequenceProcessor.h"

namespace Fennic::Velin {
namespace {

bool WasEarlierBranchEntered(const ICommandIndenter& branch) {
    for (const auto* before = branch.LastIndenterBeforeThis(); before; before = before->LastIndenterBeforeThis()) {
        if (before->LastCheckIndent()) {
            return true;
        }
    }
    return false;
}

/// Closes the block whose end the pointer has reached, and skips the "else" branches that follow it.
void LeaveChain(SequenceProcessor& processor) {
    while (AsBlockStart(processor.GetCurrentCommand())) {
        processor.JumpToNextDeindent();
    }
    processor.CurrentPointer().PopIndent();
}

/// Moves the pointer to the block end of the innermost loop, which stays open, and returns that loop.
ICommandLoopIndenter& GoToEndOfLoop(SequenceProcessor& processor) {
    for (;; LeaveChain(processor)) {
        processor.JumpToNextDeindent();
        if (auto* const loop = dynamic_cast<ICommandLoopIndenter*>(processor.CurrentPointer().PeekIndent().Opener)) {
            return *loop;
        }
    }
}

}  // namespace

// ---- Branches ----

bool CommandLogicElsif::CheckIndent(SequenceProcessor& processor) {
    return !WasEarlierBranchEntered(*this) && CheckCondition(processor);
}

bool CommandLogicElse::CheckIndent(SequenceProcessor& /*processor*/) {
    return !WasEarlierBranchEntered(*this);
}

// ---- Loops ----

bool CommandLogicLoopSimple::CheckLoopOnDeindent(SequenceProcessor& /*processor*/) {
    if (++m_completedPasses < MaxLoopCount) {
        return true;
    }
    m_completedPasses = 0;
    return false;
}

bool CommandLogicLoopSimple::OnBreak(SequenceProcessor& /*processor*/) {
    m_completedPasses = 0;
    return true;
}

// ---- Early exits ----

void CommandLogicBreak::ProcessLogic(SequenceProcessor& processor) {
    for (;; LeaveChain(processor)) {
        ICommandLoopIndenter& loop = GoToEndOfLoop(processor);
        loop.SetIsBreak(true);
        if (loop.OnBreak(processor)) {
            return;
        }
    }
}

void CommandLogicContinue::ProcessLogic(SequenceProcessor& processor) {
    GoToEndOfLoop(processor);
}

void CommandLogicEnd::ProcessLogic(SequenceProcessor& processor) {
    if (IsWriteReturnValue) {
        processor.SetReturnValue(TargetReturnValue);
    }
    processor.ForcePointerToEnd();
}

}  // namespace Fennic::Velin
