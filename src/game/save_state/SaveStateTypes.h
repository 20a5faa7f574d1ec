#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterSaveStateTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
