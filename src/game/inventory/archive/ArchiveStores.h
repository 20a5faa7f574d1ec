// Loads the archive's tables from the content, and its states from the current save slot. Loading a state waits for the
// engine. Saving one changes the current slot at once, and completes when slot 0 has been saved. While auto-save is
// locked, the change gets into the file with the next save.
#pragma once

#include "game/inventory/archive/ArchiveDto.h"
#include "host/frame/Task.h"

namespace Fennic::Solvane::Archive::Domain {

namespace Service {

class IArchiveStateManager {
public:
    virtual ~IArchiveStateManager() = default;

    /// Returns the stored number unchecked, even if it is no member of `ArchiveState`.
    virtual Host::Task<ArchiveState> LoadStateAsync(int index) = 0;
    virtual Host::Task<> SaveStateAsync(int index, ArchiveState newArchiveState) = 0;
};

class IReleaseConditionStateManager {
public:
    virtual ~IReleaseConditionStateManager() = default;

    /// Condition 0 is always met.
    virtual Host::Task<bool> LoadStateAsync(int index) = 0;
    virtual Host::Task<> SaveStateAsync(int index, bool isReleased) = 0;
};

namespace Infra {

class VelinReleaseConditionStateManager final : public IReleaseConditionStateManager {
public:
    Host::Task<bool> LoadStateAsync(int index) override;
    Host::Task<> SaveStateAsync(int index, bool isReleased) override;
};

}  // namespace Infra
}  // namespace Service

namespace Repository {

class IArchiveDataRepository {
public:
    virtual ~IArchiveDataRepository() = default;

    /// Returns all tables of papers, or none if no asset has their label.
    virtual Host::Task<ArchiveTables> FindAll() = 0;
};

namespace Infra {

class AddressableArchiveDataRepository final : public IArchiveDataRepository {
public:
    Host::Task<ArchiveTables> FindAll() override;
};

class VelinArchiveStateManager final : public Service::IArchiveStateManager {
public:
    Host::Task<ArchiveState> LoadStateAsync(int index) override;
    Host::Task<> SaveStateAsync(int index, ArchiveState newArchiveState) override;
};

}  // namespace Infra
}  // namespace Repository
}  // namespace Fennic::Solvane::Archive::Domain
