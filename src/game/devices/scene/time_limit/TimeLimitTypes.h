#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterTimeLimitTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
