#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Velin {

/// The components that wire a scene without code.
void RegisterWiringTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Velin
