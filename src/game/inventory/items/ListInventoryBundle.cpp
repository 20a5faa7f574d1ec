/*
 * Builds a separate inventory for each configured group and finds them again by a linear search in
 * the order of the parameters. Groups match by label, whereas items match by index, so a lookup
 * does not depend on object identity.
 */
#include "game/inventory/items/ListInventoryBundle.h"

#include "game/inventory/items/ItemComparers.h"
#include "game/inventory/items/SimpleInventory.h"

namespace Fennic::Solvane::InventoryBundle::Impl {

using ItemRef = Host::Ref<Item::IItem>;

std::shared_ptr<ItemStorage> InventoryStorageFactory::Create() {
    // The number only reserves memory, and the limit on items is set by the inventory.
    return std::make_shared<Inventory::ListInventoryStorage<ItemRef>>(FirstCapacity);
}

std::shared_ptr<ItemInventory> InventoryFactory::Create(int max) {
    // The holder returns the same `max` at each `Add`, so a `max` of 0 refuses every item. Each
    // inventory gets its own storage. The equality comparer serves `Contains` and `Remove`, and
    // the order takes effect only when `Sort` is called.
    return std::make_shared<Inventory::SimpleInventory<ItemRef>>(
        Fennic::Module::Generic::Holder::Create([max] { return max; }), m_storageFactory->Create(),
        Item::ItemEqualityComparer(), Item::ItemComparer());
}

ListInventoryBundle::ListInventoryBundle(const std::vector<InventoryFactoryParam>& factoryParams,
                                         const Host::Ref<IInventoryFactory>& inventoryFactory) {
    for (const InventoryFactoryParam& param : factoryParams) {
        // Labels are not checked for repeats. If two parameters share one, `Get` returns the first
        // inventory, while `Contains` searches both.
        m_inventoryDataList.push_back({param.m_group, inventoryFactory->Create(param.m_max)});
    }
}

std::shared_ptr<ItemInventory> ListInventoryBundle::Get(const Host::Ref<Item::IItemGroup>& group) const {
    const auto found = std::ranges::find_if(m_inventoryDataList, [&](const InventoryData& data) {
        return Item::ItemGroupEqualityComparer()(data.m_group, group);
    });
    return found != m_inventoryDataList.end() ? found->m_inventory : nullptr;
}

ItemGroups ListInventoryBundle::GetItemGroupsList() const {
    ItemGroups groups;
    std::ranges::transform(m_inventoryDataList, std::back_inserter(groups), &InventoryData::m_group);
    return groups;
}

bool ListInventoryBundle::Contains(const ItemRef& item) const {
    // Searches every inventory, whatever group the item itself names.
    return std::ranges::any_of(m_inventoryDataList,
                               [&](const InventoryData& data) { return data.m_inventory->Contains(item); });
}

}  // namespace Fennic::Solvane::InventoryBundle::Impl
