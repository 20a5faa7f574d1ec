// Brings items out of the catalogues of the content: their definitions by a label, and their models by address.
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

    /// Gives every item that carries the label, and nothing when no asset does. The list keeps the items loaded.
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
