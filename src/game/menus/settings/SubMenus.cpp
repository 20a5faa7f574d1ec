#include "game/menus/settings/SubMenus.h"

#include "engine/player/locomotion/LocomotionController.h"
#include "host/services/TextBinder.h"

namespace Fennic::Solvane::SubMenu {

void HelpSubMenu::UpdateMovementModeText(Velin::StickManipulationModeType manipulationModeType) {
    using enum Velin::StickManipulationModeType;
    if (manipulationModeType < Hybrid || manipulationModeType > TeleportOnly) {
        throw Host::ArgumentOutOfRangeException("manipulationModeType", std::to_underlying(manipulationModeType));
    }
    const auto mode = Velin::LocomotionController::EffectiveStickMode(manipulationModeType);
    m_leftMovementLocalizedStringEvent->SetReference(mode == TeleportOnly ? m_leftTeleportMovementLocalizedString
                                                                          : m_leftSmoothMovementLocalizedString);
    m_rightMovementLocalizedStringEvent->SetReference(mode == MovementOnly ? m_rightSmoothMovementLocalizedString
                                                                           : m_rightTeleportMovementLocalizedString);
}

void ExtraContentSubMenu::UpdateContentString(const std::optional<Host::TextRef>& contentLocalizedString) {
    m_contentLocalizeStringEvent->SetReference(contentLocalizedString.value_or(Host::TextRef()));
}

}  // namespace Fennic::Solvane::SubMenu
