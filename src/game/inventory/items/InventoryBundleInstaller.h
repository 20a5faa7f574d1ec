// Binds the inventories and the repository of item models in the project's container:
//
//     {"m_inventoryParameters": [{"m_group": "Inventory/Groups/Key", "m_max": 8}]}
#pragma once

#include "game/inventory/items/AssetItem.h"
#include "host/injection/Installer.h"

#include <vector>

namespace Fennic::Solvane::InventoryBundle::Infrastructure {

/// Binds `IInventoryBundle`, `ItemGroups`, `IItemResourceLoader`, `IItemInstanceRepository` and `IItemInstanceCleaner`.
class InventoryBundleInstaller final : public Host::InstallerAsset {
    HOST_TYPE(InventoryBundleInstaller, Host::InstallerAsset, HOST_FIELD(m_inventoryParameters))

public:
    struct InventoryParam {
        HOST_TYPE(InventoryParam, void, HOST_FIELD(m_group), HOST_FIELD(m_max))

        Host::Ref<Item::AssetItemGroup> m_group;
        int m_max = 0;  // how many items the group's inventory lists at most
    };

    const std::vector<InventoryParam>& InventoryParameters() const { return m_inventoryParameters; }

protected:
    void InstallBindings() override;

private:
    std::vector<InventoryParam> m_inventoryParameters;
};

}  // namespace Fennic::Solvane::InventoryBundle::Infrastructure
