/*
 * Adds four pointer types to the registry that the caller passes in, in one call and without any
 * state of its own.
 */
#include "host/pointer/PointerTypes.h"

#include "host/objects/types/TypeRegistry.h"
#include "host/pointer/ColliderCaster.h"
#include "host/pointer/PointerModule.h"
#include "host/pointer/PointerSource.h"

namespace Host {

void RegisterPointerTypes(TypeRegistry& types) {
    types.Add<PointerCaster, ColliderCaster, PointerModule, PointerSource>();
}

}  // namespace Host
