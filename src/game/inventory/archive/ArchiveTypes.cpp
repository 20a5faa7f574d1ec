/*
 * Makes the archive's classes known to the type registry, grouped as assets, services, installers
 * and parts of the window. Classes that are made through injection bindings alone, such as the
 * presenter, the entry point and the stores of states, are not listed.
 */
#include "game/inventory/archive/ArchiveTypes.h"

#include "game/interaction/controls/CustomDirectInteractable.h"
#include "game/inventory/archive/ArchiveDtoManager.h"
#include "game/inventory/archive/ArchiveInstallers.h"
#include "game/inventory/archive/ArchiveTutorialPlayer.h"
#include "game/inventory/archive/window/ArchiveButton.h"
#include "game/inventory/archive/window/ArchiveDetail.h"
#include "game/inventory/archive/window/ArchiveElement.h"
#include "game/inventory/archive/window/ArchiveReleaser.h"
#include "game/inventory/archive/window/ArchiveWindow.h"
#include "game/inventory/info_menu/MainMenuController.h"
#include "game/menus/MenuStopper.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/panel/TextVisual.h"
#include "host/services/TextBinder.h"

namespace Fennic::Solvane {

void RegisterArchiveTypes(Host::TypeRegistry& types) {
    using namespace Archive;
    using namespace Archive::Presentation::UIView::Infra;
    // `ParamArchive` is left out although it describes its fields: it has no base type and occurs
    // only as a row inside `DataArchive`.
    types.Add<DataArchive, Domain::Object::ArchiveRankSkin, MaterialClassificationData>();
    // These two have fields that are filled from content, such as the notice texts and the
    // references to the menu, so they have to be registered.
    types.Add<Domain::Service::Infra::ArchiveDtoManager, Domain::Service::Infra::ArchiveTutorialPlayer>();
    types.Add<Archive::Infrastructure::ArchiveServiceInstaller, Installer::ArchiveInstaller>();
    types.Add<ArchiveWindow, ArchivePage, PaginationMark, CurrentPageMark, ArchiveButton>();
    types.Add<ArchiveElement, ArchiveDetail, ArchiveReleaser>();
}

}  // namespace Fennic::Solvane
