#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterBootTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
