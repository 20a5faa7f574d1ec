// Keeps the sprite atlases that sequences load, each under a number of their choice:
//
//     const auto& sprites = VelinManager::Objects()->Sprites();
//     co_await sprites->LoadAtlasAsync("Signs", 10);                  // "Velin/Textures/Signs"
//     const auto exit = sprites->GetSprite(10, "Exit");
//
// A sprite's name in an atlas is the last part of its address.
#pragma once

#include "engine/entities/pictures/SharedLoad.h"
#include "host/objects/Object.h"

#include <string>
#include <string_view>

namespace Host {
class Sprite;
class SpriteAtlas;
}  // namespace Host

namespace Fennic::Velin {

class SpriteContainer final : public Host::Object {
public:
    /// Loads an atlas under the number `id`. If that number is loaded or loading already, no new load starts, even for
    /// another name. An unknown atlas is no failure: the id stays unloaded.
    Host::Task<> LoadAtlasAsync(std::string atlasName, int id);

    /// Whether any load is under way.
    bool IsLoading() const;

    /// Releases an atlas. Returns false if the id is not loaded.
    bool UnloadAtlas(int id);

    /// Releases all atlases, also those that are still loading.
    void Clear() { m_atlases.ReleaseAll(); }

    /// Returns a loaded atlas. Throws `MissingKeyException` if the id is not loaded.
    Host::Ref<Host::SpriteAtlas> GetAtlas(int atlasID) const;

    /// Returns a sprite of an atlas. Empty if the id is not loaded or its atlas has no such sprite.
    Host::Ref<Host::Sprite> GetSprite(int atlasID, std::string_view spriteName) const;

private:
    SharedLoads<int, Host::SpriteAtlas> m_atlases;
};

}  // namespace Fennic::Velin
