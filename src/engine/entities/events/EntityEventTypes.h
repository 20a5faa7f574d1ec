// Makes the entity events, the pickup and their addons known to content.
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Velin {

void RegisterEntityEventTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Velin
