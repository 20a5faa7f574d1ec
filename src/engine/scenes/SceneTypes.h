// Registers the backgrounds, the scene descriptors and the components that load entities and play sequences, so that
// content can use them.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Velin {

void RegisterSceneTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Velin
