// Keeps the one model of each item, by the item's index. See IItemInstanceRepository.h.
#pragma once

#include "game/inventory/items/IItemInstanceRepository.h"

#include <map>

namespace Fennic::Solvane::InventoryBundle {
class IInventoryBundle;
}

namespace Fennic::Solvane::ItemResourceLoader::Impl {

// Must be owned by a shared_ptr, because MakeAsync calls shared_from_this. While a model is being
// made its index stands in m_requests, and once made it moves to m_dataDict.
class DictionaryItemInstanceRepository final : public IItemInstanceRepository,
                                               public IItemInstanceCleaner,
                                               public std::enable_shared_from_this<DictionaryItemInstanceRepository> {
public:
    struct Data {
        // Kept beside the index because Release asks the bundle about the item itself.
        Host::Ref<Item::IItem> item;
        std::shared_ptr<IItemInstance> instance;
    };

    DictionaryItemInstanceRepository(Host::Ref<InventoryBundle::IInventoryBundle> inventoryBundle,
                                     Host::Ref<IItemResourceLoader> resourceLoader)
        : m_inventoryBundle(std::move(inventoryBundle)), m_resourceLoader(std::move(resourceLoader)) {}

    const std::map<int, Data>& DataDict() const { return m_dataDict; }

    using IItemInstanceRepository::GetAsync;
    Host::Task<Model> GetAsync(Host::Ref<Item::IItem> item, Host::Ref<Host::Transform> parent,
                               Host::CancellationToken token) override;
    void ConvertTo(std::vector<Model>& outList) const override;

    void Release() override;
    void ForceReleaseAll() override;

private:
    /// Makes the model, stores it, and answers all who wait for it.
    Host::Task<> MakeAsync(Host::Ref<Item::IItem> item, Host::Ref<Host::Transform> parent);
    // Removes and disposes the entries for which `isUnwanted` returns true. Pending requests are
    // not touched, so a model still loading is stored afterwards.
    void ReleaseWhere(const std::function<bool(const Data&)>& isUnwanted);

    Host::Ref<InventoryBundle::IInventoryBundle> m_inventoryBundle;
    Host::Ref<IItemResourceLoader> m_resourceLoader;
    // Keyed by the item's index: two item objects that both have index 110381 share one entry.
    // Iteration, and so ConvertTo, runs in ascending index order.
    std::map<int, Data> m_dataDict;
    std::map<int, Host::TaskSource<Model>> m_requests;  // of the models that are being made
};

}  // namespace Fennic::Solvane::ItemResourceLoader::Impl
