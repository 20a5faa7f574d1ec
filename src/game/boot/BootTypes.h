// Registers the components and assets of the boot, so that content can use them.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterBootTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
