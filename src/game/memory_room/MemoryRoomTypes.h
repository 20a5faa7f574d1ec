#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

/// Registers the components and assets of the memory room, so that content can use them.
void RegisterMemoryRoomTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
