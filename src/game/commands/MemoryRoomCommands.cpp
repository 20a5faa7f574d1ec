/*
 * Moves the player on in the memory room, or brings him there. Both commands first look for the
 * service they need and pass over with a warning if there is none. The first then returns the
 * director's task, so the sequence can wait for the chart.
 */
#include "game/commands/MemoryRoomCommands.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/state/VelinStateController.h"
#include "game/commands/MissingService.h"
#include "game/memory_room/chart/BaseDezuzadDirector.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Velin {

Host::Task<> CommandDezuzadDirector::PlayAsync(SequenceProcessor& /*processor*/, Host::CancellationToken token) {
    using Director = Solvane::MemoryRoom::BaseDezuzadDirector;
    return Director::HasInstance() ? Director::Instance()->PlayStepOverSecondDayAsync(std::move(token))
                                   : PassOver(*this, "chart director");
}

Host::Task<> CommandForceLoadAfterThemeSong::PlayAsync(SequenceProcessor& /*processor*/,
                                                       Host::CancellationToken /*token*/) {
    // Checked ahead of everything else, so that without a platform neither the file nor the scene
    // changes.
    if (!Platform::VRPlatformManager::HasInstance()) {
        return PassOver(*this, "platform");
    }
    // The revert has to precede `ForceTitle`, so that the room starts from the reverted file.
    if (const auto& states = VelinManager::States(); states->IsAutoSaveDisabled()) {
        states->RevertFile();  // he has only watched a song, and the room saves what he reads there in his own game
    }
    Platform::VRPlatformManager::Instance()->Recenter();
    VelinManager::Instance()->ForceTitle("EvtMemoryRoom_AfterThemeSong");
    return {};
}

}  // namespace Fennic::Velin
