/*
 * Enters the title's components in the type registry, from the entry point and installer to the
 * panel controllers and the two types used after the end credits. Several included headers belong
 * to classes that the components' own headers only declare in advance, such as `TextVisual` and
 * `MenuButton`.
 */
#include "game/boot/title/TitleTypes.h"

#include "game/boot/localization/LocalizationConfigurator.h"
#include "game/boot/title/AfterEndCredit.h"
#include "game/boot/title/TitleEntryPoint.h"
#include "game/boot/title/TitleMenuController.h"
#include "game/boot/title/TitleMenuInstaller.h"
#include "game/boot/title/TitlePanelControllers.h"
#include "game/memory_room/progress/MemoryRoomSaveDataLoader.h"
#include "game/memory_room/room/MemoryRoomDirector.h"
#include "game/memory_room/room/MemoryRoomEntryPoint.h"
#include "game/memory_room/room/MemoryStorageSystem.h"
#include "game/memory_room/travel/MemoryRoomFadeProxy.h"
#include "game/menus/MenuButton.h"
#include "game/menus/pause/PauseType.h"
#include "game/menus/settings/IConfigSaveController.h"
#include "game/menus/settings/SubMenus.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/panel/TextVisual.h"
#include "sound/placed/FNSRegion.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane {

void RegisterTitleTypes(Host::TypeRegistry& types) {
    using namespace TitleMenu;
    // A new title component that content is to name belongs in one of these lists. The grouping
    // only keeps related types together.
    types.Add<TitleEntryPoint, TitleMenuInstaller, AppVersionViewer>();
    types.Add<TitleMenuController, TitleLanguageMenuController, TitleOptionMenuController>();
    types.Add<AfterEndCredit::TitleReturnProcessor, AfterEndCredit::LocalizeRandomRenderer>();
}

}  // namespace Fennic::Solvane
