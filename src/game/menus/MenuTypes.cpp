#include "game/menus/MenuTypes.h"

#include "game/memory_room/travel/IMemoryRoomTransitioner.h"
#include "game/menus/DialogFacade.h"
#include "game/menus/DialogPresenters.h"
#include "game/menus/MenuButton.h"
#include "game/menus/MenuStopper.h"
#include "game/menus/pause/PauseType.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/picture/visuals/MeshVisual.h"
#include "host/pointer/PointerSource.h"
#include "host/services/TextBinder.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane {

void RegisterMenuTypes(Host::TypeRegistry& types) {
    using namespace UI::Dialog;
    types.Add<SystemMenu::UIView::MenuButton, SystemMenu::UIView::OutGameTopButton>();
    types.Add<DialogFacade, DialogModel, SwitchAnimatorDialogPresenter, SwitchEventDialogPresenter, DialogEvent>();
    types.Add<MenuStopper, Menu::Infrastructures::MenuCommonInstaller>();
}

}  // namespace Fennic::Solvane
