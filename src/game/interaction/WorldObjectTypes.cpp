/*
 * Adds the types that make up world objects to the registry it is given: the objects, their hand
 * guides, the search indicators and small scene parts. One public function calls a local helper
 * for each group, and all of them write to the same registry. The helpers do not use each other's
 * results. Guide and Indicator are each opened only in the helper that needs them, so their names
 * cannot clash elsewhere.
 */
#include "game/interaction/WorldObjectTypes.h"

#include "engine/entities/BaseEntityProp.h"
#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "game/interaction/guide/GuideComponents.h"
#include "game/interaction/guide/HandGuideManager.h"
#include "game/interaction/guide/HandGuideProcessor.h"
#include "game/interaction/indication/EntityInteractIndicator.h"
#include "game/interaction/indication/IndicateIcon.h"
#include "game/interaction/indication/InteractableIndicator.h"
#include "game/interaction/indication/InteractableSearchController.h"
#include "game/interaction/memory/MemoryDiveAnimationController.h"
#include "game/interaction/object/InteractableObject.h"
#include "game/interaction/object/ObjectCompanions.h"
#include "game/interaction/parts/PermanentData.h"
#include "game/interaction/parts/SceneParts.h"
#include "game/interaction/parts/SendIntaractorParams.h"
#include "game/interaction/parts/SocketSimpleAnimation.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/picture/particles/Particles.h"
#include "host/picture/visuals/MeshVisual.h"
#include "host/picture/visuals/SkinVisual.h"
#include "host/picture/visuals/SpriteVisual.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane {
namespace {

using namespace Interaction;

void RegisterObjects(Host::TypeRegistry& types) {
    using namespace Fennic::InteractableObject;
    // The namespace and the class inside it have the same name, so the class is written with its
    // full path. The bare name would be ambiguous here, even with the namespace opened above.
    types.Add<Fennic::InteractableObject::InteractableObject, InteractionCanceller, InteractionEventAddon,
              InteractableObjectResourceHolder, PropParentWatcher>();
    types.Add<DataPickupReactionText, PickupReaction::ItemPickupReactionSequence>();
    types.Add<IndicateIcon, EntityInteractIndicator>();
    types.Add<MemoryDiveAnimationController, MemoryDiveHandEffectAnimEventReceiver>();
}

void RegisterGuides(Host::TypeRegistry& types) {
    using namespace Guide;
    types.Add<HandGuideManager, HandGuideProcessor, HandGuidePoseController, GuideInteractableFacade,
              GuideInteractableProcessor>();
}

void RegisterSearch(Host::TypeRegistry& types) {
    using namespace Indicator;
    // The installer is outside Indicator and needs its own path, unlike the three types before it.
    types.Add<InteractableSearchController, InteractableIndicator, InteractableIndicatorManagerProxy,
              Interaction::Infrastructures::InteractableIndicatorManagerInstaller>();
}

void RegisterParts(Host::TypeRegistry& types) {
    types.Add<SocketSimpleAnimation, ConstraintTransformEyeCamera, ParticleSwitch, SendIntaractorParams>();
    // PermanentData is again both a namespace and a type in it, hence the repeated name.
    types.Add<Data::PermanentData::PermanentData, LocalizeTextResolver>();
    types.Add<Locomotion::Domain::Service::Infra::InteractionLocomotionValidator,
              HandPanel::DeruVedHandPanelInteractable>();
}

}  // namespace

void RegisterWorldObjectTypes(Host::TypeRegistry& types) {
    RegisterObjects(types);
    RegisterGuides(types);
    RegisterSearch(types);
    RegisterParts(types);
}

}  // namespace Fennic::Solvane
