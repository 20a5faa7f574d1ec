// The installers that bring pausing into the project's container. They need an `InteractionManager` bound there.
#pragma once

#include "host/injection/Installer.h"

namespace Fennic::Solvane::Infrastructures::Pause {

/// Binds the `PauseSystem` as `IPauseActivatable`, `IPauseValidator` and `Host::MessageSubscriber<PauseData>`.
class PauseInstaller final : public Host::InstallerAsset {
    HOST_TYPE(PauseInstaller, Host::InstallerAsset)

protected:
    void InstallBindings() override;
};

}  // namespace Fennic::Solvane::Infrastructures::Pause

namespace Fennic::Solvane::MetaQuest::Pause::Infrastructure {

/// Makes the game pause when it loses the focus.
class MetaQuestPauseSystemInstaller final : public Host::InstallerAsset {
    HOST_TYPE(MetaQuestPauseSystemInstaller, Host::InstallerAsset)

protected:
    void InstallBindings() override;
};

}  // namespace Fennic::Solvane::MetaQuest::Pause::Infrastructure
