// Hands something made at run time over to the assets, which keep it for as long as somebody names it.
#pragma once

#include "host/objects/Ref.h"

#include <memory>
#include <string>

namespace Host {

void KeepAsset(std::shared_ptr<Object> asset);

template <class T>
Ref<T> KeepAsset(std::shared_ptr<T> asset, std::string name) {
    asset->SetObjectName(std::move(name));
    KeepAsset(asset);
    return asset;
}

}  // namespace Host
