/*
 * Adds the wiring components of this folder to the type registry, together with the parameter
 * structs that their fields hold. It is one plain list without any state, and a type that content
 * should be able to name needs an entry in it.
 */
#include "engine/scenes/wiring/WiringTypes.h"

#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "engine/scenes/placed/TemplatePrefabLoader.h"
#include "engine/scenes/wiring/BaseEventFilter.h"
#include "engine/scenes/wiring/BaseFetcher.h"
#include "engine/scenes/wiring/BaseFetcherWithOffset.h"
#include "engine/scenes/wiring/BaseObjectReferenceResolver.h"
#include "engine/scenes/wiring/BaseSequenceEventEmitter.h"
#include "engine/scenes/wiring/ComponentActions.h"
#include "engine/scenes/wiring/ReferenceResolver.h"
#include "host/objects/Transform.h"
#include "host/objects/types/TypeRegistry.h"

namespace Fennic::Velin {

void RegisterWiringTypes(Host::TypeRegistry& types) {
    types.Add<FetcherPlatformEyeCamera, FetcherPlatformSpaceOrigin, FetcherPlayerOrigin, FetcherUIRotate>();
    types.Add<FetcherWithOffset, FetcherWithOffsetPlatformEyeCamera, FetcherWithOffsetPlatformHand>();
    types.Add<Reference::ReferencedComponent, Reference::ReferencedComponentObserver>();
    types.Add<ObjectReferenceResolverAvatar, ObjectReferenceResolverCharacter>();
    types.Add<ObjectReferenceResolverSceneProp, ObjectReferenceResolverTemplatePrefab>();
    types.Add<SequenceEventEmitterStateSwitch, SequenceEventEmitterStateVariable, SequenceEventEmitterCustom>();
    types.Add<EventFilterBoolean, EventFilterVelinConditional>();
    // The action holds lines and each line holds messages, so both nested row types are added
    // along with it.
    types.Add<ComponentActionTextMessage, ParamActionTextMessageLine, ParamActionTextMessage>();
    types.Add<ComponentActionChangeScene, ParamSceneTransition>();
    // `ComponentActionEndStoryline` brings no row type, because it has no fields and works from
    // the value alone.
    types.Add<ComponentActionChangeAvatar, ParamChangeAvatar, ComponentActionEndStoryline>();
}

}  // namespace Fennic::Velin
