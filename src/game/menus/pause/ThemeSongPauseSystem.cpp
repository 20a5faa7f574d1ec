/*
 * Forwards the theme song's pause to `PauseSystem` under its own reason and, once the engine is
 * initialised, also clears that reason when the game ends.
 */
#include "game/menus/pause/ThemeSongPauseSystem.h"

#include "engine/core/hub/VelinEvents.h"
#include "engine/core/hub/VelinManager.h"
#include "game/menus/pause/PauseSystem.h"

namespace Fennic::Solvane::ThemeSong {

using Pause::PauseSystem;
using Pause::PauseType;
using Velin::VelinManager;

void BaseThemeSongPauseSystem::OnCreated() {
    if (!s_instance) {
        s_instance = this;
    }
}

void ThemeSongPauseSystem::OnStarted() {
    // The game's events are fetched only after initialisation has completed, hence the nested
    // subscription.
    VelinManager::InitializeCompletedAsObservable()
        .Subscribe([this] {
            VelinManager::Events()->GameEndedAsObservable().Subscribe([this] { DisablePause(); }).AddTo(this);
        })
        .AddTo(this);
}

void ThemeSongPauseSystem::EnablePause() {
    PauseSystem::Instance()->EnablePause(this, PauseType::ThemeSong);
}

void ThemeSongPauseSystem::DisablePause() {
    // Clearing a reason that is not set changes no bit, so the end of the game can call this
    // unconditionally.
    PauseSystem::Instance()->DisablePause(this, PauseType::ThemeSong);
}

}  // namespace Fennic::Solvane::ThemeSong
