/*
 * Reaches the menu's object in two guarded steps, manager and then controller, so that a missing
 * one yields an empty reference.
 */
#include "game/inventory/items/IInventoryMenu.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/text/interface/BaseGameMenuController.h"

namespace Fennic::Solvane::Inventory {

Host::Ref<Host::SceneObject> InventoryMenuObject() {
    using Velin::VelinManager;
    const auto menu = VelinManager::HasInstance() ? VelinManager::InventoryMenuController() : nullptr;
    return menu ? menu->Self() : nullptr;
}

}  // namespace Fennic::Solvane::Inventory
