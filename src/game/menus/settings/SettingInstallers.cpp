/*
 * Registers the classes that the injection container supplies for the movement, subtitle and
 * saving services.
 */
#include "game/menus/settings/SettingInstallers.h"

#include "game/menus/settings/SettingServices.h"

namespace Fennic::Solvane {

void MovementSetting::Infrastructure::MovementSettingInstaller::InstallBindings() {
    // The preset asset set on this installer goes to the service's constructor, which
    // UpdateMovementMode later searches.
    Bind<SubMenu::MovementSettingService>().To<SubMenu::MovementSettingService>(m_movementSettingParameter);
}

void MovementSetting::Infrastructure::SubtitleSettingInstaller::InstallBindings() {
    Bind<SubMenu::SubtitleSettingService>().To<SubMenu::SubtitleSettingService>();
}

void ConfigSave::Infrastructures::ConfigSaveInstaller::InstallBindings() {
    Bind<IConfigSaveController>().To<VelinConfigSaveController>();
}

}  // namespace Fennic::Solvane
