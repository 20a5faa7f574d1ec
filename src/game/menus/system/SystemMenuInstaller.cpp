/*
 * Binds the menu controller and its panels as existing instances, and leaves three presenters for
 * the container to create.
 */
#include "game/menus/system/SystemMenuInstaller.h"

#include "game/menus/settings/MenuPresenters.h"
#include "game/menus/settings/OptionSubMenu.h"
#include "game/menus/settings/SettingServices.h"
#include "game/menus/settings/SubMenus.h"
#include "game/menus/system/SystemMenuController.h"

namespace Fennic::Solvane::SystemMenu {

void SystemMenuInstaller::InstallBindings() {
    using namespace SubMenu;
    Bind<SystemMenuController>().ToInstance(m_systemMenuController);
    // Without this panel there is no binding for LanguageSubMenu here, instead of a binding to an
    // empty reference.
    if (m_languageSubMenu) {
        Bind<LanguageSubMenu>().ToInstance(m_languageSubMenu);
    }
    Bind<OptionSubMenu>().ToInstance(m_optionSubMenu);
    Bind<HelpSubMenu>().ToInstance(m_helpSubMenu);
    // Bound by interface only, so these lines do not answer a request for MovementMenuPresenter
    // itself.
    Bind<Host::EntryPoint, Host::Disposable>().To<MovementMenuPresenter>();
    Bind<Host::EntryPoint, Host::Disposable>().To<SubtitleMenuPresenter>();
    Bind<Host::EntryPoint, Host::Disposable>().To<HelpMenuPresenter>();
}

}  // namespace Fennic::Solvane::SystemMenu
