#pragma once

#include "host/content/Assets.h"

namespace Fennic::AddressableRuntimeUtility {

/// Whether content has an asset of this type with this key. Use it for optional assets.
template <class T>
Host::Task<bool> IsKeyValidAsync(std::string key) {
    return Host::Assets::KnowsAsync<T>(std::move(key));
}

}  // namespace Fennic::AddressableRuntimeUtility
