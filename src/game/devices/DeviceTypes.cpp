#include "game/devices/DeviceTypes.h"

#include "engine/entities/events/EntityAddonGrabbableParam.h"
#include "game/devices/facility/HugeDoorHandPanelProp.h"
#include "game/devices/facility/LeverGaugeSprite.h"
#include "game/devices/facility/LeverObject.h"
#include "game/devices/props/ADVGrabbableProp.h"
#include "game/devices/props/ADVHandAnchorProp.h"
#include "game/devices/puzzle/checks/PuzzleChecker.h"
#include "game/devices/puzzle/checks/PuzzleCircularValidator.h"
#include "game/devices/puzzle/checks/PuzzleListOrderValidator.h"
#include "game/devices/puzzle/checks/PuzzleSocketValidator.h"
#include "game/devices/puzzle/checks/PuzzleTextNumberPanel.h"
#include "game/devices/puzzle/rays/MaterialColorTween.h"
#include "game/devices/puzzle/rays/PuzzleMovers.h"
#include "game/devices/puzzle/rays/PuzzleRaycaster.h"
#include "game/devices/puzzle/stages/PuzzleRoomControllers.h"
#include "game/devices/puzzle/stages/PuzzleSafeInteractionManager.h"
#include "game/devices/puzzle/stages/ScenePropSocketActivator.h"
#include "game/devices/puzzle/stages/StateActivators.h"
#include "game/interaction/controls/CircularInteractable.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/panel/PanelGroup.h"
#include "host/panel/PanelImage.h"
#include "host/panel/TextVisual.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Solvane {
namespace {

void RegisterProps(Host::TypeRegistry& types) {
    types.Add<Velin::Props::ADV::ADVGrabbableProp, Velin::Props::ADV::ADVHandAnchorProp>();
}

void RegisterFacility(Host::TypeRegistry& types) {
    types.Add<UI::HugeDoorHandPanelProp, Lever::LeverObject, Lever::LeverHandle, Lever::LeverGaugeSprite>();
}

void RegisterPuzzles(Host::TypeRegistry& types) {
    using namespace Puzzle;
    types.Add<ScriptableObjectPuzzleElement, PuzzleElementHolder, PuzzleChecker, PuzzleSocketAllChecker>();
    types.Add<PuzzleCircularValidator, PuzzleCompositeAllValidator, PuzzleListOrderValidator, PuzzleSocketValidator,
              PuzzleTextNumberPanel>();

    types.Add<PuzzleRaycaster, SimplePuzzleRaycaster, PuzzleReceivedRayChecker, PuzzleRaycastValidator,
              PrismLaserRaycastTail>();
    types.Add<PuzzleFreeRotater, PuzzlePositionMover, PuzzleRotater, MaterialColorTween>();

    types.Add<Prop::ScenePropSocketActivator>();
    types.Add<ActivatePuzzleController, CelestialGlobePuzzleController, ChessPuzzleController,
              CrystalHolderPuzzleController, LaserPuzzleController, LastChessLaserPuzzleController,
              LastChessPuzzleController, LastDistributionBoardController, LilyHintControllerPrivateRoom>();
    types.Add<ConditionalObjects::ActivateWithFileFlag, Trigger::TriggerLocalVariable,
              Safe::PuzzleSafeInteractionManager>();
}

}  // namespace

void RegisterDeviceTypes(Host::TypeRegistry& types) {
    RegisterProps(types);
    RegisterFacility(types);
    RegisterPuzzles(types);
}

}  // namespace Fennic::Solvane
