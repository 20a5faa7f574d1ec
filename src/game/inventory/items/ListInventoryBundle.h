// The bundle of inventories, and the factories that make its parts. `InventoryBundleInstaller` puts them together.
#pragma once

#include "foundation/core/IFactory.h"
#include "game/inventory/items/IInventoryBundle.h"

namespace Fennic::Solvane::InventoryBundle::Impl {

using ItemStorage = Inventory::IInventoryStorage<Host::Ref<Item::IItem>>;
using IStorageFactory = Fennic::Module::Factory::IFactory<ItemStorage>;
using IInventoryFactory = Fennic::Module::Factory::IFactory<int, ItemInventory>;

class InventoryStorageFactory final : public IStorageFactory {
public:
    static constexpr std::size_t FirstCapacity = 20;

    std::shared_ptr<ItemStorage> Create() override;
};

class InventoryFactory final : public IInventoryFactory {
public:
    explicit InventoryFactory(Host::Ref<IStorageFactory> storageFactory)
        : m_storageFactory(std::move(storageFactory)) {}

    /// An empty inventory for at most `max` items, which sorts by priority and id.
    std::shared_ptr<ItemInventory> Create(int max) override;

private:
    Host::Ref<IStorageFactory> m_storageFactory;
};

struct InventoryFactoryParam {
    Host::Ref<Item::IItemGroup> m_group;
    int m_max = 0;
};

class ListInventoryBundle final : public IInventoryBundle {
public:
    struct InventoryData {
        Host::Ref<Item::IItemGroup> m_group;
        std::shared_ptr<ItemInventory> m_inventory;
    };

    /// Makes one empty inventory for each parameter.
    ListInventoryBundle(const std::vector<InventoryFactoryParam>& factoryParams,
                        const Host::Ref<IInventoryFactory>& inventoryFactory);

    const std::vector<InventoryData>& InventoryDataList() const { return m_inventoryDataList; }

    std::shared_ptr<ItemInventory> Get(const Host::Ref<Item::IItemGroup>& group) const override;
    ItemGroups GetItemGroupsList() const override;
    bool Contains(const Host::Ref<Item::IItem>& item) const override;

private:
    std::vector<InventoryData> m_inventoryDataList;
};

}  // namespace Fennic::Solvane::InventoryBundle::Impl
