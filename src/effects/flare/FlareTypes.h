/*
 * Declares the function that adds the lens flare types to a registry.
 */
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic {

void RegisterFlareTypes(Host::TypeRegistry& types);

}  // namespace Fennic
