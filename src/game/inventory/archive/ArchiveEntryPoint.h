// Fills the archive's window from the save slot: when the engine is ready, at the start of every game, and after the
// saves have been deleted or the game was reverted. The storyline waits for it.
#pragma once

#include "game/inventory/archive/ArchiveStores.h"
#include "game/menus/settings/IArchiveReload.h"
#include "host/frame/RunSlot.h"
#include "host/injection/EntryPoint.h"

#include <optional>

namespace Fennic::Solvane::Archive {

namespace Domain::Service {
class IArchiveDtoManager;
}

namespace Presentation::UIView::Infra {
class ArchiveWindow;
}

namespace EntryPoint {

class ArchiveEntryPoint final : public Host::EntryPoint, public Host::Disposable, public SubMenu::IArchiveReload {
public:
    ArchiveEntryPoint(Host::Ref<Domain::Repository::IArchiveDataRepository> dataRepository,
                      Host::Ref<Domain::Service::IArchiveDtoManager> dtoManager,
                      Host::Ref<Presentation::UIView::Infra::ArchiveWindow> archiveWindow);

    void Initialize() override;
    void Dispose() override;

    /// Converts the catalogue and builds the window. Cancels an earlier call that is still running.
    Host::Task<> InitializeAsync(Host::CancellationToken token) override;

private:
    void RebuildAtEachGame();
    Host::Task<> FindTablesAsync(Host::CancellationToken token);

    Host::Ref<Domain::Repository::IArchiveDataRepository> m_dataRepository;
    Host::Ref<Domain::Service::IArchiveDtoManager> m_dtoManager;
    Host::Ref<Presentation::UIView::Infra::ArchiveWindow> m_archiveWindow;

    std::optional<ArchiveTables> m_tables;  // kept, so that a new game's conversion begins before its first release
    Host::RunSlot m_run;
    Host::SubscriptionGroup m_following;
};

}  // namespace EntryPoint
}  // namespace Fennic::Solvane::Archive
