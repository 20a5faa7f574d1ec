/*
 * Awaits asset handles and turns a missing asset into an empty result, while other exceptions are
 * not caught here. The two loaders treat their handles differently: the one for definitions copies
 * the list out and releases its handle at once, whereas the one for models passes its handle to
 * the returned instance, which holds it until `Dispose`.
 */
#include "game/inventory/items/ItemLoaders.h"

#include "game/inventory/items/IItem.h"
#include "host/base/Log.h"
#include "host/content/Assets.h"
#include "host/injection/Container.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane {

auto Inventory::InventoryItemAssetLoader::LoadAllInventoryItemAssetsAsync(std::string label,
                                                                          Host::CancellationToken token)
    -> Host::Task<std::optional<Items>> {
    const auto handle = Host::Assets::LoadByLabelAsync<Item::IItem>(label);
    try {
        Items items = co_await handle.Async(token);
        handle.Release();
        co_return items;
    } catch (const Host::MissingAssetException&) {
        co_return std::nullopt;  // a game without items
    }
}

namespace ItemResourceLoader::Impl {
namespace {

/// Keeps the handle, because that can still be released when the model has died with its scene.
class Instance final : public IItemInstance {
public:
    // `m_model` reads from the member, because the parameter has already been moved from. This
    // relies on `m_handle` being declared before `m_model`, since members are initialised in that
    // order.
    explicit Instance(Host::AssetHandle<Model> handle) : m_handle(std::move(handle)), m_model(m_handle.Value()) {}

    Model ModelObject() const override { return m_model; }
    void Dispose() override { m_handle.Release(); }

private:
    Host::AssetHandle<Model> m_handle;
    Model m_model;
};

}  // namespace

// The references are taken by value, so the coroutine has its own copies after it suspends. The
// error path still reads `item` then.
Host::Task<std::shared_ptr<IItemInstance>> AddressableItemResourceLoader::InstantiateAsync(
    Host::Ref<Item::IItem> item, Host::Ref<Host::Transform> parent, Host::CancellationToken token) {
    if (!item) {
        co_return nullptr;
    }
    const Host::Ref<Host::Container> container = m_container;  // the loader may be gone after the wait
    const auto handle = Host::Assets::CloneAsync(item->AssetKey().key, parent);
    try {
        // Injection is skipped if the model or the container is empty, but the caller still gets
        // an instance, and with it the handle to release.
        if (const Model model = co_await handle.Async(token); model && container) {
            container->Inject(model);
        }
        co_return std::make_shared<Instance>(handle);
    } catch (const Host::MissingAssetException& failure) {
        Host::Log::Error(fmt::format("No model could be made for the item {}. {}", item->Index(), failure.what()),
                         item.HostObject());
        co_return nullptr;
    }
}

}  // namespace ItemResourceLoader::Impl
}  // namespace Fennic::Solvane
