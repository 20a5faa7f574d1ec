/*
 * Adds both base classes of installers to the given type registry.
 */
#include "host/injection/Installer.h"

#include "host/objects/types/TypeRegistry.h"

namespace Host {

void RegisterInjectionTypes(TypeRegistry& types) {
    types.Add<InstallerComponent, InstallerAsset>();
}

}  // namespace Host
