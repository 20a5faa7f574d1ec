#include "game/exploration/ExplorationTypes.h"

#include "game/exploration/dive/MemoryDiveManager.h"
#include "game/exploration/dive/MemoryDiveTransitionAnimEventReciver.h"
#include "host/objects/types/TypeRegistry.h"

namespace Fennic::Solvane {

void RegisterExplorationTypes(Host::TypeRegistry& types) {
    types.Add<MemoryDive::MemoryDiveManager, InteractableObject::MemoryDiveTransitionAnimEventReciver>();
}

}  // namespace Fennic::Solvane
