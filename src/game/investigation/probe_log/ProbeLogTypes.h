#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

void RegisterProbeLogTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
