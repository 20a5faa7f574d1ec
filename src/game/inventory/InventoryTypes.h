#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterInventoryTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
