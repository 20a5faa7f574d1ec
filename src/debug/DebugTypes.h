#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

/// Registers the classes of the debug tools. `RegisterGameTypes` does not include them, because they lie above the
/// game.
void RegisterDebugTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
