// Hands something made at run time over to the assets, which keep it for as long as somebody names it.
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
