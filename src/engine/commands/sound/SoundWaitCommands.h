// Commands that hold a sequence for the sound. Neither waits while the player skips.
//
//     { "$type": "CommandWaitADXEvent", "EventType": "CUE_Dream_On" }
#pragma once

#include "engine/core/sequences/BaseCommand.h"

#include <string>

namespace Fennic::Velin {

/// Waits until a cue reaches a marked point. Fails for an event that the sound project does not know. While there is no
/// sound it ends at once, with a warning.
class CommandWaitADXEvent final : public BaseCommand {
    HOST_TYPE(CommandWaitADXEvent, BaseCommand, HOST_FIELD(EventType))

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::WaitADXEvent; }
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;

    std::string EventType;

private:
    Host::Task<> WaitForEventAsync(Host::CancellationToken token) const;
};

/// Retired: outside a skip it fails with `NotImplementedException`.
class CommandWaitAudio final : public BaseCommand {
    HOST_TYPE(CommandWaitAudio, BaseCommand)

public:
    EnumTypeCommand CommandType() const override { return EnumTypeCommand::WaitAudio; }
    int CommandVersion() const override { return 0; }
    bool IsDeprecated() const override { return true; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;
};

}  // namespace Fennic::Velin
