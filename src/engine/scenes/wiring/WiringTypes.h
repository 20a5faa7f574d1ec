#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Velin {

/// Registers the components that connect the objects of a scene without code.
void RegisterWiringTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Velin
