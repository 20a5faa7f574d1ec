/*
 * Adds the info menu's types to the caller's registry in two groups, the controller with its
 * panels and window first and the smaller widgets second.
 */
#include "game/inventory/info_menu/InfoMenuTypes.h"

#include "game/interaction/controls/CustomDirectInteractable.h"
#include "game/inventory/info_menu/MainMenuController.h"
#include "game/inventory/info_menu/MenuWidgets.h"
#include "game/inventory/info_menu/StatusWindow.h"
#include "game/menus/MenuStopper.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/panel/TextVisual.h"
#include "host/services/TextBinder.h"

namespace Fennic::Solvane {

void RegisterInfoMenuTypes(Host::TypeRegistry& types) {
    using namespace UI::InfoMenu;
    // `Add` takes the types as template arguments, so a new component needs its header above and
    // its name in one of these lists.
    types.Add<MainMenuController, MainMenuInstaller, MenuPanel, StatusWindow>();
    types.Add<CircularScrollController, VerticalScroller, NotificationIconDisplayer>();
}

}  // namespace Fennic::Solvane
