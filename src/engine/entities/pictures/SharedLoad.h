// The load of one asset that a cache keeps, and that any number of callers wait for:
//
//     const auto load = std::make_shared<SharedLoad<Host::Sprite>>(address);
//     const auto sprite = co_await load->WaitAsync(token);
//     load->Release();                                // when the cache lets go of it
//
// A caller who cancels ends only his own wait: the load goes on. Create it with `std::make_shared`, so that waits can
// keep it alive.
#pragma once

#include "host/base/FailureKind.h"
#include "host/content/Assets.h"
#include "host/frame/Waits.h"

#include <map>
#include <memory>
#include <string>
#include <utility>

namespace Fennic::Velin {

template <class T>
class SharedLoad : public std::enable_shared_from_this<SharedLoad<T>> {
public:
    explicit SharedLoad(const std::string& address) : m_handle(Host::Assets::LoadAsync<T>(address)) {}

    bool IsUnderWay() const { return !m_isReleased && !m_handle.IsDone(); }

    /// Whether it has failed because no catalogue lists its address.
    bool IsUnknown() const {
        return m_handle.HasFailed() && Host::IsFailure<Host::MissingAssetException>(m_handle.Failure());
    }

    /// The asset. Empty while it is loading, after a failure, and after the release.
    Host::Ref<T> Value() const { return !m_isReleased && m_handle.HasSucceeded() ? m_handle.Value() : nullptr; }

    /// Returns `Value()` once the load has ended or was released. Throws every failure except for an unknown address.
    Host::Task<Host::Ref<T>> WaitAsync(Host::CancellationToken token = {}) const {
        const auto keep = this->shared_from_this();
        while (IsUnderWay()) {
            co_await Host::NextFrame(token);
        }
        if (!m_isReleased && m_handle.HasFailed() && !IsUnknown()) {
            std::rethrow_exception(m_handle.Failure());
        }
        co_return Value();
    }

    /// A second call does nothing.
    void Release() {
        if (!std::exchange(m_isReleased, true)) {
            m_handle.Release();
        }
    }

private:
    Host::AssetHandle<Host::Ref<T>> m_handle;
    bool m_isReleased = false;
};

/// Shared loads by key. An entry exists from the start of its load until its release.
template <class Key, class T>
class SharedLoads {
public:
    using Load = std::shared_ptr<SharedLoad<T>>;

    const std::map<Key, Load>& Entries() const { return m_loads; }

    /// Returns the key's asset, or an empty reference unless its load has succeeded.
    Host::Ref<T> Find(const Key& key) const {
        const auto found = m_loads.find(key);
        return found == m_loads.end() ? nullptr : found->second->Value();
    }

    /// Returns the key's load, and starts it if there is none.
    Load Join(const Key& key, const std::string& address) {
        if (!m_loads.contains(key)) {
            m_loads.emplace(key, std::make_shared<SharedLoad<T>>(address));
        }
        return m_loads.at(key);
    }

    /// Releases the key's load and forgets it. An unknown key does nothing.
    void Release(const Key& key) {
        if (const auto entry = m_loads.extract(key)) {
            entry.mapped()->Release();
        }
    }

    /// Releases this load and forgets it. A newer load of the same key is not affected.
    void Release(const Load& load) {
        load->Release();
        std::erase_if(m_loads, [&](const auto& entry) { return entry.second == load; });
    }

    void ReleaseAll() {
        for (const auto& [key, load] : std::exchange(m_loads, {})) {
            load->Release();
        }
    }

private:
    std::map<Key, Load> m_loads;
};

}  // namespace Fennic::Velin
