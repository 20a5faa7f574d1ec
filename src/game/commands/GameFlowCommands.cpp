/*
 * Switches two lasting modes on or off, each with a single flag that chooses between a pair of
 * opposite calls. Neither command waits for anything or remembers the earlier mode, so the
 * sequence has to send the opposite flag later.
 */
#include "game/commands/GameFlowCommands.h"

#include "engine/core/hub/VelinEvents.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "game/commands/MissingService.h"
#include "game/menus/pause/ThemeSongPauseSystem.h"

namespace Fennic::Velin {

Host::Task<> CommandSpoilerMode::PlayAsync(SequenceProcessor&, Host::CancellationToken) {
    // Tested before either branch, so a command that fails here leaves the reservation as it was.
    if (!IsOverride) {
        throw Host::NotImplementedException("");
    }
    if (TargetFlag) {
        VelinManager::Events()->ReserveSpoiler(VelinManager::Sequence());
    } else {
        VelinManager::Events()->CancelSpoiler(VelinManager::Sequence());
    }
    co_return;
}

Host::Task<> CommandThemeSongPauseSystem::PlayAsync(SequenceProcessor&, Host::CancellationToken) {
    const auto& themeSong = Solvane::ThemeSong::BaseThemeSongPauseSystem::Instance();
    if (!themeSong) {
        return PassOver(*this, "pause system for the theme song");
    }
    if (IsReserve) {
        themeSong->EnablePause();
    } else {
        themeSong->DisablePause();
    }
    return {};
}

}  // namespace Fennic::Velin
