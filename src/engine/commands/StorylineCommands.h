// Commands with which a sequence steers the story: it begins another storyline, or ends the running node.
#pragma once

#include "engine/commands/flow/BaseCommandLogic.h"

namespace Fennic::Velin {

/// The base of commands that steer the storyline. It can check first that the story is at the expected sequence.
template <class TBase>
class BaseStorylineCommand : public TBase {
    HOST_TYPE(BaseStorylineCommand, TBase, HOST_FIELD(IsVerifyCurrentSequenceIndex), HOST_FIELD(ExpectedSequenceIndex),
              HOST_FIELD(UnexpectedSequenceMode))

public:
    /// What happens at another sequence: the command fails, does nothing, or acts all the same.
    HOST_INNER_ENUM(UnexpectedSequenceModeType, Error, Refuse, DoAnyway)

    bool IsVerifyCurrentSequenceIndex = false;  // whether to check; true in commands that an editor creates
    int ExpectedSequenceIndex = 0;
    UnexpectedSequenceModeType UnexpectedSequenceMode = UnexpectedSequenceModeType::Error;

protected:
    void InternalInitializeParameters(int initializeMode) override {
        TBase::InternalInitializeParameters(initializeMode);
        IsVerifyCurrentSequenceIndex = true;
    }

    /// Returns whether the command may act at the story's current sequence. Throws if it may not and the mode is
    /// `Error`.
    bool IsAllowedHere(const SequenceProcessor& processor) const;
};

/// Ends the running storyline, and starts one at another sequence.
class CommandStorylineStart final : public BaseStorylineCommand<BaseCommand> {
    HOST_TYPE(CommandStorylineStart, BaseStorylineCommand<BaseCommand>, HOST_FIELD(TargetSequenceIndex),
              HOST_FIELD(UseNextList), HOST_FIELD(IsStackPlay), HOST_FIELD(NoEventCompatibilityMode))

public:
    int CommandVersion() const override { return 1; }
    bool ProcessInHardSkip() const override { return true; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    int TargetSequenceIndex = 0;  // the sequence; with `UseNextList`, the current node's result that leads to it
    bool UseNextList = false;
    bool IsStackPlay = false;               // the running storyline is resumed afterwards
    bool NoEventCompatibilityMode = false;  // a node with a scene ends without its events, and other sequences go on

private:
    /// Switches the compatibility mode on for commands of version 0, which knew no other.
    void InternalOnVersionChanged(int oldVersion) override;

    int FindTarget(const SequenceProcessor& processor) const;
};

/// Ends the running node with a result, and the sequence with it. The sequence also ends when the command does nothing
/// at this place of the story.
class CommandLogicStorylineExit final : public BaseStorylineCommand<BaseCommandLogic> {
    HOST_TYPE(CommandLogicStorylineExit, BaseStorylineCommand<BaseCommandLogic>, HOST_FIELD(IsWriteReturnValue),
              HOST_FIELD(TargetReturnValue))

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;
    void ProcessLogic(SequenceProcessor& processor) override;

    bool IsWriteReturnValue = true;  // when false, the node's result is 0, and the sequence keeps its own
    int TargetReturnValue = 0;
};

}  // namespace Fennic::Velin
