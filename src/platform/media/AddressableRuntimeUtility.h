#pragma once

#include "host/content/Assets.h"

namespace Fennic::AddressableRuntimeUtility {

/// Whether content has an asset of this type with this key. Use it for optional assets.
template <class T>
Host::Task<bool> IsKeyValidAsync(std::string key) {
    return Host::Assets::KnowsAsync<T>(std::move(key));
}

/// Loads an optional asset. Empty if content has none. It stays loaded for as long as somebody refers to it.
template <class T>
Host::Task<Host::Ref<T>> LoadIfValidAsync(std::string key, Host::CancellationToken token = {}) {
    if (!co_await IsKeyValidAsync<T>(key)) {
        co_return nullptr;
    }
    const auto handle = Host::Assets::LoadAsync<T>(key);
    const Host::Ref<T> asset = co_await handle.Async(std::move(token));
    handle.Release();
    co_return asset;
}

}  // namespace Fennic::AddressableRuntimeUtility
