/*
 * Steers the menu with two flags and a chain of waits. Both flags are raised before the menu
 * opens, the lock on closing is dropped once the archive is in view, and a scope guard lowers both
 * however the coroutine ends.
 */
#include "game/inventory/archive/ArchiveTutorialPlayer.h"

#include "game/inventory/archive/window/ArchiveWindow.h"
#include "game/inventory/info_menu/MainMenuController.h"
#include "game/menus/MenuStopper.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"

namespace Fennic::Solvane::Archive::Domain::Service::Infra {

Host::Task<> ArchiveTutorialPlayer::PlayTutorialAsync(Host::CancellationToken cancellationToken) {
    constexpr float SecondsBeforeOpening = 0.25f;
    const auto menu = m_mainMenuController;
    // Tested before a flag is raised, so this early return leaves nothing to undo.
    if (!menu->IsArchiveUnlocked()) {
        Host::Log::Error("The archive's tutorial cannot play while the archive's file switch is off.", this);
        co_return;
    }
    m_menuStopper->SetIsOpenMainMenuInSequence(true);
    menu->SetIsCloseLockedFromArchiveCommand(true);
    // Also runs when a wait is cancelled. That can happen because this component's lifetime has
    // ended, so both references are tested before use.
    const Host::Finally lowerFlags([&] {
        if (menu && m_menuStopper) {
            m_menuStopper->SetIsOpenMainMenuInSequence(false);
            menu->SetIsCloseLockedFromArchiveCommand(false);
        }
    });

    const auto either = Host::CancellationSource::Linked(cancellationToken, Lifetime());
    co_await Host::Delay(SecondsBeforeOpening, either.Token());
    co_await menu->OpenWhenPossibleAsync(either.Token());
    co_await Host::WaitUntil([&] { return menu->IsOpen() && m_archiveWindow->IsOpen(); }, either.Token());
    // The lock must go before the last wait, which ends only when the menu is closed. Until here
    // it keeps the player from closing the menu before the archive has been shown.
    menu->SetIsCloseLockedFromArchiveCommand(false);
    co_await Host::WaitWhile([&] { return menu->IsOpen(); }, either.Token());
}

}  // namespace Fennic::Solvane::Archive::Domain::Service::Infra
