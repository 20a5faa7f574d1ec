// Keeps the catalogue of papers in step with the save slot, and tells the player what has been released. See
// IArchiveDtoManager.h. `ArchiveServiceInstaller` makes it from a template, which has the first lines of its notices.
#pragma once

#include "game/inventory/archive/ArchiveStores.h"
#include "game/inventory/archive/IArchiveDtoManager.h"
#include "host/frame/RunSlot.h"

namespace Fennic::Solvane::Archive::Domain::Service::Infra {

class ArchiveDtoManager final : public BaseArchiveDtoManager {
    HOST_TYPE(ArchiveDtoManager, BaseArchiveDtoManager, HOST_FIELD(m_canOpenSystemText),
              HOST_FIELD(m_releaseConditionOpenedSystemText), HOST_INJECT(m_stateManager),
              HOST_INJECT(m_releaseConditionStateManager))

public:
    Host::Task<ArchiveDtos> ConvertAsync(ArchiveTables dataArchives) override;
    Host::Task<> UpdateArchiveStateAsync(int archiveIndex, ArchiveState newArchiveState,
                                         Host::CancellationToken cancellationToken) override;
    Host::Task<> UpdateReleaseConditionStateAsync(int archiveReleaseConditionIndex, bool isReleased,
                                                  Host::CancellationToken cancellationToken) override;
    Host::Observable<ArchiveDtoPtr> OnArchiveDtoUpdatedAsObservable() const override {
        return m_archiveDtoUpdatedSubject;
    }

    /// All papers, in the order of their tables. Empty until a conversion has succeeded.
    const ArchiveDtos& Catalogue() const { return m_archiveDtos; }

private:
    Host::Task<ArchiveDtoPtr> MakeDtoAsync(ParamArchive row);

    /// Waits for the catalogue. Returns a token that is cancelled with the caller's, and when the catalogue is
    /// replaced.
    Host::Task<Host::CancellationToken> WaitForCatalogueAsync(Host::CancellationToken token);

    Host::Task<> StoreAndAnnounceAsync(ArchiveDtoPtr paper, Host::CancellationToken token);
    void Emit(const ArchiveDtoPtr& paper);

    Host::TextRef m_canOpenSystemText;
    Host::TextRef m_releaseConditionOpenedSystemText;

    Host::Ref<IArchiveStateManager> m_stateManager;
    Host::Ref<IReleaseConditionStateManager> m_releaseConditionStateManager;

    ArchiveDtos m_archiveDtos;
    Host::RunSlot m_conversion;
    Host::CancellationToken m_catalogueLife;  // cancelled when the next conversion begins
    Host::TaskSource<> m_converted;           // completes with the newest conversion, even if that fails
    Host::Subject<ArchiveDtoPtr> m_archiveDtoUpdatedSubject;
};

}  // namespace Fennic::Solvane::Archive::Domain::Service::Infra
