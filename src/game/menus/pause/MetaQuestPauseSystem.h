// Sets the pause reason `System` while the program has lost the focus, or the operating system holds it back. The
// project's container makes it; see PauseInstallers.h.
#pragma once

#include "game/menus/pause/PauseType.h"
#include "host/objects/Component.h"

namespace Fennic::Solvane::MetaQuest::Pause {

class MetaQuestPauseSystem final : public Host::Component {
    HOST_TYPE(MetaQuestPauseSystem, Host::Component, HOST_INJECT(m_pauseActivatable))

public:
    bool IsPaused() const;

protected:
    void OnCreated() override;

private:
    void UpdatePause();

    Host::Ref<Solvane::Pause::IPauseActivatable> m_pauseActivatable;
};

}  // namespace Fennic::Solvane::MetaQuest::Pause
