/*
 * Declares a registration function that needs only a forward declaration of the registry.
 */
#pragma once

namespace Host {
class TypeRegistry;
}

namespace Fennic {

void RegisterTrackTypes(Host::TypeRegistry& types);

}  // namespace Fennic
