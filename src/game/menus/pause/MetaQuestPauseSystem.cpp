/*
 * Derives one pause state from the focus and the system's own pause, and passes it on whenever
 * either changes.
 */
#include "game/menus/pause/MetaQuestPauseSystem.h"

#include "host/services/Application.h"
#include "host/streams/Stream.h"

namespace Fennic::Solvane::MetaQuest::Pause {

using Solvane::Pause::PauseType;

bool MetaQuestPauseSystem::IsPaused() const {
    return Host::Application::IsPaused().Value() || !Host::Application::HasFocus().Value();
}

void MetaQuestPauseSystem::OnCreated() {
    // Either signal leads to a fresh look at both, so regained focus does not lift the pause while
    // the program is still held back.
    Host::Application::HasFocus().Merge(Host::Application::IsPaused()).Subscribe([this] { UpdatePause(); }).AddTo(this);
}

void MetaQuestPauseSystem::UpdatePause() {
    if (IsPaused()) {
        m_pauseActivatable->EnablePause(this, PauseType::System);
    } else {
        m_pauseActivatable->DisablePause(this, PauseType::System);
    }
}

}  // namespace Fennic::Solvane::MetaQuest::Pause
