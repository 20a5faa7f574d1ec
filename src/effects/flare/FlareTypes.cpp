/*
 * Adds the lens flare component and its settings object to a type registry.
 */
#include "effects/flare/FlareTypes.h"

#include "effects/flare/LensFlare.h"
#include "host/objects/types/TypeRegistry.h"

namespace Fennic {

void RegisterFlareTypes(Host::TypeRegistry& types) {
    types.Add<LensFlare, LensFlareSettings>();
}

}  // namespace Fennic
