#include "game/commands/ArchiveCommands.h"

#include "game/inventory/archive/IArchiveDtoManager.h"

namespace Fennic::Velin {

using Solvane::Archive::ArchiveState;
using Solvane::Archive::Domain::Service::BaseArchiveDtoManager;
using Solvane::Archive::Domain::Service::BaseArchiveTutorialPlayer;

Host::Task<> CommandArchiveReleaseConditionSetRead::PlayAsync(SequenceProcessor&, Host::CancellationToken token) {
    return BaseArchiveDtoManager::Instance()->UpdateReleaseConditionStateAsync(ArchiveReleaseConditionNumber, true,
                                                                               std::move(token));
}

Host::Task<> CommandArchiveStateForceChange::PlayAsync(SequenceProcessor&, Host::CancellationToken token) {
    return BaseArchiveDtoManager::Instance()->UpdateArchiveStateAsync(ArchiveIndex, ArchiveState::CanOpen,
                                                                      std::move(token));
}

Host::Task<> CommandArchiveTutorial::PlayAsync(SequenceProcessor&, Host::CancellationToken token) {
    return BaseArchiveTutorialPlayer::Instance()->PlayTutorialAsync(std::move(token));
}

}  // namespace Fennic::Velin
