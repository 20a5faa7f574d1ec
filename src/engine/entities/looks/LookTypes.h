// Registers the renderer addons and the data of their render modes, so that content can use them.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Velin {

void RegisterLookTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Velin
