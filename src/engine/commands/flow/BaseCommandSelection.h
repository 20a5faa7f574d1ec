// The base of commands that let the player choose from a set of answers, and branch on his answer. With `IsUseJump`
// each answer has a label, and the command has no block end:
//
//     { "$type": "CommandInteractionSelection", "SelectionSetIndex": 110100,
//       "IsUseJump": true, "TargetJumpLabels": ["Leave", "Tea", "Cocoa"] }
//
// Answers count from 1. Entry 0 is where a hard skip goes, so it should be the way out. Without `IsUseJump` the command
// opens a block that runs once, reads the answer as the value `Selection`, and needs a `CommandLogicEndBlock`.
#pragma once

#include "engine/commands/flow/JumpCommands.h"

namespace Fennic::Velin {

class BaseCommandSelection : public BaseCommand,
                             public ICommandLogic,
                             public ICommandJump,
                             public ICommandInteraction,
                             public ICommandLoopIndenter {
    HOST_TYPE(BaseCommandSelection, BaseCommand, HOST_FIELD(SelectionSetIndex), HOST_FIELD(SelectionStyleIndex),
              HOST_FIELD(IsUseJump), HOST_FIELD(TargetJumpLabels))

public:
    /// Waits for the answer, also in fast-forward. During a hard skip nothing is shown, and the answer is 0.
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    /// Jumps or enters the block. When the player's answer has no label he is asked again; when there was no answer
    /// and no label either, the next command follows.
    void ProcessLogic(SequenceProcessor& processor) override;
    void ProcessLogicOnDisabled(SequenceProcessor& processor) override;

    std::vector<std::string>& JumpDestinationNames() override { return TargetJumpLabels; }
    const ListOfJumpPointers& JumpPointers() const override { return _pointers; }

    // The block never repeats, but a Break or Continue inside it leaves it.
    bool OpensBlock() const override { return !IsUseJump; }
    bool CheckIndent(SequenceProcessor& /*processor*/) override { return true; }
    bool IsCheckInfinity() const override { return false; }
    bool CheckLoopOnDeindent(SequenceProcessor& /*processor*/) override { return false; }
    bool OnBreak(SequenceProcessor& /*processor*/) override { return true; }

    int SelectionSetIndex = 0;    // the set that is offered
    int SelectionStyleIndex = 0;  // the style in which the choice UI presents the set
    bool IsUseJump = false;
    std::vector<std::string> TargetJumpLabels;  // one label for each answer; an answer with an empty name does not jump

protected:
    /// Takes only the label names, from any kind of selection. Other sources are ignored.
    void InternalPasteParameters(const BaseCommand& source) override;
    void InternalOnSequenceLoaded(SequenceReader& reader) override;

private:
    ListOfJumpPointers _pointers;
    bool m_hasPlayerAnswered = false;  // whether he gave an answer when the command was last played
};

}  // namespace Fennic::Velin
