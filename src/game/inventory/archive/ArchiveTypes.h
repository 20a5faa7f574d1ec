// Registers the components and assets of the archive, so that content can use them.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterArchiveTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
