#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterChoiceTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
