/*
 * Takes the two panels from the scene and binds three presenters, which the container can run and
 * dispose of through the interfaces they share.
 */
#include "game/boot/first_run/TitleMenuCommonInstaller.h"

#include "game/boot/localization/LocalizationConfigurator.h"
#include "game/menus/settings/MenuPresenters.h"
#include "game/menus/settings/OptionSubMenu.h"
#include "game/menus/settings/SettingServices.h"
#include "game/menus/settings/SubMenus.h"

namespace Fennic::Solvane::TitleMenuCommon::Infrastructures {

void TitleMenuCommonInstaller::InstallBindings() {
    using namespace SubMenu;
    Bind<LanguageSubMenu>().FromScene<LanguageSubMenu>();
    Bind<OptionSubMenu>().FromScene<OptionSubMenu>();
    // The presenters are bound under these two interfaces and not under their own types, since
    // they work by being started, not by being asked for.
    Bind<Host::EntryPoint, Host::Disposable>().To<LanguageMenuPresenter>();
    Bind<Host::EntryPoint, Host::Disposable>().To<MovementMenuPresenter>();
    Bind<Host::EntryPoint, Host::Disposable>().To<SubtitleMenuPresenter>();
}

}  // namespace Fennic::Solvane::TitleMenuCommon::Infrastructures
