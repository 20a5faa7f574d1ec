#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

/// The classes of the debug tools. They stand above the game, so the program lists them beside `RegisterGameTypes`.
void RegisterDebugTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
