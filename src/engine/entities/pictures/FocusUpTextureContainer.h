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
    /// Loads the image unless it is cached, and joins a load under way. Empty for an unknown name, and when the image
    /// is unloaded meanwhile. The token ends only this wait: the load goes on, and stays cached.
    Host::Task<Host::Ref<Host::Sprite>> GetSpriteAsync(std::string name, Host::CancellationToken token = {});

    /// Never loads: empty while the image is not there.
    Host::Ref<Host::Sprite> GetSprite(const std::string& name) const;

    /// Unloads all that are not listed, and loads the listed ones side by side. One failure fails the task.
    Host::Task<> PreloadAsync(const std::vector<std::string>& loadList);

    /// These also release what is still on its way.
    void Unload(const std::string& name) { m_loadedSprites.Release(name); }
    void UnloadAll() { m_loadedSprites.ReleaseAll(); }
    void Dispose() { UnloadAll(); }

private:
    SharedLoads<std::string, Host::Sprite> m_loadedSprites;
};

}  // namespace Fennic::Velin
