#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterPauseTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
