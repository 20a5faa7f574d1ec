/*
 * Joins manager and window with one subscription in each direction. A paper announced by the
 * manager refreshes its element in the window, and a paper reported by the window is stored
 * through the manager and may release entries of the probe log.
 */
#include "game/inventory/archive/ArchivePresenter.h"

#include "game/inventory/archive/IArchiveDtoManager.h"
#include "game/inventory/archive/window/ArchiveWindow.h"
#include "game/investigation/probe_log/ProbeLogReleaseNotifier.h"

namespace Fennic::Solvane::Archive::Presentation::Presenter {

void ArchivePresenter::Initialize() {
    m_archiveDtoManager->OnArchiveDtoUpdatedAsObservable()
        .Subscribe([this](const ArchiveDtoPtr& paper) { m_archiveWindow->UpdateElement(*paper); })
        .AddTo(m_compositeDisposable);
    m_archiveWindow->OnArchiveStateUpdatedAsObservable()
        .Subscribe([this](const ArchiveDtoPtr& paper) { OnFirstReading(*paper); })
        .AddTo(m_compositeDisposable);
}

void ArchivePresenter::OnFirstReading(const ArchiveDto& paper) const {
    const ArchiveEntity& row = paper.Entity;
    // Stores the state that the paper already carries, so it has to be set before the event is
    // sent. The empty token means that `Dispose` does not cancel this save.
    m_archiveDtoManager->UpdateArchiveStateAsync(row.Index(), paper.ArchiveState, {}).Forget();
    if (row.ReleasesProbeLog()) {
        ProbeLog::ReleaseNotifier::ProbeLogReleaseNotifier::Instance()
            ->ReleaseProbeAndNotifyAsync({row.ProbeLogTableName(), row.SecondLineTextId()}, row.SubjectSaveIndices(),
                                         row.SubjectInfoSaveIndices(), {})
            .Forget();
    }
}

}  // namespace Fennic::Solvane::Archive::Presentation::Presenter
