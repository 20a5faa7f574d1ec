#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Velin {

void RegisterCoreTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Velin
