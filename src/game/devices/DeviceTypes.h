#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

/// The props, the facility's machines and the puzzle kit.
void RegisterDeviceTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
