#pragma once

#include "host/content/Assets.h"

namespace Fennic::AddressableRuntimeUtility {

/// Is there such an asset? For those that content may leave out.
template <class T>
Host::Task<bool> IsKeyValidAsync(std::string key) {
    return Host::Assets::KnowsAsync<T>(std::move(key));
}

}  // namespace Fennic::AddressableRuntimeUtility
