// Jumps to labels. A command lists label names, and takes one of them by its index:
//
//     { "$type": "CommandLogicJump", "MemberJumpDestinations": ["Tea", "Cocoa"], "IsBulkWithVariable": true,
//       "TargetBulkVariable": { "SourceType": "StateFile", "Index": 110102 } },
//     { "$type": "CommandLogicLabel", "LabelName": "Tea" },
//
// Names are resolved when the sequence is loaded. A jump may enter and leave blocks. The 201st jump to one label in a
// run fails as an endless loop.
#pragma once

#include "engine/commands/flow/BaseCommandLogic.h"
#include "engine/core/sequences/ParamSequencePointer.h"
#include "engine/core/values/ParamVelinValueTarget.h"

#include <optional>
#include <string>
#include <vector>

namespace Fennic::Velin {

/// The place of each label that a command names; absent for an empty name.
using ListOfJumpPointers = std::vector<std::optional<ParamSequencePointer>>;

/// A command that jumps to one of several labels.
class ICommandJump {
public:
    virtual ~ICommandJump() = default;
    virtual std::vector<std::string>& JumpDestinationNames() = 0;

    /// The resolved labels, in the order of the names. Empty until the sequence is loaded.
    virtual const ListOfJumpPointers& JumpPointers() const = 0;
};

namespace CommandProsessorJump {

/// Resolves the command's label names. A name that no label carries fails only when a jump takes it.
ListOfJumpPointers MakeJumpDestination(SequenceReader& reader, ICommandJump& command);

/// Jumps to the destination with this index. Returns false, and leaves the pointer alone, when the list is too short
/// or the name is empty. Throws `IndexOutOfRangeException` for a negative index and for an unknown label.
[[nodiscard]] bool ProcessJump(SequenceProcessor& processor, ICommandJump& command, int index);

/// For a command that found no destination with this index: logs a warning, and goes on with the next command.
void GoOnWithoutDestination(SequenceProcessor& processor, int index);

/// Returns the label name with this index, or an empty string past the end of the list.
std::string GetJumpDestinationName(ICommandJump& command, int index);

/// Sets the label name with this index. A list that is too short is first filled up with empty names.
void SetJumpDestinationName(ICommandJump& command, int index, std::string value);

}  // namespace CommandProsessorJump

/// The base of the flow commands that do nothing but jump.
class BaseCommandJump : public BaseCommandLogic, public ICommandJump {
    HOST_TYPE(BaseCommandJump, BaseCommandLogic, HOST_FIELD(MemberJumpDestinations))

public:
    int CommandVersion() const override { return 0; }

    std::vector<std::string>& JumpDestinationNames() final { return MemberJumpDestinations; }
    const ListOfJumpPointers& JumpPointers() const final { return _jumpPointers; }

    /// Returns the first destination. Throws `IndexOutOfRangeException` when the list is empty.
    const std::string& LabelName() const;
    void SetLabelName(std::string name) { CommandProsessorJump::SetJumpDestinationName(*this, 0, std::move(name)); }

    std::vector<std::string> MemberJumpDestinations;

protected:
    explicit BaseCommandJump(std::string defaultLabel) : MemberJumpDestinations{std::move(defaultLabel)} {}

    /// Jumps to the destination with this index, or goes on with the next command when there is none.
    void JumpOrGoOn(SequenceProcessor& processor, int index);

private:
    void InternalOnSequenceLoaded(SequenceReader& reader) final;

    ListOfJumpPointers _jumpPointers;
};

class CommandLogicJump final : public BaseCommandJump {
    HOST_TYPE(CommandLogicJump, BaseCommandJump, HOST_FIELD(IsBulkWithVariable), HOST_FIELD(TargetBulkVariable))

public:
    CommandLogicJump() : BaseCommandJump("Placeholder") {}

    EnumTypeCommand CommandType() const override { return EnumTypeCommand::LogicJump; }
    void ProcessLogic(SequenceProcessor& processor) override;

    bool IsBulkWithVariable = false;           // otherwise the first destination is taken
    ParamVelinValueTarget TargetBulkVariable;  // the index of the destination, from 0
};

}  // namespace Fennic::Velin
