#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterExplorationTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
