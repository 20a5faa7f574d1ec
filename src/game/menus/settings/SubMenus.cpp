/*
 * Chooses the texts for two of the shared panels: one for each stick in the help, and a single
 * optional one for the extra content.
 */
#include "game/menus/settings/SubMenus.h"

#include "host/services/TextBinder.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Solvane::SubMenu {

void HelpSubMenu::UpdateMovementModeText(Velin::StickManipulationModeType manipulationModeType) {
    using enum Velin::StickManipulationModeType;
    // `ShowMovementMode` casts a number from content unchecked, so a bad one is stopped here, even
    // without VR, where the style is otherwise ignored.
    if (manipulationModeType < Hybrid || manipulationModeType > TeleportOnly) {
        throw Host::ArgumentOutOfRangeException("manipulationModeType", std::to_underlying(manipulationModeType));
    }
    // In a headset these texts stand beside the names of the sticks, even while the controllers are switched off.
    const auto mode = Platform::VRPlatformManager::Instance()->IsVRLoaded() ? manipulationModeType : Hybrid;
    // Hybrid gives smooth on the left and teleport on the right, TeleportOnly gives teleport on
    // both, MovementOnly smooth on both.
    m_leftMovementLocalizedStringEvent->SetReference(mode == TeleportOnly ? m_leftTeleportMovementLocalizedString
                                                                          : m_leftSmoothMovementLocalizedString);
    m_rightMovementLocalizedStringEvent->SetReference(mode == MovementOnly ? m_rightSmoothMovementLocalizedString
                                                                           : m_rightTeleportMovementLocalizedString);
}

void ExtraContentSubMenu::UpdateContentString(const std::optional<Host::TextRef>& contentLocalizedString) {
    // An empty reference replaces whatever text was set before.
    m_contentLocalizeStringEvent->SetReference(contentLocalizedString.value_or(Host::TextRef()));
}

}  // namespace Fennic::Solvane::SubMenu
