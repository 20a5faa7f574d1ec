/*
 * Loads sprite atlases by address and finds sprites in them, with one table of shared loads behind
 * every method. Lookups start no load: for an absent atlas GetAtlas throws, while GetSprite
 * returns an empty reference.
 */
#include "engine/entities/pictures/SpriteContainer.h"

#include "engine/core/data/VelinAddress.h"
#include "host/frame/Finally.h"
#include "host/picture/visuals/Sprite.h"

#include <fmt/format.h>

#include <algorithm>

namespace Fennic::Velin {

Host::Task<> SpriteContainer::LoadAtlasAsync(std::string atlasName, int id) {
    const auto load = m_atlases.Join(id, fmt::format("{}/{}", VelinAddress::Textures, atlasName));
    // Set up before the wait, so that it also runs when the wait throws. A load that ended without
    // an atlas leaves the table, and a later call can try the number again.
    const Host::Finally forgetFailure([&] {
        if (!load->Value()) {
            m_atlases.Release(load);
        }
    });
    co_await load->WaitAsync();
}

bool SpriteContainer::IsLoading() const {
    return std::ranges::any_of(m_atlases.Entries(), [](const auto& entry) { return entry.second->IsUnderWay(); });
}

bool SpriteContainer::UnloadAtlas(int id) {
    const bool isLoaded = m_atlases.Find(id) != nullptr;
    if (isLoaded) {
        m_atlases.Release(id);
    }
    return isLoaded;
}

Host::Ref<Host::SpriteAtlas> SpriteContainer::GetAtlas(int atlasID) const {
    const auto atlas = m_atlases.Find(atlasID);
    if (!atlas) {
        throw Host::MissingKeyException(fmt::format("No sprite atlas is loaded under the id {}.", atlasID));
    }
    return atlas;
}

Host::Ref<Host::Sprite> SpriteContainer::GetSprite(int atlasID, std::string_view spriteName) const {
    const auto atlas = m_atlases.Find(atlasID);
    return atlas ? atlas->Find(spriteName) : nullptr;
}

}  // namespace Fennic::Velin
