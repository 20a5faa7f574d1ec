/*
 * Gives out one shared model per item index and destroys models on request. GetAsync answers from
 * the stored entries or joins the request pending for that index. Only the caller that opens a
 * request starts MakeAsync, which loads the model, stores it and then answers the waiters. Both
 * release methods pass their own condition to ReleaseWhere.
 */
#include "game/inventory/items/DictionaryItemInstanceRepository.h"

#include "game/inventory/items/IInventoryBundle.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane::ItemResourceLoader::Impl {

Host::Task<Model> DictionaryItemInstanceRepository::GetAsync(Host::Ref<Item::IItem> item,
                                                             Host::Ref<Host::Transform> parent,
                                                             Host::CancellationToken token) {
    if (!item) {
        co_return nullptr;
    }
    token.ThrowIfCancelled();
    // Drops entries whose model has been destroyed elsewhere, so that the lookup below misses them
    // and a new model is made.
    ReleaseWhere([](const Data& data) { return !data.instance->ModelObject(); });
    if (const auto stored = m_dataDict.find(item->Index()); stored != m_dataDict.end()) {
        co_return stored->second.instance->ModelObject();
    }
    const auto [request, isFirst] = m_requests.try_emplace(item->Index());
    // Taken before MakeAsync starts: if the load finishes without suspending, the request has
    // already been extracted and `request` is no longer valid.
    const Host::Task<Model> answer = request->second.Async(token);
    if (isFirst) {
        MakeAsync(item, parent).Forget();
    }
    co_return co_await answer;
}

Host::Task<> DictionaryItemInstanceRepository::MakeAsync(Host::Ref<Item::IItem> item,
                                                         Host::Ref<Host::Transform> parent) {
    // Holds the repository while the load is suspended, since its members are used afterwards.
    const auto keptAlive = shared_from_this();
    const int index = item->Index();
    std::shared_ptr<IItemInstance> instance;
    try {
        // The empty token keeps one caller's cancellation from ending a load that others await.
        instance = co_await m_resourceLoader->InstantiateAsync(item, parent, {});
    } catch (...) {
        m_requests.extract(index).mapped().SetError(std::current_exception());
        co_return;
    }
    // Stored before the answer, so that a waiter who asks again at once finds the model. A null
    // result is not stored, and the next call tries anew.
    if (instance) {
        m_dataDict[index] = {item, instance};
    }
    m_requests.extract(index).mapped().SetResult(instance ? instance->ModelObject() : nullptr);
}

void DictionaryItemInstanceRepository::ConvertTo(std::vector<Model>& outList) const {
    for (const auto& [index, data] : m_dataDict) {
        // An entry can outlive its model until the next GetAsync clears it out.
        if (Model model = data.instance->ModelObject()) {
            outList.push_back(std::move(model));
        }
    }
}

void DictionaryItemInstanceRepository::Release() {
    ReleaseWhere([this](const Data& data) { return !m_inventoryBundle->Contains(data.item); });
}

void DictionaryItemInstanceRepository::ForceReleaseAll() {
    ReleaseWhere([](const Data&) { return true; });
}

// The entries go first: a model that is destroyed may make its holder ask for models again.
void DictionaryItemInstanceRepository::ReleaseWhere(const std::function<bool(const Data&)>& isUnwanted) {
    std::vector<std::shared_ptr<IItemInstance>> unwanted;
    for (auto entry = m_dataDict.begin(); entry != m_dataDict.end();) {
        if (isUnwanted(entry->second)) {
            unwanted.push_back(entry->second.instance);
            entry = m_dataDict.erase(entry);
        } else {
            ++entry;
        }
    }
    for (const auto& instance : unwanted) {
        instance->Dispose();
    }
}

}  // namespace Fennic::Solvane::ItemResourceLoader::Impl
