/*
 * Forwards three sequence commands to the archive services. Each looks up its service only when it
 * is played, and returns the service's own task, so the command lasts as long as that task does.
 * Where the service is absent, `PassOver` supplies the task instead.
 */
#include "game/commands/ArchiveCommands.h"

#include "game/commands/MissingService.h"
#include "game/inventory/archive/IArchiveDtoManager.h"

namespace Fennic::Velin {

using Solvane::Archive::ArchiveState;
using Solvane::Archive::Domain::Service::BaseArchiveDtoManager;
using Solvane::Archive::Domain::Service::BaseArchiveTutorialPlayer;

Host::Task<> CommandArchiveReleaseConditionSetRead::PlayAsync(SequenceProcessor&, Host::CancellationToken token) {
    const auto& archive = BaseArchiveDtoManager::Instance();
    return archive ? archive->UpdateReleaseConditionStateAsync(ArchiveReleaseConditionNumber, true, std::move(token))
                   : PassOver(*this, "archive");
}

Host::Task<> CommandArchiveStateForceChange::PlayAsync(SequenceProcessor&, Host::CancellationToken token) {
    const auto& archive = BaseArchiveDtoManager::Instance();
    // The target state is fixed as `CanOpen`, whatever state the paper has now; a sequence can
    // choose only the paper.
    return archive ? archive->UpdateArchiveStateAsync(ArchiveIndex, ArchiveState::CanOpen, std::move(token))
                   : PassOver(*this, "archive");
}

Host::Task<> CommandArchiveTutorial::PlayAsync(SequenceProcessor&, Host::CancellationToken token) {
    const auto& tutorial = BaseArchiveTutorialPlayer::Instance();
    return tutorial ? tutorial->PlayTutorialAsync(std::move(token)) : PassOver(*this, "archive tutorial");
}

}  // namespace Fennic::Velin
