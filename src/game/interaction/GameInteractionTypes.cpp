#include "game/interaction/GameInteractionTypes.h"

#include "game/interaction/XRInteractionToolkitInstaller.h"
#include "game/interaction/controls/CircularInteractable.h"
#include "game/interaction/controls/ClankIndicator.h"
#include "game/interaction/controls/CustomDirectInteractable.h"
#include "game/interaction/controls/CustomDirectInteractor.h"
#include "game/interaction/controls/HoverOnlyOneSideInteractable.h"
#include "game/interaction/controls/PushInteractable.h"
#include "game/interaction/controls/PushInteractionShape.h"
#include "game/interaction/hands/AvatarHandVisibleController.h"
#include "game/interaction/hands/HandPoseChangers.h"
#include "game/interaction/hands/LongArm.h"
#include "game/interaction/sockets/GrabInteractable.h"
#include "host/objects/SceneObject.h"
#include "host/objects/types/TypeRegistry.h"

namespace Fennic::Solvane {
namespace {

using namespace Interaction;

void RegisterHands(Host::TypeRegistry& types) {
    types.Add<LongArm, AvatarHandVisibleController, AvatarHandDissolver>();
    types.Add<HandPose::InteractableHandPoseChanger, HandPose::InteractorHandPoseChanger,
              HandPose::LaserHandPoseChanger>();
}

void RegisterControls(Host::TypeRegistry& types) {
    types.Add<CustomDirect::CustomDirectInteractable, CustomDirect::CustomDirectInteractor,
              Reticle::CustomDirectInteractorReticle, HoverOnlyInteractor, HoverOnlyOneSideInteractable>();
    types.Add<PushInteractable, PushInteractionShape, PushInteractableHapticSource>();
    types.Add<CircularInteractable, AxisCircularInteractablePresenter, TransformCircularInteractablePresenter,
              SmoothDampCircularInteractablePresenter>();
    types.Add<ClankIndicator, ClankInteractable>();
}

void RegisterSockets(Host::TypeRegistry& types) {
    types.Add<GrabInteractable>();
}

}  // namespace

void RegisterGameInteractionTypes(Host::TypeRegistry& types) {
    types.Add<XRInteractionToolkitInstaller>();
    RegisterHands(types);
    RegisterControls(types);
    RegisterSockets(types);
}

}  // namespace Fennic::Solvane
