#include "game/menus/pause/ThemeSongPauseSystem.h"

#include "game/menus/pause/PauseSystem.h"

namespace Fennic::Solvane::ThemeSong {

using Pause::PauseSystem;
using Pause::PauseType;

void BaseThemeSongPauseSystem::OnCreated() {
    if (!s_instance) {
        s_instance = this;
    }
}

void ThemeSongPauseSystem::EnablePause() {
    PauseSystem::Instance()->EnablePause(this, PauseType::ThemeSong);
}

void ThemeSongPauseSystem::DisablePause() {
    PauseSystem::Instance()->DisablePause(this, PauseType::ThemeSong);
}

}  // namespace Fennic::Solvane::ThemeSong
