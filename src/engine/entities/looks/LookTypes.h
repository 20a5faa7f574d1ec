// The renderer addons and the data of their modes, for content to name.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Velin {

void RegisterLookTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Velin
