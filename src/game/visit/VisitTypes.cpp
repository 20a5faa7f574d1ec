/*
 * Enters the hand component in the given registry, so that it is known by type.
 */
#include "game/visit/VisitTypes.h"

#include "game/visit/LongArm.h"
#include "host/objects/types/TypeRegistry.h"

namespace Fennic::Solvane {

void RegisterVisitTypes(Host::TypeRegistry& types) {
    types.Add<Visit::LongArm>();
}

}  // namespace Fennic::Solvane
