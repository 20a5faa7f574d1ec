// Loads items from the catalogues of the content: their definitions by a label, and their models by address.
#pragma once

#include "game/inventory/items/IItemInstanceRepository.h"

#include <optional>
#include <string>

namespace Host {
class Container;
}

namespace Fennic::Solvane::Inventory {

class InventoryItemAssetLoader {
public:
    using Items = std::vector<Host::Ref<Item::IItem>>;

    /// Returns every item with this label, or nothing if no asset has it. The list keeps the items loaded.
    static Host::Task<std::optional<Items>> LoadAllInventoryItemAssetsAsync(std::string label,
                                                                            Host::CancellationToken token);
};

}  // namespace Fennic::Solvane::Inventory

namespace Fennic::Solvane::ItemResourceLoader::Impl {

class AddressableItemResourceLoader final : public IItemResourceLoader {
public:
    /// `container` injects each new model.
    explicit AddressableItemResourceLoader(Host::Ref<Host::Container> container) : m_container(std::move(container)) {}

    using IItemResourceLoader::InstantiateAsync;
    Host::Task<std::shared_ptr<IItemInstance>> InstantiateAsync(Host::Ref<Item::IItem> item,
                                                                Host::Ref<Host::Transform> parent,
                                                                Host::CancellationToken token) override;

private:
    Host::Ref<Host::Container> m_container;
};

}  // namespace Fennic::Solvane::ItemResourceLoader::Impl
