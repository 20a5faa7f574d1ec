/*
 * Adds the trial's component and asset types to the registry that the caller passes in. Some of
 * their headers, such as the card's, only forward-declare the types that their fields refer to.
 * The includes here bring in definitions such as that of `InteractionTrigger` before the template
 * `Add` is used.
 */
#include "game/investigation/trial/TrialTypes.h"

#include "engine/player/interaction/InteractionTrigger.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "engine/scenes/placed/LoadPropComponents.h"
#include "game/interaction/controls/ClankIndicator.h"
#include "game/interaction/object/InteractableObject.h"
#include "game/investigation/trial/board/TrialHoloModelController.h"
#include "game/investigation/trial/board/TrialSelectPreset.h"
#include "game/investigation/trial/board/TrialSelectionItem.h"
#include "game/investigation/trial/board/TrialSelectionItemView.h"
#include "game/investigation/trial/board/TrialSelectionProp.h"
#include "game/investigation/trial/board/TrialSelectionTarget.h"
#include "game/investigation/trial/hud/TrialGuideHUD.h"
#include "game/investigation/trial/hud/TrialHudArranger.h"
#include "game/investigation/trial/hud/TrialHudArrangerInAdv.h"
#include "game/investigation/trial/hud/TrialResultProp.h"
#include "game/investigation/trial/hud/TrialTopicControlProp.h"
#include "game/investigation/trial/hud/TrialWidgets.h"
#include "game/investigation/trial/hud/UIMission.h"
#include "game/investigation/trial/props/ExpansionLabProp.h"
#include "game/investigation/trial/props/TrialEntrySystem.h"
#include "game/investigation/trial/props/TrialInfoReticle.h"
#include "game/investigation/trial/props/TrialSceneProps.h"
#include "game/investigation/trial/props/TrialSpatialInfo.h"
#include "game/investigation/trial/stage/TrialBgColorController.h"
#include "game/investigation/trial/stage/TrialBgController.h"
#include "game/investigation/trial/stage/TrialFaceController.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/panel/Panel.h"
#include "host/panel/PanelGroup.h"
#include "host/panel/PanelImage.h"
#include "host/panel/TextVisual.h"
#include "host/panel/Toggle.h"
#include "host/physics/Collider.h"
#include "host/picture/Light.h"
#include "host/picture/particles/Particles.h"
#include "host/picture/visuals/LineVisual.h"
#include "host/picture/visuals/SkinVisual.h"
#include "host/picture/visuals/SpriteVisual.h"
#include "host/services/TextBinder.h"

namespace Fennic::Solvane {

// The directives open three namespaces for this function only, so a type name that occurs in two
// of them would be ambiguous. The leading `::` matters: inside `Fennic::Solvane`, a plain
// `Solvane` would find that namespace first.
void RegisterTrialTypes(Host::TypeRegistry& types) {
    using namespace Velin::Props::Inspection;
    using namespace ::Solvane::Scenes::Game::TestExamination;
    using namespace UI::Trial;

    // Types that exist only inside a preset, such as `ItemData` and `FactSet`, are not listed,
    // though they declare their fields too. Nor is `BaseSpawnFlowProp`, which is abstract and so
    // cannot be created itself.
    types.Add<TrialSelectPreset, TrialSelectionProp, TrialSelectionItem, TrialSelectionItemView>();
    // The `HoloModelIds` of a preset's targets are matched with the ids in this controller's data
    // sets.
    types.Add<TrialSelectionTarget, TrialSelectionTargetView, TrialSelectionTargetBoard, TrialHoloModelController>();

    // `TrialTopicArgs` is missing here because it declares no fields for content; code builds it
    // with its `Create` functions.
    types.Add<TrialTopicPreset, TrialTopicControlProp, TrialGuideHUD, TrialHudArranger, TrialHudArrangerInAdv>();
    types.Add<TrialResultPreset, TrialResultProp, TrialResultMarker>();
    types.Add<UIMission, UIGauge, UIIncrementalText, BillboardFacePlayer>();

    types.Add<TrialBgController, TrialBgColorController, TrialLightController, TrialWallController,
              TrialFaceController>();

    types.Add<TrialSpatialInfo, TrialInfoReticle, TrialLateFollow, ExpansionLabProp, TrialEntrySystem>();
    types.Add<TrialPanelCrash, TrialGramophoneChecker, TrialGramophoneRecordRotate, TrialVaseHitCheck>();
}

}  // namespace Fennic::Solvane
