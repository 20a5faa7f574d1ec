// Registers the components and assets of the pause system, so that content can use them.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterPauseTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
