#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Velin {

void RegisterCommandTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Velin
