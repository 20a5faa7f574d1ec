// Shows emotion icons over the heads of entities. They are the sprites of the atlas "Velin/Textures/Emotions":
//
//     VelinManager::Objects()->Emotions()->Emit("Surprise", guide->PivotEmotionPopup(), {0, 0, 0});
//
// A sprite's name in an atlas is the last part of its address. Icons stay where they appeared, also across scene
// changes.
#pragma once

#include "engine/entities/pictures/ObjEmotion.h"
#include "foundation/core/PoolObjectContainer.h"
#include "host/content/Assets.h"

#include <optional>
#include <string_view>

namespace Host {
class SpriteAtlas;
}

namespace Fennic::Velin {

class EmotionContainer final : public Host::Object {
public:
    EmotionContainer();

    /// Loads the atlas, and makes the first icons from `original`. Disposal cancels it.
    Host::Task<> InitializeAsync(Host::Ref<ObjEmotion> original);

    /// Shows an icon at the pivot's position plus `offset`, in metres along the world's axes. An unknown name shows
    /// nothing. Throws `InvalidOperationException` if `VelinManager` has no template for icons.
    void Emit(std::string_view name, const Host::Ref<Host::Transform>& pivot, const glm::vec3& offset);

    /// Returns the sprite of an icon. Empty while the atlas is not loaded, and if it has no such sprite.
    Host::Ref<Host::Sprite> GetSprite(std::string_view name) const;

    /// Removes every icon that is shown.
    void ClearAll() { _subjectClearRequested.Publish(); }

    /// Destroys the icons, and releases the atlas.
    void Dispose();

private:
    Host::Task<> LoadAtlasAsync();

    std::optional<Host::AssetHandle<Host::Ref<Host::SpriteAtlas>>> m_atlasHandle;
    Host::Ref<Host::SpriteAtlas> _loadedAtlas;
    PoolObjectContainer<ObjEmotion> _poolEmotions;
    Host::Subject<Host::Unit> _subjectClearRequested;
    Host::CancellationSource m_disposal;
};

}  // namespace Fennic::Velin
