/*
 * Adds the types for hands, controls, sockets and sight to one registry. The public function
 * passes that registry to a helper for each group and then on to the registration of world
 * objects. Nothing is stored here, so the registry is the only thing that changes. Including a
 * header registers nothing: a new type must also be named in one of the lists. The types are
 * template arguments, so a misspelt name stops the build.
 */
#include "game/interaction/GameInteractionTypes.h"

#include "game/interaction/WorldObjectTypes.h"
#include "game/interaction/XRInteractionToolkitInstaller.h"
#include "game/interaction/controls/CircularInteractable.h"
#include "game/interaction/controls/ClankIndicator.h"
#include "game/interaction/controls/CustomDirectInteractable.h"
#include "game/interaction/controls/CustomDirectInteractor.h"
#include "game/interaction/controls/HoverOnlyInteractable.h"
#include "game/interaction/controls/HoverOnlyOneSideInteractable.h"
#include "game/interaction/controls/PushInteractable.h"
#include "game/interaction/controls/PushInteractionShape.h"
#include "game/interaction/hands/AvatarHandVisibleController.h"
#include "game/interaction/hands/DesktopPose.h"
#include "game/interaction/hands/HandPoseChangers.h"
#include "game/interaction/hands/HandsInSight.h"
#include "game/interaction/hands/LongArm.h"
#include "game/interaction/hands/OwnMotion.h"
#include "game/interaction/sight/GazeableObject.h"
#include "game/interaction/sight/SimpleLaserSight.h"
#include "game/interaction/sight/VRPlatformManagerTrackingFetcher.h"
#include "game/interaction/sockets/DelayInteractableSelectedChecker.h"
#include "game/interaction/sockets/GrabInteractable.h"
#include "game/interaction/sockets/HapticEventSource.h"
#include "game/interaction/sockets/InteractionEventRelays.h"
#include "game/interaction/sockets/InteractionTagFilteredInteractors.h"
#include "game/interaction/sockets/PositionRespawners.h"
#include "game/interaction/sockets/SocketSelectTargetProxy.h"
#include "host/objects/SceneObject.h"
#include "host/objects/types/TypeRegistry.h"

namespace Fennic::Solvane {
namespace {

using namespace Interaction;

void RegisterHands(Host::TypeRegistry& types) {
    types.Add<LongArm, OwnMotion, DesktopPose, HandsInSight, AvatarHandVisibleController, AvatarHandDissolver>();
    types.Add<HandPose::InteractableHandPoseChanger, HandPose::InteractorHandPoseChanger,
              HandPose::LaserHandPoseChanger>();
}

void RegisterControls(Host::TypeRegistry& types) {
    // Only the namespace Interaction is open for the whole source, so types from deeper ones, such
    // as CustomDirect and Reticle, carry their qualifier.
    types.Add<CustomDirect::CustomDirectInteractable, CustomDirect::CustomDirectInteractor,
              Reticle::CustomDirectInteractorReticle, HoverOnlyInteractor, HoverOnlyInteractable,
              HoverOnlyOneSideInteractable>();
    types.Add<PushInteractable, PushInteractionShape, PushInteractableHapticSource>();
    // The wheel input and the three presenters are types of their own, so adding the dial does not
    // cover them.
    types.Add<CircularInteractable, MouseWheelTurner, AxisCircularInteractablePresenter,
              TransformCircularInteractablePresenter, SmoothDampCircularInteractablePresenter>();
    types.Add<ClankIndicator, ClankInteractable>();
}

void RegisterSockets(Host::TypeRegistry& types) {
    types.Add<DataInteractionTag, InteractionTagHolder, InteractorInteractionTagHolder,
              InteractionTagFilteredHoverInteractor, InteractionTagFilteredSocketInteractor>();
    types.Add<GrabInteractable, SocketSelectTargetProxy, EventOfSocketSelectTargetProxy, LocalPositionRespawner,
              OriginPositionRespawner, SimplePositionRespawner>();
    // The Event qualifier belongs to the first three names only. The last two are found without
    // it.
    types.Add<Event::InteractableEventProxy, Event::InteractorEventProxy, Event::TagDetectionInteractableEvent,
              CompositeAllInteractableEvent, InteractorSelectedOnHoverEnteredFilter>();
    types.Add<Delay::DelayInteractableSelectedChecker, Spatial::HapticEventSource>();
}

void RegisterSight(Host::TypeRegistry& types) {
    using namespace LaserSight;
    // LaserSight is opened inside this function alone, which keeps its names out of the other
    // helpers. Gaze is not opened, so its types are written with it.
    types.Add<Gaze::GazeManager, Gaze::GazeableObject, Gaze::GazeInstaller>();
    types.Add<SimpleLaserSight, LaserSightDrawerDestination, LaserSightDrawerLine, LaserSightDrawerObject,
              SearchLightDrawerObject>();
    types.Add<TrackingFetcher::VRPlatformManagerTrackingFetcher>();
}

}  // namespace

// The helpers above are local to this source, so other code cannot register a single group and has
// to come through here.
void RegisterGameInteractionTypes(Host::TypeRegistry& types) {
    types.Add<XRInteractionToolkitInstaller>();
    RegisterHands(types);
    RegisterControls(types);
    RegisterSockets(types);
    RegisterSight(types);
    // Without this call, the registry would get no InteractableObject, guides or indicators from
    // this function.
    RegisterWorldObjectTypes(types);
}

}  // namespace Fennic::Solvane
