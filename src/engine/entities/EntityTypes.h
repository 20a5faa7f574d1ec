// Registers the entities, their addons and the parameters of entity commands, so that content can use them.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Velin {

void RegisterEntityTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Velin
