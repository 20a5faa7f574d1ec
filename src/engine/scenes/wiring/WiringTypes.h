// Registers the components that connect the objects of a scene without code, so that content can use them.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Velin {

void RegisterWiringTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Velin
