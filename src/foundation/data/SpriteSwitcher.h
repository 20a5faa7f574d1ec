// Shows one sprite out of a list, on the sprite visual beside it.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"

#include <vector>

namespace Host {
class Sprite;
class SpriteVisual;
}  // namespace Host

namespace Fennic {

class SpriteSwitcher final : public Host::Component {
    HOST_TYPE(SpriteSwitcher, Host::Component, HOST_FIELD(_sprites))

public:
    int Count() const { return static_cast<int>(_sprites.size()); }
    const std::vector<Host::Ref<Host::Sprite>>& Sprites() const { return _sprites; }

    /// Empty when there is none.
    const Host::Ref<Host::SpriteVisual>& Renderer();

    /// Does nothing for an index outside the list.
    void ChangeSprite(int index);

    /// Shows nothing for an index outside the list, and switches the visual off for an empty entry.
    void ChangeSpriteOrNull(int index);

private:
    bool HasIndex(int index) const { return index >= 0 && index < Count(); }

    std::vector<Host::Ref<Host::Sprite>> _sprites;
    Host::Ref<Host::SpriteVisual> m_renderer;
};

}  // namespace Fennic
