/*
 * Resolves a command's label names to sequence pointers once, at load, and later moves the
 * processor to one of them by index. `InternalOnSequenceLoaded` fills `_jumpPointers`;
 * `JumpOrGoOn` then tries `ProcessJump` and steps to the next command when that returns false.
 * Names and pointers share one index, so a name changed after loading has no effect on jumps until
 * the pointers are made again.
 */
#include "engine/commands/flow/JumpCommands.h"

#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/core/sequences/SequenceReader.h"
#include "foundation/core/GenericListExtention.h"
#include "host/base/Log.h"

#include <fmt/format.h>

namespace Fennic::Velin {
namespace CommandProsessorJump {

ListOfJumpPointers MakeJumpDestination(SequenceReader& reader, ICommandJump& command) {
    ListOfJumpPointers pointers;
    for (const std::string& name : command.JumpDestinationNames()) {
        // An empty name keeps its slot, so the positions still match: "Tea", "", "Cocoa" gives a
        // pointer, an absent entry and a pointer, and index 2 still means "Cocoa".
        pointers.push_back(name.empty() ? std::nullopt : std::optional(reader.GetLabelPointer(name)));
    }
    return pointers;
}

bool ProcessJump(SequenceProcessor& processor, ICommandJump& command, int index) {
    if (index < 0) {
        throw Host::IndexOutOfRangeException(fmt::format("Jump destination {} is negative.", index));
    }
    const ListOfJumpPointers& pointers = command.JumpPointers();
    // The range test must come first, as it guards the element access. With two pointers, index 2
    // returns false here.
    if (index >= std::ssize(pointers) || !pointers[index]) {
        return false;
    }
    // An unknown label has an entry with an invalid index, unlike an empty name, which has none.
    // Testing it here lets a command run with a bad name in a destination it doesn't take.
    if (pointers[index]->Index == VelinDefine::InvalidIndex) {
        throw Host::IndexOutOfRangeException(
            fmt::format("Label '{}' is not found.", GetJumpDestinationName(command, index)));
    }
    processor.SetSequencePointer(*pointers[index]);
    return true;
}

void GoOnWithoutDestination(SequenceProcessor& processor, int index) {
    // Logged before the step, since `CurrentPointer` must still be at the command that failed to
    // jump.
    Host::Log::Warning(fmt::format("{}: command {} has no jump destination {}, so the next command follows.",
                                   processor.Name(), processor.CurrentPointer().Index, index));
    processor.IncrementPointerWithoutCheck();
}

std::string GetJumpDestinationName(ICommandJump& command, int index) {
    return GenericListExtention::GetOrDefault(command.JumpDestinationNames(), index, {});
}

void SetJumpDestinationName(ICommandJump& command, int index, std::string value) {
    GenericListExtention::SetWithExpand(command.JumpDestinationNames(), index, std::move(value));
}

}  // namespace CommandProsessorJump

const std::string& BaseCommandJump::LabelName() const {
    if (MemberJumpDestinations.empty()) {
        throw Host::IndexOutOfRangeException();
    }
    return MemberJumpDestinations.front();
}

void BaseCommandJump::InternalOnSequenceLoaded(SequenceReader& reader) {
    _jumpPointers = CommandProsessorJump::MakeJumpDestination(reader, *this);
}

void BaseCommandJump::JumpOrGoOn(SequenceProcessor& processor, int index) {
    if (!CommandProsessorJump::ProcessJump(processor, *this, index)) {
        CommandProsessorJump::GoOnWithoutDestination(processor, index);
    }
}

void CommandLogicJump::ProcessLogic(SequenceProcessor& processor) {
    // The variable is read only when the flag is set. With two named destinations, 1 takes the
    // second, 2 logs a warning and goes on, and -1 throws.
    JumpOrGoOn(processor, IsBulkWithVariable ? TargetBulkVariable.GetValue(&processor) : 0);
}

}  // namespace Fennic::Velin
