// Show one sprite out of a list: on the sprite visual beside them, or on the image of a panel.
#pragma once

#include "host/objects/SceneObject.h"
#include "host/panel/PanelImage.h"
#include "host/picture/visuals/SpriteVisual.h"

#include <vector>

namespace Fennic {

/// What both have in common.
template <class TVisual>
class BaseSpriteSwitcher : public Host::Component {
    HOST_TYPE(BaseSpriteSwitcher, Host::Component, HOST_FIELD(_sprites))

public:
    int Count() const { return static_cast<int>(_sprites.size()); }
    const std::vector<Host::Ref<Host::Sprite>>& Sprites() const { return _sprites; }

    /// Empty when there is none.
    const Host::Ref<TVisual>& Renderer() {
        if (!m_renderer) {
            m_renderer = Self()->template Get<TVisual>();
        }
        return m_renderer;
    }

    /// Does nothing for an index outside the list.
    void ChangeSprite(int index) {
        if (HasIndex(index) && Renderer()) {
            Renderer()->SetSprite(SpriteAt(index));
        }
    }

protected:
    BaseSpriteSwitcher() = default;

    bool HasIndex(int index) const { return index >= 0 && index < Count(); }

    /// Empty outside the list.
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
    /// Shows nothing for an index outside the list. An empty entry also switches the visual off, and others switch it
    /// on.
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
    /// Switches the image off when there is nothing to show, and on for a sprite.
    void ChangeSpriteOrNull(int index) {
        if (const auto& image = Renderer()) {
            image->SetSprite(SpriteAt(index));
            image->SetEnabled(static_cast<bool>(SpriteAt(index)));
        }
    }
};

}  // namespace Fennic
