#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Solvane {

/// The props and monitors, the machines of buildings, and the puzzle kit.
void RegisterDeviceTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Solvane
