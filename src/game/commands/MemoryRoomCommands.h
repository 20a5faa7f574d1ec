// The two commands with which the story reaches the memory room.
#pragma once

#include "engine/core/sequences/BaseCommand.h"

namespace Fennic::Velin {

/// Plays the step into the next day on the chart, and waits for it. Outside a memory room it only warns.
class CommandDezuzadDirector final : public BaseCommand {
    HOST_TYPE(CommandDezuzadDirector, BaseCommand)

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;
};

/// Ends the game as a return to the title does, but in the room that follows a theme song. Nothing is saved.
class CommandForceLoadAfterThemeSong final : public BaseCommand {
    HOST_TYPE(CommandForceLoadAfterThemeSong, BaseCommand)

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;
};

}  // namespace Fennic::Velin
