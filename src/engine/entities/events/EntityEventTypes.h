// Registers the entity events, the pickup and their addons, so that content can use them.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Velin {

void RegisterEntityEventTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Velin
