#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterGameCommandTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
