/*
 * Asks the main menu and then the inventory menu, and counts an absent menu as closed.
 */
#include "engine/text/interface/BaseGameMenuController.h"

#include "engine/core/hub/VelinManager.h"

namespace Fennic::Velin {

bool IsLogOrBoxOpen() {
    const auto isOpen = [](const auto& menu) { return menu && menu->IsOpen(); };
    return isOpen(VelinManager::MainMenuController()) || isOpen(VelinManager::InventoryMenuController());
}

}  // namespace Fennic::Velin
