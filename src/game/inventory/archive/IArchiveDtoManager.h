// The interfaces with which the story changes the archive and shows it. In a game without an archive both instances are
// empty:
//
//     co_await BaseArchiveDtoManager::Instance()->UpdateReleaseConditionStateAsync(110395, true, token);
//     co_await BaseArchiveTutorialPlayer::Instance()->PlayTutorialAsync(token);
//
// Each change is saved to slot 0 at once. While auto-save is locked, it waits for the first auto-save after that.
#pragma once

#include "game/inventory/archive/ArchiveDto.h"
#include "host/objects/Component.h"
#include "host/streams/Stream.h"

namespace Fennic::Solvane::Archive::Domain::Service {

class IArchiveDtoManager {
public:
    virtual ~IArchiveDtoManager() = default;

    /// Builds a new catalogue from these tables and the current save slot, without writing to the slot. Cancels a
    /// conversion that is still running, and the updates of the old catalogue.
    virtual Host::Task<ArchiveDtos> ConvertAsync(ArchiveTables dataArchives) = 0;

    // Both updates first wait until the catalogue has been built, and complete when their notices have closed. An
    // unknown paper or condition is logged. Cancelling during the notice does not undo the change.

    /// Sets and stores the state of a paper. `CanOpen` also shows a notice, during which the player cannot move.
    virtual Host::Task<> UpdateArchiveStateAsync(int archiveIndex, ArchiveState newArchiveState,
                                                 Host::CancellationToken cancellationToken) = 0;

    /// Sets a condition in all normal papers that have it, and releases those whose conditions are now all met. The
    /// condition is stored and announced unless it was met before.
    virtual Host::Task<> UpdateReleaseConditionStateAsync(int archiveReleaseConditionIndex, bool isReleased,
                                                          Host::CancellationToken cancellationToken) = 0;

    /// Publishes the record of each paper that an update has changed.
    virtual Host::Observable<ArchiveDtoPtr> OnArchiveDtoUpdatedAsObservable() const = 0;
};

class IArchiveTutorialPlayer {
public:
    virtual ~IArchiveTutorialPlayer() = default;

    /// Opens the info menu on the archive, and ends when the player has closed it.
    virtual Host::Task<> PlayTutorialAsync(Host::CancellationToken cancellationToken) = 0;
};

class BaseArchiveDtoManager : public Host::Component, public IArchiveDtoManager {
    HOST_TYPE(BaseArchiveDtoManager, Host::Component)

public:
    static const Host::Ref<BaseArchiveDtoManager>& Instance() { return s_instance; }

protected:
    /// Registers the manager. A second one destroys itself, but not its object.
    void OnCreated() override;

private:
    static inline Host::Ref<BaseArchiveDtoManager> s_instance;
};

class BaseArchiveTutorialPlayer : public Host::Component, public IArchiveTutorialPlayer {
    HOST_TYPE(BaseArchiveTutorialPlayer, Host::Component)

public:
    static const Host::Ref<BaseArchiveTutorialPlayer>& Instance() { return s_instance; }

protected:
    /// Registers the tutorial player. A second one destroys itself, but not its object.
    void OnCreated() override;

private:
    static inline Host::Ref<BaseArchiveTutorialPlayer> s_instance;
};

}  // namespace Fennic::Solvane::Archive::Domain::Service
