#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterPsychometryTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
