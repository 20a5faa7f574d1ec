// Commands that wait for or clear a line that is already on screen, and that set how lines end. None of them is played
// in hard skip.
//
//     { "$type": "CommandText", "ParamIndex": 110103, "IsSkipInputWait": true },
//     ...                                                             // these commands run while the line stands
//     { "$type": "CommandWatiTextWindow", "IsAutoMode": false }
#pragma once

#include "engine/core/sequences/BaseCommand.h"

namespace Fennic::Velin {

/// Waits until the processor's line has ended: by the player's input, and with `isAutoMode` also by itself. Lines of
/// parallel processors only end by themselves. The wait ends early when somebody cuts waits short.
Host::Task<> WaitForShownLineAsync(const SequenceProcessor& processor, bool isAutoMode, Host::CancellationToken token);

/// Waits for the line that a `CommandText` with `IsSkipInputWait` has left on screen.
class CommandWatiTextWindow final : public BaseCommand {
    HOST_TYPE(CommandWatiTextWindow, BaseCommand, HOST_FIELD(IsAutoMode))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::WatiTextWindow; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    bool IsAutoMode = true;  // the line ends by itself, or with a click before
};

/// Closes the windows of this sequence, and the examine text.
class CommandTextClear final : public BaseCommand {
    HOST_TYPE(CommandTextClear, BaseCommand)

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::TextClear; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;
};

/// Takes the advance button away from the player, or gives it back. Holds until the storyline resets temporary changes.
class CommandTextForceForward final : public BaseCommand {
    HOST_TYPE(CommandTextForceForward, BaseCommand, HOST_FIELD(TargetFlag), HOST_FIELD(TargetFlagSecond))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::TextForceForward; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    bool TargetFlag = true;         // lines ignore the button, and end by themselves
    bool TargetFlagSecond = false;  // they do not end by themselves either, until another sequence clears this flag
};

}  // namespace Fennic::Velin
