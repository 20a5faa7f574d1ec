#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Velin {

/// Registers the classes for interactions and selections, so that content can use them.
void RegisterInteractionTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Velin
