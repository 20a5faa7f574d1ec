/*
 * Registers DataStoryline, the one type added here, with the host's type registry.
 */
#include "engine/state/StateTypes.h"

#include "engine/state/DataStoryline.h"
#include "host/objects/types/TypeRegistry.h"

namespace Fennic::Velin {

void RegisterStateTypes(Host::TypeRegistry& types) {
    types.Add<DataStoryline>();
}

}  // namespace Fennic::Velin
