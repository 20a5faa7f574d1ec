#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterInfoMenuTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
