// Carries changes between the archive's manager and its window. A paper that the player has read for the first time is
// stored as read, and adds what it tells to the probe log.
#pragma once

#include "game/inventory/archive/ArchiveDto.h"
#include "host/frame/Subscription.h"
#include "host/injection/EntryPoint.h"

namespace Fennic::Solvane::Archive {

namespace Domain::Service {
class IArchiveDtoManager;
}

namespace Presentation {

namespace UIView::Infra {
class ArchiveWindow;
}

namespace Presenter {

class ArchivePresenter final : public Host::EntryPoint, public Host::Disposable {
public:
    ArchivePresenter(Host::Ref<Domain::Service::IArchiveDtoManager> archiveDtoManager,
                     Host::Ref<UIView::Infra::ArchiveWindow> archiveWindow)
        : m_archiveDtoManager(std::move(archiveDtoManager)), m_archiveWindow(std::move(archiveWindow)) {}

    void Initialize() override;
    void Dispose() override { m_compositeDisposable.Clear(); }

private:
    void OnFirstReading(const ArchiveDto& paper) const;

    Host::Ref<Domain::Service::IArchiveDtoManager> m_archiveDtoManager;
    Host::Ref<UIView::Infra::ArchiveWindow> m_archiveWindow;
    Host::SubscriptionGroup m_compositeDisposable;
};

}  // namespace Presenter
}  // namespace Presentation
}  // namespace Fennic::Solvane::Archive
