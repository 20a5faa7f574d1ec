// Registers the components and assets of the title, so that content can use them.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterTitleTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
