// The handle of the one asset that a component loads for itself. It is released before the next load, and at the
// component's end:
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

    /// `owner` is the object of which this is a member.
    explicit HeldAsset(Host::Object& owner) : m_owner(owner) {
        owner.WhenDestroyed([this] { Release(); });
    }
    HeldAsset(const HeldAsset&) = delete;
    HeldAsset& operator=(const HeldAsset&) = delete;

    /// None before the first load, and after the release.
    const std::optional<Handle>& GetHandle() const { return m_handle; }

    /// The owner's end cancels the load, as the token does.
    Host::Task<Host::Ref<T>> LoadAsync(const std::string& key, const Host::CancellationToken& token) {
        const auto wanted = Host::CancellationSource::Linked(token, m_owner.Lifetime());
        wanted.Token().ThrowIfCancelled();
        Release();
        m_handle = Host::Assets::LoadAsync<T>(key);
        return m_handle->Async(wanted.Token());
    }

    /// Does nothing when no handle is held.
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
