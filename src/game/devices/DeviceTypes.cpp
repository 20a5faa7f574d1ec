/*
 * Enters the classes of the game's devices into the type registry, so that they can be looked up
 * there as types. One public function calls three local helpers, for props, facility and puzzles,
 * and all of them write into the same registry passed by reference. The calls name classes only:
 * no device is created here. A class missing from the lists causes no compile error, so a new
 * device needs an entry in the helper for its group as well as its include.
 */
#include "game/devices/DeviceTypes.h"

#include "engine/entities/addons/EntityAddonInteractable.h"
#include "engine/entities/events/EntityAddonGrabbableParam.h"
#include "engine/scenes/placed/BaseLoadComponent.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "game/devices/facility/Destination.h"
#include "game/devices/facility/DoorPanelController.h"
#include "game/devices/facility/ElevatorController.h"
#include "game/devices/facility/HugeDoorHandPanelProp.h"
#include "game/devices/facility/LeverGaugeSprite.h"
#include "game/devices/facility/LeverObject.h"
#include "game/devices/facility/OreBox.h"
#include "game/devices/props/ADVGrabbableProp.h"
#include "game/devices/props/ADVHandAnchorProp.h"
#include "game/devices/props/SmallProps.h"
#include "game/devices/props/holo_viewer/HoloReticle.h"
#include "game/devices/props/holo_viewer/HoloViewerPanel.h"
#include "game/devices/props/holo_viewer/SphereGrabController.h"
#include "game/devices/props/holo_viewer/TouchablePoint.h"
#include "game/devices/puzzle/checks/PuzzleChecker.h"
#include "game/devices/puzzle/checks/PuzzleCircularValidator.h"
#include "game/devices/puzzle/checks/PuzzleListOrderValidator.h"
#include "game/devices/puzzle/checks/PuzzleSocketValidator.h"
#include "game/devices/puzzle/checks/PuzzleTextNumberPanel.h"
#include "game/devices/puzzle/rays/MaterialColorTween.h"
#include "game/devices/puzzle/rays/PuzzleMovers.h"
#include "game/devices/puzzle/rays/PuzzleRaycaster.h"
#include "game/devices/puzzle/stages/PuzzlePropDeployer.h"
#include "game/devices/puzzle/stages/PuzzleRoomControllers.h"
#include "game/devices/puzzle/stages/PuzzleSafeInteractionManager.h"
#include "game/devices/puzzle/stages/ScenePropSocketActivator.h"
#include "game/devices/puzzle/stages/StateActivators.h"
#include "game/devices/scene/monitors/SelectableMonitor.h"
#include "game/devices/scene/monitors/UIPcMonitorPanel.h"
#include "game/interaction/controls/CircularInteractable.h"
#include "game/interaction/controls/CustomDirectInteractable.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/panel/PanelGroup.h"
#include "host/panel/PanelImage.h"
#include "host/panel/TextVisual.h"
#include "host/picture/particles/Particles.h"
#include "host/picture/visuals/LineVisual.h"
#include "host/picture/visuals/SpriteVisual.h"
#include "host/services/TextBinder.h"

namespace Fennic::Solvane {
namespace {

// Names are looked up from `Solvane` outward, which is why the types of the sibling namespace are
// written with `Velin::` in front.
void RegisterProps(Host::TypeRegistry& types) {
    types.Add<Velin::Props::ADV::ADVGrabbableProp, Velin::Props::ADV::ADVHandAnchorProp>();
    types.Add<ZaruParticle, KeepOutController, MonochromeParam, Velin::ObjExamineTriggerSwapper, PodController,
              HeadPhoneHoloMonitor>();
    types.Add<UI::PCMonitor::UIPcMonitorPanel, MonitorInteraction::SelectableMonitor,
              MonitorInteraction::MonitorCursor>();

    using namespace SphereHoloViewer;
    // The viewer's namespace is opened only just above this call. The lists before it are resolved
    // without it, so its names cannot make theirs ambiguous.
    types.Add<SphereGrabController, TouchablePoint, SphereHoloViewerDetectPoint, HoloViewerPanel, HoloReticle,
              ParticleRotation>();
}

// A device made of several classes has each of them listed: the lever, for example, needs its
// object, its handle and its gauge. Some, such as `LeverHandle`, have no include of their own name
// and arrive with another header, so removing one include can take away more than one type.
void RegisterFacility(Host::TypeRegistry& types) {
    types.Add<UI::HugeDoorHandPanelProp, Lever::LeverObject, Lever::LeverHandle, Lever::LeverGaugeSprite>();
    types
        .Add<DoorPanelController, DoorPanelDataHolder, DoorPanel::DoorPanelInteractable, Destination, OreBox::OreBox>();

    using namespace Elevator;
    // Covers the controller, the buttons and the skin sets of both. `Elevator` is opened this late
    // for the same reason as the viewer's namespace above.
    types.Add<ElevatorController, ElevatorControllerSkinSet, ElevatorButtonEntity, ElevatorButton,
              ElevatorButtonSkinSet>();
}

// The lists follow the folders under `puzzle/`: first checks, then rays, then stages. `Puzzle` is
// opened at the top because the lists of all three groups use its names.
void RegisterPuzzles(Host::TypeRegistry& types) {
    using namespace Puzzle;
    types.Add<ScriptableObjectPuzzleElement, PuzzleElementHolder, PuzzleChecker, PuzzleSocketAllChecker>();
    // The number panel stands among the validators because its header is in the checks folder too.
    types.Add<PuzzleCircularValidator, PuzzleCompositeAllValidator, PuzzleListOrderValidator, PuzzleSocketValidator,
              PuzzleTextNumberPanel>();

    // From here on come the types of the rays folder, first those that cast or check a ray, then
    // the movers and the colour tween.
    types.Add<PuzzleRaycaster, SimplePuzzleRaycaster, PuzzleReceivedRayChecker, PuzzleRaycastValidator,
              PrismLaserRaycastTail>();
    types.Add<PuzzleFreeRotater, PuzzlePositionMover, PuzzleRotater, MaterialColorTween>();

    types.Add<PuzzlePropDeployer, PuzzlePropDeploymentSave, PuzzleChangeParentItem, Prop::ScenePropSocketActivator>();
    // Each puzzle controller has its own entry, even where two names are close, as with
    // `LastChessPuzzleController` and `LastChessLaserPuzzleController`.
    types.Add<ActivatePuzzleController, CelestialGlobePuzzleController, ChessPuzzleController,
              CrystalHolderPuzzleController, LaserPuzzleController, LastChessLaserPuzzleController,
              LastChessPuzzleController, LastDistributionBoardController, LilyHintControllerPrivateRoom>();
    types.Add<ConditionalObjects::ActivateWithFileFlag, Trigger::TriggerLocalVariable,
              Safe::PuzzleSafeInteractionManager>();
}

}  // namespace

// Nothing in this code reads the registry back between the three calls, so no helper relies on
// what another has added.
void RegisterDeviceTypes(Host::TypeRegistry& types) {
    RegisterProps(types);
    RegisterFacility(types);
    RegisterPuzzles(types);
}

}  // namespace Fennic::Solvane
