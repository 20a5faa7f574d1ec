/*
 * Keeps assets by name, each in a shared `Entry` that joins the asset handle, the task that
 * callers wait for and, if asked for, one clone. A preload first unloads what it may, then either
 * joins the entry of a name or starts a new one. The loading coroutines share ownership of the
 * entry, so `Unload` can take it out of the map in mid-load and tell them through `isUnloaded`.
 */
#include "engine/entities/loading/NonEntityContainerAddressableAssets.h"

#include "engine/core/VelinException.h"
#include "host/frame/Waits.h"
#include "host/objects/Clone.h"
#include "host/objects/Destruction.h"
#include "host/objects/SceneObject.h"

#include <algorithm>

namespace Fennic::Velin {

Host::Task<> AnyAssetContainer::PreloadAsync(const std::vector<std::string>& loadList,
                                             const CreateAddress& createAddressFunc) {
    if (!m_isInstantiateOnLoad) {
        // Iterates over a copy, because `Unload` takes nodes out of `m_entries`.
        for (const auto& [name, entry] : std::map(m_entries)) {
            if (std::ranges::count(loadList, name) == 0) {
                Unload(name);
            }
        }
    }
    std::vector<Host::Task<>> loads;
    for (const std::string& name : loadList) {
        loads.push_back(LoadAsync(name, createAddressFunc));
    }
    return Host::WhenAll(loads);
}

Host::Task<> AnyAssetContainer::LoadAsync(const std::string& name, const CreateAddress& createAddressFunc) {
    if (const auto found = m_entries.find(name); found != m_entries.end()) {
        const Entry& entry = *found->second;
        if (!entry.arrival.IsDone()) {
            return entry.arrival;
        }
        if (!m_isInstantiateOnLoad || entry.instance) {
            return {};
        }
        Unload(name);  // its instance could not be made, or was destroyed
    }

    // Makes the address before the entry exists: if the function throws, no half-made entry stays
    // behind to be taken for a loaded asset.
    const std::string address = createAddressFunc(name);
    const auto entry = std::make_shared<Entry>();
    m_entries.emplace(name, entry);
    if (m_isInstantiateOnLoad) {
        entry->arrival = InstantiateFromAddressAsync(entry, address);
    } else {
        entry->handle = BeginLoad(address);
        entry->arrival = LoadFromAddressAsync(entry);
    }
    return entry->arrival;
}

Host::Task<> AnyAssetContainer::LoadFromAddressAsync(std::shared_ptr<Entry> entry) {
    if (!entry->handle.IsDone()) {
        co_await Host::WaitUntil([&] { return entry->handle.IsDone(); });
    }
    // A failure after `Unload` is dropped, so whoever still waits sees a normal completion.
    if (entry->handle.HasFailed() && !entry->isUnloaded) {
        std::rethrow_exception(entry->handle.Failure());
    }
}

Host::Task<> AnyAssetContainer::InstantiateFromAddressAsync(std::shared_ptr<Entry> entry, std::string address) {
    const auto original = Host::Assets::LoadAsync<Host::SceneObject>(address);
    entry->handle = original;
    try {
        co_await LoadFromAddressAsync(entry);
    } catch (...) {
        throw FailedToLoadVelinObjectException("InstantiateEntity failed to load", std::current_exception());
    }
    // After `Unload` nobody would destroy a new clone, since the entry has left the map.
    if (!entry->isUnloaded) {
        entry->instance = Host::Clone(original.Value());
        entry->instance->Survive();
        entry->instance->SetActive(false);
    }
}

Host::Ref<Host::SceneObject> AnyAssetContainer::GetInstantiatedAsset(const std::string& name) const {
    const auto found = m_entries.find(name);
    return found == m_entries.end() ? nullptr : found->second->instance;
}

void AnyAssetContainer::Unload(const std::string& name) {
    // Extracting keeps the node, and with it the key, alive to the end of the block. `UnloadAll`
    // passes that very key as `name`.
    if (const auto node = m_entries.extract(name)) {
        Entry& entry = *node.mapped();
        entry.isUnloaded = true;
        Host::Destroy(entry.instance);
        entry.handle.Release();
    }
}

void AnyAssetContainer::UnloadAll() {
    while (!m_entries.empty()) {
        Unload(m_entries.begin()->first);
    }
}

}  // namespace Fennic::Velin
