#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Velin {

/// Registers the classes of the text tables, the interface rig and the text windows.
void RegisterTextTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Velin
