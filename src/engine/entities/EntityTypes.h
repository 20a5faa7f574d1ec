#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Velin {

void RegisterEntityTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Velin
