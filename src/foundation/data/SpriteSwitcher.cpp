/*
 * Puts a sprite from a list on the sprite visual of the same object, which Renderer looks up at
 * the first use and then keeps.
 */
#include "foundation/data/SpriteSwitcher.h"

#include "host/objects/SceneObject.h"
#include "host/picture/SpriteVisual.h"

namespace Fennic {

const Host::Ref<Host::SpriteVisual>& SpriteSwitcher::Renderer() {
    // An empty result is not kept, so a visual that is added later is still found.
    if (!m_renderer) {
        m_renderer = Self()->Get<Host::SpriteVisual>();
    }
    return m_renderer;
}

void SpriteSwitcher::ChangeSprite(int index) {
    if (HasIndex(index) && Renderer()) {
        Renderer()->SetSprite(_sprites[static_cast<std::size_t>(index)]);
    }
}

void SpriteSwitcher::ChangeSpriteOrNull(int index) {
    if (!Renderer()) {
        return;
    }
    if (HasIndex(index)) {
        const auto& sprite = _sprites[static_cast<std::size_t>(index)];
        Renderer()->SetSprite(sprite);
        Renderer()->SetEnabled(static_cast<bool>(sprite));
    } else {
        Renderer()->SetSprite(nullptr);
    }
}

}  // namespace Fennic
