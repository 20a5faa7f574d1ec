/*
 * Declares the function that adds the effect commands to a type registry.
 */
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic {

void RegisterEffectCommandTypes(Host::TypeRegistry& types);

}  // namespace Fennic
