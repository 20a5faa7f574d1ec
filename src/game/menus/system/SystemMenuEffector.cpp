/*
 * Takes one monochrome handle on the first Apply that finds a controller, and writes the current
 * rate and colour into it on each later Apply.
 */
#include "game/menus/system/SystemMenuEffector.h"

namespace Fennic::Solvane::SystemMenu {

void SystemMenuEffector::Apply() {
    if (const auto& monochrome = MonochromeController::Instance(); monochrome && !m_handle) {
        m_handle = monochrome->CreateHandle(MonochromeMode::SystemMenu);
    }
    if (m_handle) {
        m_handle->Intensity = m_sepiaRate;
        m_handle->Color = m_sepiaColor;
    }
}

void SystemMenuEffector::ResetValue() {
    // Emptying the member first makes a repeated call, such as the one from OnDestroyed, do
    // nothing.
    if (const auto handle = std::exchange(m_handle, nullptr)) {
        handle->Dispose();
    }
}

}  // namespace Fennic::Solvane::SystemMenu
