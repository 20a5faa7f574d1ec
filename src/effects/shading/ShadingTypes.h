/*
 * Declares the one call that registers the shading types.
 */
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic {

void RegisterShadingTypes(Host::TypeRegistry& types);

}  // namespace Fennic
