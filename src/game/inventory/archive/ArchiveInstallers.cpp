/*
 * Ties the archive's interfaces to the classes behind them. The service installer supplies the
 * manager and the stores of its states. The scene installer adds the source of the tables, the
 * window, and the presenter and entry point, both of which take that manager in their
 * constructors.
 */
#include "game/inventory/archive/ArchiveInstallers.h"

#include "game/inventory/archive/ArchiveEntryPoint.h"
#include "game/inventory/archive/ArchivePresenter.h"
#include "game/inventory/archive/IArchiveDtoManager.h"
#include "game/inventory/archive/window/ArchiveWindow.h"

namespace Fennic::Solvane::Archive {

void Infrastructure::ArchiveServiceInstaller::InstallBindings() {
    using namespace Domain;
    Bind<Service::IArchiveStateManager>().To<Repository::Infra::VelinArchiveStateManager>();
    Bind<Service::IReleaseConditionStateManager>().To<Service::Infra::VelinReleaseConditionStateManager>();
    Bind<Service::IArchiveDtoManager>().FromTemplate(m_archiveDtoManager);
}

void Installer::ArchiveInstaller::InstallBindings() {
    using Archive::EntryPoint::ArchiveEntryPoint;
    using Presentation::UIView::Infra::ArchiveWindow;
    Bind<Domain::Repository::IArchiveDataRepository>()
        .To<Domain::Repository::Infra::AddressableArchiveDataRepository>();
    // Bound only by the interfaces that start and end it: the presenter works through its
    // subscriptions and offers no other calls.
    Bind<Host::EntryPoint, Host::Disposable>().To<Presentation::Presenter::ArchivePresenter>();
    Bind<ArchiveWindow>().FromScene<ArchiveWindow>();
    // The reload is bound to the entry point's class, so it runs the same `InitializeAsync` as
    // startup.
    Bind<ArchiveEntryPoint, SubMenu::IArchiveReload, Host::EntryPoint, Host::Disposable>().To<ArchiveEntryPoint>();
}

}  // namespace Fennic::Solvane::Archive
