#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

/// All classes above the host that content can name: the game's own, and those of the storeys that it stands on.
void RegisterGameTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
