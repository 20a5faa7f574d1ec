#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Velin {

/// The text tables, the interface rig and the text windows.
void RegisterTextTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Velin
