#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterTrialTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
