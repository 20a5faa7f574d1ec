// Holds the one asset that a component loads for itself. Releases it before the next load, and when the component is
// destroyed:
//
//     HeldAsset<DataSequence> m_asset{*this};
//     m_data = co_await m_asset.LoadAsync(m_reference.key, token);
#pragma once

#include "host/content/Assets.h"
#include "host/objects/Object.h"

#include <optional>
#include <string>
#include <utility>

namespace Fennic::Velin {

template <class T>
class HeldAsset {
public:
    using Handle = Host::AssetHandle<Host::Ref<T>>;

    /// `owner` is the object that has this as a member.
    explicit HeldAsset(Host::Object& owner) : m_owner(owner) {
        owner.WhenDestroyed([this] { Release(); });
    }
    HeldAsset(const HeldAsset&) = delete;
    HeldAsset& operator=(const HeldAsset&) = delete;

    /// The handle of the current load. None before the first load and after a release.
    const std::optional<Handle>& GetHandle() const { return m_handle; }

    /// Loads the asset at `key`. The token cancels the load, and so does the owner's destruction.
    Host::Task<Host::Ref<T>> LoadAsync(const std::string& key, const Host::CancellationToken& token) {
        const auto wanted = Host::CancellationSource::Linked(token, m_owner.Lifetime());
        wanted.Token().ThrowIfCancelled();
        Release();
        m_handle = Host::Assets::LoadAsync<T>(key);
        return m_handle->Async(wanted.Token());
    }

    /// Releases the asset, if there is one.
    void Release() {
        if (const auto handle = std::exchange(m_handle, std::nullopt)) {
            handle->Release();
        }
    }

private:
    Host::Object& m_owner;
    std::optional<Handle> m_handle;
};

}  // namespace Fennic::Velin
