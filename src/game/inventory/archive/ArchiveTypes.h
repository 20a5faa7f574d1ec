#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterArchiveTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
