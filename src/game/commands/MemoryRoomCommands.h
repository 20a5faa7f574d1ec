// Commands for the memory room: one plays its step into the next day, the other takes the player there after a theme
// song.
#pragma once

#include "engine/core/sequences/BaseCommand.h"

namespace Fennic::Velin {

/// Plays the step into the next day on the chart, and waits for it. Outside a memory room it only logs a warning.
class CommandDezuzadDirector final : public BaseCommand {
    HOST_TYPE(CommandDezuzadDirector, BaseCommand)

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;
};

/// Ends the game as a return to the title does, but in the room that follows a theme song. Nothing is saved. While
/// auto-save is locked, the player is back in his saved game there.
class CommandForceLoadAfterThemeSong final : public BaseCommand {
    HOST_TYPE(CommandForceLoadAfterThemeSong, BaseCommand)

public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor& processor, Host::CancellationToken token) override;
};

}  // namespace Fennic::Velin
