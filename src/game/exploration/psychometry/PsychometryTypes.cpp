/*
 * Hands the type registry one list of component types for the hands, objects, detectors, players
 * and effects of psychometry. The calls to Add are grouped by role only, and nothing is created
 * here.
 */
#include "game/exploration/psychometry/PsychometryTypes.h"

#include "game/exploration/psychometry/PsychometryDetectors.h"
#include "game/exploration/psychometry/PsychometryEffects.h"
#include "game/exploration/psychometry/PsychometryIndicator.h"
#include "game/exploration/psychometry/PsychometryObject.h"
#include "game/exploration/psychometry/PsychometryPlayer.h"
#include "game/exploration/psychometry/PsychometryShow.h"
#include "host/animation/states/StateAnimator.h"
#include "host/interaction/Interactable.h"
#include "host/interaction/Interactor.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/picture/particles/Particles.h"
#include "platform/devices/ButtonInputs.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane {

void RegisterPsychometryTypes(Host::TypeRegistry& types) {
    using namespace Psychometry::Impl;
    using namespace Psychometry::Effect;
    types.Add<PsychometryHand, PsychometryHandProxy, PsychometryObject, PsychometryObjectProxy, PsychometryIndicator,
              Second::PsychometryObjectSwitcher>();
    types.Add<PsychometryHandHoverDetector, PsychometryObjectHoverDetector, PsychometryObjectSelectDetector,
              SimpleSelectDetector>();
    types.Add<PsychometryPlayer, PsychometryHoverPlayer, PsychometryAnimatorProcessor, PsychometryFetcher>();
    types.Add<PsychometryHandEffect, PsychometryObjectEffect, PsychometryObjectPairEffect, PsychometryBillboard>();
}

}  // namespace Fennic::Solvane
