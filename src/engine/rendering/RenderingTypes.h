#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Velin {

void RegisterRenderingTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Velin
