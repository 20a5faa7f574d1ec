/*
 * Registers the components and the event arguments of interaction in one call.
 */
#include "host/interaction/InteractionTypes.h"

#include "host/interaction/CarryInteractable.h"
#include "host/interaction/InteractionManager.h"
#include "host/interaction/RigTeleport.h"
#include "host/interaction/SimpleInteractable.h"
#include "host/interaction/SocketInteractor.h"
#include "host/interaction/TouchInteractor.h"
#include "host/objects/types/TypeRegistry.h"

namespace Host {

void RegisterInteractionTypes(TypeRegistry& types) {
    types.Add<InteractionManager, HandController, Interactor, ControllerInteractor, TouchInteractor, SocketInteractor,
              Interactable, SimpleInteractable, CarryInteractable, RigTeleport>();
    // These are plain structs passed to hooks and events, not components, so they are added apart
    // from the list above. Their common base, `InteractionArgs`, is in neither list.
    types.Add<HoverEnterArgs, HoverExitArgs, SelectEnterArgs, SelectExitArgs, ActivateArgs>();
}

}  // namespace Host
