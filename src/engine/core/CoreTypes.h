// Registers the types of the engine's core under their names, so that content can use them.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Velin {

void RegisterCoreTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Velin
