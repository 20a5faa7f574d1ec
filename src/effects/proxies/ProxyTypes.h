/*
 * Declares the function that registers the proxy components with a type registry.
 */
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic {

void RegisterProxyTypes(Host::TypeRegistry& types);

}  // namespace Fennic
