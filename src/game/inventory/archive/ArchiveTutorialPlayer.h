// Shows the player his archive in the middle of a sequence: opens the info menu on it, with the other panels locked,
// and waits until he has closed the menu. The story has to turn on the archive's file switch, 1099, before.
#pragma once

#include "game/inventory/archive/IArchiveDtoManager.h"

namespace Fennic::Solvane {
class MenuStopper;
}

namespace Fennic::Solvane::UI::InfoMenu {
class MainMenuController;
}

namespace Fennic::Solvane::Archive::Presentation::UIView::Infra {
class ArchiveWindow;
}

namespace Fennic::Solvane::Archive::Domain::Service::Infra {

class ArchiveTutorialPlayer final : public BaseArchiveTutorialPlayer {
    HOST_TYPE(ArchiveTutorialPlayer, BaseArchiveTutorialPlayer, HOST_FIELD(m_mainMenuController),
              HOST_FIELD(m_archiveWindow), HOST_FIELD(m_menuStopper))

public:
    /// Logs an error and ends at once while the archive is locked.
    Host::Task<> PlayTutorialAsync(Host::CancellationToken cancellationToken) override;

private:
    Host::Ref<UI::InfoMenu::MainMenuController> m_mainMenuController;
    Host::Ref<Presentation::UIView::Infra::ArchiveWindow> m_archiveWindow;
    Host::Ref<MenuStopper> m_menuStopper;
};

}  // namespace Fennic::Solvane::Archive::Domain::Service::Infra
