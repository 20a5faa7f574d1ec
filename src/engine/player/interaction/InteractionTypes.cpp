/*
 * Adds the interaction and selection classes to a type registry, the parameters and selection data
 * in a call of their own.
 */
#include "engine/player/interaction/InteractionTypes.h"

#include "engine/entities/BaseEntityProp.h"
#include "engine/player/interaction/DataSelectionSet.h"
#include "engine/player/interaction/DetectionEntityTrigger.h"
#include "engine/player/interaction/InteractionGeneralController.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/physics/Collider.h"

namespace Fennic::Velin {

void RegisterInteractionTypes(Host::TypeRegistry& types) {
    types.Add<InteractionTrigger, EventArgsInteract, DetectionEntityTrigger, InteractionGeneralLoopEndComponent>();
    // `ParamEntityInteractionGeneral` brings the fields of its base, which is not added here.
    types.Add<ParamEntityInteractionGeneral, DataSelectionSet, ParamSelectionSet>();
}

}  // namespace Fennic::Velin
