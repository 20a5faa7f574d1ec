/*
 * Enters the components of the menus in the host's type registry, in one pass that ends with those
 * of the settings. The many includes are there because headers such as that of the menu button
 * only declare the animator, the mesh and the pointer source that their fields refer to; here
 * those classes are complete.
 */
#include "game/menus/MenuTypes.h"

#include "game/memory_room/travel/IMemoryRoomTransitioner.h"
#include "game/menus/ControlName.h"
#include "game/menus/DialogFacade.h"
#include "game/menus/DialogPresenters.h"
#include "game/menus/MenuAnchor.h"
#include "game/menus/MenuButton.h"
#include "game/menus/MenuStopper.h"
#include "game/menus/SaveFileNotice.h"
#include "game/menus/pause/PauseType.h"
#include "game/menus/settings/IArchiveReload.h"
#include "game/menus/settings/OptionSubMenu.h"
#include "game/menus/settings/SettingInstallers.h"
#include "game/menus/settings/SettingServices.h"
#include "game/menus/settings/SubMenus.h"
#include "game/menus/settings/VignettePreviewer.h"
#include "game/menus/system/SystemMenuController.h"
#include "game/menus/system/SystemMenuEffector.h"
#include "game/menus/system/SystemMenuInstaller.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/panel/PanelImage.h"
#include "host/panel/Slider.h"
#include "host/panel/TextVisual.h"
#include "host/picture/visuals/MeshVisual.h"
#include "host/pointer/PointerSource.h"
#include "host/services/TextBinder.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane {
namespace {

// Stands apart so that its using directives, which shorten the names of the settings' namespaces,
// do not reach the other lists.
void RegisterSettingTypes(Host::TypeRegistry& types) {
    using namespace SubMenu;
    using namespace MovementSetting::Infrastructure;
    types.Add<MovementSettingInstaller, SubtitleSettingInstaller, ConfigSave::Infrastructures::ConfigSaveInstaller>();
    types.Add<DefaultMovementSettingParameter, OptionSubMenu, LanguageSubMenu, HelpSubMenu, ExtraContentSubMenu>();
    types.Add<BooleanValueToggleButton, FloatValueToggleButton, LanguageToggleButton, MovementTypeToggleButton>();
    types.Add<TurnTypeToggleButton, TabToggleButton, InformationDisplayer, SolvaneSliderExtension, VignettePreviewer>();
}

}  // namespace

void RegisterMenuTypes(Host::TypeRegistry& types) {
    using namespace UI::Dialog;
    // IButtonClickedTrigger is not in the list: it is an abstract interface without a HOST_TYPE,
    // and MenuButton implements it.
    types.Add<SystemMenu::UIView::MenuButton, SystemMenu::UIView::OutGameTopButton>();
    types.Add<DialogFacade, DialogModel, SwitchAnimatorDialogPresenter, SwitchEventDialogPresenter, DialogEvent>();
    // The installer goes together with MenuStopper, since its one field refers to the stopper that
    // it binds. A new component of the menus belongs in one of these lists too.
    types.Add<MenuAnchor, ControlName, DeviceOnly, MenuStopper, SaveFileNotice,
              Menu::Infrastructures::MenuCommonInstaller>();
    types.Add<SystemMenu::SystemMenuController, SystemMenu::SystemMenuEffector, SystemMenu::SystemMenuInstaller>();
    RegisterSettingTypes(types);
}

}  // namespace Fennic::Solvane
