#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Velin {

void RegisterStateTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Velin
