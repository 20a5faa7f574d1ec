/*
 * Hands the step machines and the parts of the case to the type registry. The classes are template
 * arguments of `Add`, so a new one needs its header above and its name in a list below.
 */
#include "game/minigames/steps/StepTypes.h"

#include "engine/entities/addons/EntityPropAnimationAddon.h"
#include "engine/player/interaction/EventArgsInteract.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "game/interaction/object/InteractableObject.h"
#include "game/minigames/steps/AttacheCase100100.h"
#include "game/minigames/steps/CaseCompanions.h"
#include "game/minigames/steps/StateSequence100100Manager.h"
#include "game/minigames/steps/StateSequence110000Manager.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/panel/TextVisual.h"
#include "host/picture/particles/Particles.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane {

void RegisterStepTypes(Host::TypeRegistry& types) {
    using namespace StateSequence;
    // The base class `StateSequenceManager` is not listed. Its constructor is protected, so it
    // cannot be created by itself.
    types.Add<StateSequence100100Manager, StateSequence110000Manager>();
    types.Add<AttacheCase100100, ActivationPanelInteractable100100, CasebarrierRotation, ColorParamaters,
              TutorialTextCulling>();
}

}  // namespace Fennic::Solvane
