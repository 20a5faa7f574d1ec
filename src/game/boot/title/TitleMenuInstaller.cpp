/*
 * Gives the container the scene's own controller and help panel as finished instances, so both
 * stay the objects that the scene refers to. The help presenter is instead bound by type, under
 * its entry point and disposable roles. A separate component writes the version text when it
 * starts.
 */
#include "game/boot/title/TitleMenuInstaller.h"

#include "game/boot/title/TitleMenuController.h"
#include "game/menus/settings/MenuPresenters.h"
#include "game/menus/settings/SettingServices.h"
#include "game/menus/settings/SubMenus.h"
#include "host/panel/TextVisual.h"
#include "host/services/Application.h"

#include <fmt/format.h>

namespace Fennic::Solvane::TitleMenu {

void TitleMenuInstaller::InstallBindings() {
    Bind<TitleMenuController>().ToInstance(m_mainTitleMenuController);
    Bind<SubMenu::HelpSubMenu>().ToInstance(m_helpSubMenu);
    Bind<Host::EntryPoint, Host::Disposable>().To<SubMenu::HelpMenuPresenter>();
}

void AppVersionViewer::OnStarted() {
    const Host::ApplicationFacts& program = Host::Application::Facts();
    m_textVersion->SetText(fmt::format("version {} ({})", program.version, program.buildNumber));
}

}  // namespace Fennic::Solvane::TitleMenu
