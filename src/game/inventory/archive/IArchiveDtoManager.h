// How the story reaches the archive. A game without one has neither instance:
//
//     co_await BaseArchiveDtoManager::Instance()->UpdateReleaseConditionStateAsync(110395, true, token);
//     co_await BaseArchiveTutorialPlayer::Instance()->PlayTutorialAsync(token);
//
// Each change is saved to slot 0 at once, whatever auto-save locks are held. So release no paper inside a dream's twin.
#pragma once

#include "game/inventory/archive/ArchiveDto.h"
#include "host/objects/Component.h"
#include "host/streams/Stream.h"

namespace Fennic::Solvane::Archive::Domain::Service {

class IArchiveDtoManager {
public:
    virtual ~IArchiveDtoManager() = default;

    /// Makes the catalogue anew from these tables and the current save slot, and writes nothing. Cancels the conversion
    /// that still runs, and the updates of the old catalogue.
    virtual Host::Task<ArchiveDtos> ConvertAsync(ArchiveTables dataArchives) = 0;

    // Both updates first wait for the conversion that runs or has yet to come, and end when their notices have closed.
    // An unknown paper or condition is logged. A cancelled notice takes nothing back.

    /// Sets and stores the state of a paper. `CanOpen` is announced, and the player cannot move meanwhile.
    virtual Host::Task<> UpdateArchiveStateAsync(int archiveIndex, ArchiveState newArchiveState,
                                                 Host::CancellationToken cancellationToken) = 0;

    /// Sets a condition in all normal papers that have it, and releases those that wait for nothing more. The condition
    /// is stored and announced unless it was met before.
    virtual Host::Task<> UpdateReleaseConditionStateAsync(int archiveReleaseConditionIndex, bool isReleased,
                                                          Host::CancellationToken cancellationToken) = 0;

    /// The record of each paper that an update has changed.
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
    /// A second manager removes itself, and leaves its object.
    void OnCreated() override;

private:
    static inline Host::Ref<BaseArchiveDtoManager> s_instance;
};

class BaseArchiveTutorialPlayer : public Host::Component, public IArchiveTutorialPlayer {
    HOST_TYPE(BaseArchiveTutorialPlayer, Host::Component)

public:
    static const Host::Ref<BaseArchiveTutorialPlayer>& Instance() { return s_instance; }

protected:
    /// A second player removes itself, and leaves its object.
    void OnCreated() override;

private:
    static inline Host::Ref<BaseArchiveTutorialPlayer> s_instance;
};

}  // namespace Fennic::Solvane::Archive::Domain::Service
