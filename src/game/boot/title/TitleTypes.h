#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterTitleTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
