// Refers to an asset without loading it, for fields whose asset is needed only later:
//
//     Host::AssetRef<Sprite> m_portrait;              // in content: "m_portrait": "Sample/Portrait"
//     auto portrait = co_await Host::Assets::LoadAsync(m_portrait);
#pragma once

#include <string>

namespace Host {

struct AnyAssetRef {
    std::string key;  // an address or identifier; empty for none

    bool IsEmpty() const { return key.empty(); }
    friend bool operator==(const AnyAssetRef&, const AnyAssetRef&) = default;
};

template <class T>
struct AssetRef : AnyAssetRef {
    using Target = T;
};

}  // namespace Host
