#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterMenuTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
