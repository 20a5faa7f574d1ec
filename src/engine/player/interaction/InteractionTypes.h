#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Velin {

void RegisterInteractionTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Velin
