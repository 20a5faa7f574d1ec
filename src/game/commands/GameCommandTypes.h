// The game's own sequence commands: clues, notices, trials, achievements, the archive, the memory room and the dive.
// They lie above the scenario engine because they need the game's services; engine/commands/ has the general ones.
// Content names a command by its class. Begin with NoticeCommands.h, whose base many of the others share.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

/// Registers every command of this folder, so that content can create it.
void RegisterGameCommandTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
