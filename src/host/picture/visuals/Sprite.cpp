/*
 * A part without a positive width and height counts as unset and gives way to the whole texture;
 * Size and LocalBounds build on that result.
 */
#include "host/picture/visuals/Sprite.h"

#include <algorithm>

namespace Host {

glm::vec4 Sprite::Part() const {
    if (m_part.z > 0 && m_part.w > 0) {
        return m_part;
    }
    return m_texture ? glm::vec4(0, 0, m_texture->Width(), m_texture->Height()) : glm::vec4(0);
}

Bounds Sprite::LocalBounds() const {
    // With 200 by 100 pixels, 100 per metre and a central pivot, the bounds run from (-1, -0.5) to
    // (1, 0.5).
    const glm::vec2 low = -m_pivot * Size();
    return {glm::vec3(low, 0), glm::vec3(low + Size(), 0)};
}

Ref<Sprite> SpriteAtlas::Find(std::string_view name) const {
    const auto isNamed = [name](const Ref<Sprite>& sprite) { return sprite && sprite->ObjectName() == name; };
    const auto found = std::ranges::find_if(m_sprites, isNamed);
    return found == m_sprites.end() ? nullptr : *found;
}

}  // namespace Host
