// Connects the items of its scene with the inventory. It hides the props whose items the player already owns, loads the
// models of the others in advance, and lists what the scene's sequences may give and take:
//
//     {"$type": "InventoryItemCollector", "m_commandInventoryItemList": ["Case/Items/Fur"]}
//
// A scene with items needs exactly one. It sees the props that the scene is loaded with, and none that come later.
#pragma once

#include "game/inventory/items/AssetItem.h"
#include "host/frame/Task.h"

#include <vector>

namespace Fennic::Solvane::Inventory {
class IInventorySceneItemNotifier;
}

namespace Fennic::Velin {

class InventoryItemStateComponent;

class InventoryItemCollector final : public Host::Component {
    HOST_TYPE(InventoryItemCollector, Host::Component, HOST_FIELD(m_commandInventoryItemList),
              HOST_OPERATION(SetItemFromCommand), HOST_OPERATION(RemoveItemFromCommand))

public:
    /// Give and take an item as soon as the engine is ready. `itemIndex` is a position in `m_commandInventoryItemList`,
    /// not the item's own index. A position without an item does nothing.
    void SetItemFromCommand(int itemIndex);
    void RemoveItemFromCommand(int itemIndex);

    const std::vector<Host::Ref<Solvane::Item::AssetItem>>& CommandInventoryItemList() const {
        return m_commandInventoryItemList;
    }

protected:
    void OnCreated() override;
    void OnStarted() override;
    void OnDestroyed() override;

private:
    using Notifier = Solvane::Inventory::IInventorySceneItemNotifier;
    using Command = Host::Task<> (Notifier::*)(Host::Ref<Solvane::Item::IItem>);

    Host::Task<> HideOwnedAsync(std::vector<Host::Ref<InventoryItemStateComponent>> props);
    void RunCommand(Command command, int itemIndex);

    /// Calls `use` once the engine is ready, if the game has an inventory.
    void WithNotifier(std::function<void(Notifier&)> use);

    std::vector<Host::Ref<Solvane::Item::AssetItem>> m_commandInventoryItemList;  // entries may be empty
    std::vector<Host::Ref<Solvane::Item::IItem>> m_sceneInventoryItemList;
};

}  // namespace Fennic::Velin
