// The installers of the achievements. project.json must list them in this order: the `AchievementManager` uses the
// unlocker that is bound first.
#pragma once

#include "host/injection/Installer.h"

namespace Fennic::Solvane::Achievement {

/// Binds the file store when the setting "achievements.debug" is "true".
class DebugAchievementInstaller final : public Host::InstallerAsset {
    HOST_TYPE(DebugAchievementInstaller, Host::InstallerAsset)

protected:
    void InstallBindings() override;
};

/// Binds the headset's unlocker, unless one is bound.
class MetaQuestAchievementInstaller final : public Host::InstallerAsset {
    HOST_TYPE(MetaQuestAchievementInstaller, Host::InstallerAsset)

protected:
    void InstallBindings() override;
};

/// Binds the `AchievementManager`, and the dummy unlocker if no other is bound.
class AchievementInstaller final : public Host::InstallerAsset {
    HOST_TYPE(AchievementInstaller, Host::InstallerAsset)

protected:
    void InstallBindings() override;
};

}  // namespace Fennic::Solvane::Achievement
