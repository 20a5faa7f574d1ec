#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

/// All classes of the game that content can name.
void RegisterGameTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
