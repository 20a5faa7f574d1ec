/*
 * Caches window images by name and shares each load among its callers. A preload first drops what
 * its list lacks, then sends every listed name through the same path as a single request, so
 * images kept from the step before are not loaded again.
 */
#include "engine/entities/pictures/FocusUpTextureContainer.h"

#include "engine/core/data/VelinAddress.h"
#include "host/picture/visuals/Sprite.h"

#include <algorithm>

namespace Fennic::Velin {

Host::Task<Host::Ref<Host::Sprite>> FocusUpTextureContainer::GetSpriteAsync(std::string name,
                                                                            Host::CancellationToken token) {
    const auto load = m_loadedSprites.Join(name, VelinAddress::GetAddressWindowImage(name));
    const auto sprite = co_await load->WaitAsync(std::move(token));
    // An unknown name is forgotten, so a later request tries anew. The load is released by
    // identity, because its entry may have been replaced during the wait.
    if (load->IsUnknown()) {
        m_loadedSprites.Release(load);
    }
    co_return sprite;
}

Host::Ref<Host::Sprite> FocusUpTextureContainer::GetSprite(const std::string& name) const {
    return m_loadedSprites.Find(name);
}

Host::Task<> FocusUpTextureContainer::PreloadAsync(const std::vector<std::string>& loadList) {
    // Walks over a copy, because `Unload` erases from the map itself. With A and B cached and B
    // and C listed, A is released, B is joined and C is loaded.
    for (const auto& [name, load] : std::map(m_loadedSprites.Entries())) {
        if (std::ranges::count(loadList, name) == 0) {
            Unload(name);
        }
    }
    std::vector<Host::AnyTask> loads;
    for (const std::string& name : loadList) {
        loads.push_back(GetSpriteAsync(name));
    }
    return Host::WhenAll(std::move(loads));
}

}  // namespace Fennic::Velin
