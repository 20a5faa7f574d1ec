#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterStepTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
