/*
 * Reserves a locomotion level for the processor that plays the command, or gives that processor's
 * reservation up. `LevelOf` translates the command's mode for the controller, while `ModeOf` goes
 * the other way and serves only to upgrade version 0 data.
 */
#include "engine/commands/player/CommandChangeLocomotionMode.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/player/locomotion/LocomotionController.h"

namespace Fennic::Velin {
namespace {

using Level = LocomotionController::ModeReserveType;
using Mode = CommandChangeLocomotionMode::MovilityModeType;

Level LevelOf(Mode mode) {
    switch (mode) {
        case Mode::Movable:
            return Level::AllowByCommand;
        case Mode::NoMove:
            return Level::NoMoveBySequence;
        case Mode::AllDisable:
            return Level::DisableBySystem;
    }
    // The switch has no default, so a value outside the enum ends here instead of reserving some
    // arbitrary level.
    throw Host::NotImplementedException("");
}

Mode ModeOf(Level level) {
    // Several levels share a mode, so the way back is not exact: `DisableDefault` becomes
    // `AllDisable`, which `LevelOf` turns into `DisableBySystem`. Levels not named here count as
    // movable.
    switch (level) {
        case Level::DisableDefault:
        case Level::DisableBySystem:
            return Mode::AllDisable;
        case Level::NoMoveBySequence:
            return Mode::NoMove;
        default:
            return Mode::Movable;
    }
}

}  // namespace

void CommandChangeLocomotionMode::InternalOnVersionChanged(int oldVersion) {
    if (oldVersion == 0) {
        MovilityMode = ModeOf(static_cast<Level>(ModeReserveType));
    }
}

Host::Task<> CommandChangeLocomotionMode::PlayAsync(SequenceProcessor& processor, Host::CancellationToken /*token*/) {
    if (IsReserve) {
        VelinManager::Locomotion()->ReserveLocomotionMode(LevelOf(MovilityMode), &processor);
    } else {
        // The mode plays no part in giving up a reservation; the processor alone identifies it.
        VelinManager::Locomotion()->DisposeLocomotionMode(&processor);
    }
    return {};
}

}  // namespace Fennic::Velin
