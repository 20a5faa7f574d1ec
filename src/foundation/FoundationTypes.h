#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic {

void RegisterFoundationTypes(Host::TypeRegistry& types);

}  // namespace Fennic
