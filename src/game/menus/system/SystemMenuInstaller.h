// Binds the system menu and its panels for the permanent scene, and connects the panels with the settings.
#pragma once

#include "host/injection/Installer.h"

namespace Fennic::Solvane::SubMenu {
class HelpSubMenu;
class LanguageSubMenu;
class OptionSubMenu;
}  // namespace Fennic::Solvane::SubMenu

namespace Fennic::Solvane::SystemMenu {

class SystemMenuController;

class SystemMenuInstaller final : public Host::InstallerComponent {
    HOST_TYPE(SystemMenuInstaller, Host::InstallerComponent, HOST_FIELD(m_systemMenuController),
              HOST_FIELD(m_languageSubMenu), HOST_FIELD(m_optionSubMenu), HOST_FIELD(m_helpSubMenu))

protected:
    void InstallBindings() override;

private:
    Host::Ref<SystemMenuController> m_systemMenuController;
    Host::Ref<SubMenu::LanguageSubMenu> m_languageSubMenu;  // may be empty: the menu has no page for languages
    Host::Ref<SubMenu::OptionSubMenu> m_optionSubMenu;
    Host::Ref<SubMenu::HelpSubMenu> m_helpSubMenu;
};

}  // namespace Fennic::Solvane::SystemMenu
