// The installers of the services behind the option menus. All three installers are among the "installers" of
// project.json.
#pragma once

#include "host/injection/Installer.h"

namespace Fennic::Solvane::SubMenu {
class DefaultMovementSettingParameter;
}

namespace Fennic::Solvane::MovementSetting::Infrastructure {

/// Binds the `MovementSettingService`.
class MovementSettingInstaller final : public Host::InstallerAsset {
    HOST_TYPE(MovementSettingInstaller, Host::InstallerAsset, HOST_FIELD(m_movementSettingParameter))

protected:
    void InstallBindings() override;

private:
    Host::Ref<SubMenu::DefaultMovementSettingParameter> m_movementSettingParameter;
};

/// Binds the `SubtitleSettingService`.
class SubtitleSettingInstaller final : public Host::InstallerAsset {
    HOST_TYPE(SubtitleSettingInstaller, Host::InstallerAsset)

protected:
    void InstallBindings() override;
};

}  // namespace Fennic::Solvane::MovementSetting::Infrastructure

namespace Fennic::Solvane::ConfigSave::Infrastructures {

/// Binds the `IConfigSaveController`.
class ConfigSaveInstaller final : public Host::InstallerAsset {
    HOST_TYPE(ConfigSaveInstaller, Host::InstallerAsset)

protected:
    void InstallBindings() override;
};

}  // namespace Fennic::Solvane::ConfigSave::Infrastructures
