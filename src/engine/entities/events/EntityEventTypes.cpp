/*
 * Passes the event, pickup and trigger classes of this folder to the registry that the caller
 * supplies, and keeps no state of its own.
 */
#include "engine/entities/events/EntityEventTypes.h"

#include "engine/entities/events/BaseEventEntity.h"
#include "engine/entities/events/EntityAddonEventTrigger.h"
#include "engine/entities/events/EntityAddonGrabbableParam.h"
#include "engine/entities/events/EntityAddonPickup.h"
#include "engine/entities/events/EntityTriggerInteractable.h"
#include "engine/player/interaction/InteractionTrigger.h"
#include "foundation/math/VelocityEstimatorAdvanced.h"
#include "host/objects/types/TypeRegistry.h"

namespace Fennic::Velin {

// Content names a class by its `$type`, as in the example for the pickup, so a class added to this
// folder needs an entry here.
void RegisterEntityEventTypes(Host::TypeRegistry& types) {
    types.Add<EventArgsEntity, EntityAddonEventTrigger>();
    types.Add<EventEntityStart, EventEntityInteract, EventEntityCustomEvent>();
    types.Add<EventEntityPickupGrab, EventEntityPickupRelease>();
    types.Add<EntityAddonPickup, EntityAddonGrabbableParam, EntityTriggerInteractable>();
}

}  // namespace Fennic::Velin
