// Loads and keeps assets other than entities, by name. With `isInstantiateOnLoad` it also creates one inactive instance
// of each template, which survives scene changes:
//
//     const auto effects = std::make_shared<NonEntityContainerAddressableAssets<Host::SceneObject>>(true);
//     co_await effects->PreloadAsync(names, VelinAddress::GetAddressEffects);
//     const auto sparks = effects->GetInstantiatedAsset("Sparks");
#pragma once

#include "host/content/Assets.h"
#include "host/frame/Task.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace Fennic::Velin {

/// The part of the container that does not depend on the class of its assets.
class AnyAssetContainer {
public:
    using CreateAddress = std::function<std::string(const std::string& name)>;

    AnyAssetContainer(const AnyAssetContainer&) = delete;
    AnyAssetContainer& operator=(const AnyAssetContainer&) = delete;
    virtual ~AnyAssetContainer() = default;

    /// Loads the listed assets in parallel, unless they are loaded or loading already. A container without instances
    /// also releases the assets that are not listed. If one load fails, the task fails but the other loads continue. An
    /// instance that cannot be created fails with `FailedToLoadVelinObjectException`, and is tried again by the next
    /// call; a failed asset is not.
    Host::Task<> PreloadAsync(const std::vector<std::string>& loadList, const CreateAddress& createAddressFunc);

    /// Returns the instance with this name, or an empty reference if there is none.
    Host::Ref<Host::SceneObject> GetInstantiatedAsset(const std::string& name) const;

    /// Releases the asset and destroys its instance, also while it is still loading. Ignores unknown names.
    void Unload(const std::string& name);
    void UnloadAll();
    void Dispose() { UnloadAll(); }

protected:
    explicit AnyAssetContainer(bool isInstantiateOnLoad) : m_isInstantiateOnLoad(isInstantiateOnLoad) {}

    virtual Host::AnyAssetHandle BeginLoad(const std::string& address) const = 0;

private:
    struct Entry {
        Host::AnyAssetHandle handle;
        Host::Task<> arrival;
        Host::Ref<Host::SceneObject> instance;
        bool isUnloaded = false;
    };

    Host::Task<> LoadAsync(const std::string& name, const CreateAddress& createAddressFunc);
    static Host::Task<> LoadFromAddressAsync(std::shared_ptr<Entry> entry);
    static Host::Task<> InstantiateFromAddressAsync(std::shared_ptr<Entry> entry, std::string address);

    bool m_isInstantiateOnLoad;
    std::map<std::string, std::shared_ptr<Entry>> m_entries;
};

template <class T>
class NonEntityContainerAddressableAssets final : public AnyAssetContainer {
public:
    explicit NonEntityContainerAddressableAssets(bool isInstantiateOnLoad) : AnyAssetContainer(isInstantiateOnLoad) {}

protected:
    Host::AnyAssetHandle BeginLoad(const std::string& address) const override {
        return Host::Assets::LoadAsync<T>(address);
    }
};

}  // namespace Fennic::Velin
