// All that the player carries: one inventory for each item group. The project's container hands it out:
//
//     HOST_INJECT(m_inventoryBundle)
//     if (const auto keys = m_inventoryBundle->Get(key->Group()); keys && keys->Contains(key)) { ... }
//
// Only `InventoryMenuDataManager` changes the inventories. It empties and refills them at the start of each storyline
// node, so whether an item is owned is best asked of its file switch: see `Item::IsOwned`.
#pragma once

#include "game/inventory/items/IInventory.h"
#include "game/inventory/items/IItem.h"

#include <memory>
#include <vector>

namespace Fennic::Solvane::InventoryBundle {

using ItemInventory = Inventory::IInventory<Host::Ref<Item::IItem>>;
using ItemGroups = std::vector<Host::Ref<Item::IItemGroup>>;

class IInventoryBundle {
public:
    virtual ~IInventoryBundle() = default;

    /// The inventory of the first group with the same label. Null when there is none.
    virtual std::shared_ptr<ItemInventory> Get(const Host::Ref<Item::IItemGroup>& group) const = 0;

    /// The groups, in the order in which they were configured.
    virtual ItemGroups GetItemGroupsList() const = 0;

    /// Whether the inventory of any group lists the item, whatever its own group is.
    virtual bool Contains(const Host::Ref<Item::IItem>& item) const = 0;
};

}  // namespace Fennic::Solvane::InventoryBundle
