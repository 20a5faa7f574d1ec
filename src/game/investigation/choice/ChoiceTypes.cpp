/*
 * Registers types in two groups: the choice tables' data, then the scene components that show a
 * choice.
 */
#include "game/investigation/choice/ChoiceTypes.h"

#include "game/devices/scene/time_limit/UITimerGauge.h"
#include "game/interaction/controls/CustomDirectInteractable.h"
#include "game/investigation/choice/DataSelection.h"
#include "game/investigation/choice/InFrontOfWalls.h"
#include "game/investigation/choice/UISelectionAnswerPanel.h"
#include "game/investigation/choice/UISelectionController.h"
#include "game/investigation/choice/UISelectionQuestionPanel.h"
#include "game/investigation/choice/UISelectionView.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/services/TextBinder.h"

namespace Fennic::Solvane {

void RegisterChoiceTypes(Host::TypeRegistry& types) {
    using namespace UI::Selection;
    // A table holds its sets as ParamSelection objects, so both are registered together.
    types.Add<DataSelection, ParamSelection>();
    // GraphInteractionController and SelectionDisplaySet are absent because they declare no
    // HOST_TYPE; a display set is made in code and filled from a table's set.
    types.Add<UISelectionController, UISelectionView, UISelectionAnswerPanel, UISelectionQuestionPanel,
              InFrontOfWalls>();
}

}  // namespace Fennic::Solvane
