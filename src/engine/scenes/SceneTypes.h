#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic::Velin {

void RegisterSceneTypes(Host::TypeRegistry& types);

}  // namespace Fennic::Velin
