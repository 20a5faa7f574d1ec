// Names an object that code has created, and gives it to the asset store, which keeps it as long as a reference to it
// exists.
#pragma once

#include "host/content/AssetStore.h"

#include <memory>
#include <string>

namespace Host {

template <class T>
Ref<T> KeepAsset(std::shared_ptr<T> asset, std::string name) {
    asset->SetObjectName(std::move(name));
    AssetStore::Running().Keep(asset);
    return asset;
}

}  // namespace Host
