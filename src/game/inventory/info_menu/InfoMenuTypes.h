// Registers the components and assets of the info menu, so that content can use them.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterInfoMenuTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
