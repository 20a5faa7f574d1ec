// Components that show one sprite out of a list, on the sprite visual or the panel image of their object.
#pragma once

#include "host/objects/SceneObject.h"
#include "host/panel/PanelImage.h"
#include "host/picture/visuals/SpriteVisual.h"

#include <vector>

namespace Fennic {

/// Base class of both components.
template <class TVisual>
class BaseSpriteSwitcher : public Host::Component {
    HOST_TYPE(BaseSpriteSwitcher, Host::Component, HOST_FIELD(_sprites))

public:
    int Count() const { return static_cast<int>(_sprites.size()); }
    const std::vector<Host::Ref<Host::Sprite>>& Sprites() const { return _sprites; }

    /// The visual or image of the same object; empty if there is none.
    const Host::Ref<TVisual>& Renderer() {
        if (!m_renderer) {
            m_renderer = Self()->template Get<TVisual>();
        }
        return m_renderer;
    }

    /// Shows the sprite at `index`. Does nothing for an index outside the list.
    void ChangeSprite(int index) {
        if (HasIndex(index) && Renderer()) {
            Renderer()->SetSprite(SpriteAt(index));
        }
    }

protected:
    BaseSpriteSwitcher() = default;

    bool HasIndex(int index) const { return index >= 0 && index < Count(); }

    /// Returns the sprite at `index`; empty for an index outside the list.
    Host::Ref<Host::Sprite> SpriteAt(int index) const {
        return HasIndex(index) ? _sprites[static_cast<std::size_t>(index)] : nullptr;
    }

private:
    std::vector<Host::Ref<Host::Sprite>> _sprites;
    Host::Ref<TVisual> m_renderer;
};

class SpriteSwitcher final : public BaseSpriteSwitcher<Host::SpriteVisual> {
    HOST_TYPE(SpriteSwitcher, BaseSpriteSwitcher)

public:
    /// Shows the sprite at `index`, and nothing for an index outside the list. An empty entry also disables the visual,
    /// and any other enables it.
    void ChangeSpriteOrNull(int index) {
        if (const auto& visual = Renderer()) {
            visual->SetSprite(SpriteAt(index));
            visual->SetEnabled(HasIndex(index) ? static_cast<bool>(SpriteAt(index)) : visual->IsEnabled());
        }
    }
};

class ImageSwitcher final : public BaseSpriteSwitcher<Host::PanelImage> {
    HOST_TYPE(ImageSwitcher, BaseSpriteSwitcher)

public:
    /// Shows the sprite at `index` and enables the image. Without a sprite, it disables the image.
    void ChangeSpriteOrNull(int index) {
        if (const auto& image = Renderer()) {
            image->SetSprite(SpriteAt(index));
            image->SetEnabled(static_cast<bool>(SpriteAt(index)));
        }
    }
};

}  // namespace Fennic
