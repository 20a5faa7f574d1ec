// The title scene's own installer, and the component that shows the program's version. The scene also names the
// `TitleMenuCommonInstaller`.
#pragma once

#include "host/injection/Installer.h"

namespace Host {
class TextVisual;
}
namespace Fennic::Solvane::SubMenu {
class HelpSubMenu;
}

namespace Fennic::Solvane::TitleMenu {

class TitleMenuController;

/// Binds the `TitleMenuController`, and connects its help panel with the settings.
class TitleMenuInstaller final : public Host::InstallerComponent {
    HOST_TYPE(TitleMenuInstaller, Host::InstallerComponent, HOST_FIELD(m_mainTitleMenuController),
              HOST_FIELD(m_helpSubMenu))

protected:
    void InstallBindings() override;

private:
    Host::Ref<TitleMenuController> m_mainTitleMenuController;
    Host::Ref<SubMenu::HelpSubMenu> m_helpSubMenu;
};

/// Shows "version 1.0.0 (1)", with the number of the build in brackets.
class AppVersionViewer final : public Host::Component {
    HOST_TYPE(AppVersionViewer, Host::Component, HOST_FIELD(m_textVersion))

protected:
    void OnStarted() override;

private:
    Host::Ref<Host::TextVisual> m_textVersion;
};

}  // namespace Fennic::Solvane::TitleMenu
