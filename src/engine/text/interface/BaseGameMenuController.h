// The interface through which the engine controls the game's system menu, main menu and inventory menu:
//
//     if (const auto& menu = VelinManager::InventoryMenuController(); menu && menu->IsOpen()) { menu->ForceClose(); }
#pragma once

#include "engine/core/hub/BaseVelinBehaviour.h"

namespace Fennic::Velin {

class BaseGameMenuController : public BaseVelinBehaviour {
    HOST_TYPE(BaseGameMenuController, BaseVelinBehaviour)

public:
    /// Sets whether the player may open the menu.
    virtual void UpdateOpenability(bool isOpenable) = 0;

    virtual bool IsOpen() const = 0;
    virtual void Open() = 0;
    virtual void Close() = 0;

    /// Closes the menu at once, because another screen opens.
    virtual void ForceClose() = 0;
};

/// Whether the player has the main menu, with his log and papers, or the box of his things before him.
bool IsLogOrBoxOpen();

}  // namespace Fennic::Velin
