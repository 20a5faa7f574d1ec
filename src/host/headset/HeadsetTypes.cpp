/*
 * Adds HeadsetRig, the one type registered here, to the registry that the caller passes.
 */
#include "host/headset/HeadsetTypes.h"

#include "host/headset/HeadsetRig.h"
#include "host/objects/Transform.h"
#include "host/objects/types/TypeRegistry.h"

namespace Host {

void RegisterHeadsetTypes(TypeRegistry& types) {
    types.Add<HeadsetRig>();
}

}  // namespace Host
