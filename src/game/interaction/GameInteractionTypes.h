#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterGameInteractionTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
