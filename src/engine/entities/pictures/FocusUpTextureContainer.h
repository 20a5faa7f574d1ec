// The cache of window images: the sprites at "Velin/WindowImage/NAME", which the story shows close up. Each preload
// makes it hold exactly those that the coming step needs.
//
//     const auto letter = co_await VelinManager::Objects()->FocusUpTextures()->GetSpriteAsync("Letter", token);
#pragma once

#include "engine/entities/pictures/SharedLoad.h"
#include "host/objects/Object.h"

#include <string>
#include <vector>

namespace Host {
class Sprite;
}

namespace Fennic::Velin {

class FocusUpTextureContainer final : public Host::Object {
public:
    /// Returns the image, and loads it unless it is cached or loading already. Returns an empty reference for an
    /// unknown name, and if the image is unloaded meanwhile. The token cancels only this wait: the load continues and
    /// its result stays cached.
    Host::Task<Host::Ref<Host::Sprite>> GetSpriteAsync(std::string name, Host::CancellationToken token = {});

    /// Returns the image if it is loaded, else an empty reference. Never starts a load.
    Host::Ref<Host::Sprite> GetSprite(const std::string& name) const;

    /// Unloads the images that are not listed, and loads the listed ones in parallel. Fails if one load fails.
    Host::Task<> PreloadAsync(const std::vector<std::string>& loadList);

    /// These also release images that are still loading.
    void Unload(const std::string& name) { m_loadedSprites.Release(name); }
    void UnloadAll() { m_loadedSprites.ReleaseAll(); }
    void Dispose() { UnloadAll(); }

private:
    SharedLoads<std::string, Host::Sprite> m_loadedSprites;
};

}  // namespace Fennic::Velin
