#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterMemoryRoomTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
