/*
 * Draws a sprite from a shape that is put together anew at each call of `UpdateShape` and compared
 * with the last one, so that the quads are rebuilt only when a value in it differs. `Frame`
 * supplies the rectangle both for these quads and for the bounds, so the two agree. Texture and
 * texture rectangle go to the shader separately, through `OwnValues`.
 */
#include "host/picture/visuals/SpriteVisual.h"

#include "host/picture/materials/StockMaterial.h"

namespace Host {

glm::vec4 SpriteVisual::Frame() const {
    // Needs a sprite, so callers test `m_sprite` first. A size of (2, 1) with the pivot (0.5, 0)
    // gives low = (-1, 0) and the frame (-1, 0, 1, 1).
    const glm::vec2 size = m_mode == SpriteMode::Plain ? m_sprite->Size() : m_size;
    const glm::vec2 low = -m_sprite->Pivot() * size;
    return {low, low + size};
}

const Geometry* SpriteVisual::UpdateShape(const glm::vec3&) {
    if (!m_sprite || !m_sprite->GetTexture()) {
        return nullptr;
    }
    SpriteShape shape(*m_sprite);
    shape.mode = m_mode;
    shape.frame = Frame();
    shape.color = ToBytes(m_color);
    // The colour is part of the shape, so a new colour rebuilds the quads too.
    if (m_shape != shape) {
        m_shape = shape;
        m_shape.BuildInto(m_geometry);
    }
    return &m_geometry;
}

Bounds SpriteVisual::ShapeBounds() const {
    const glm::vec4 frame = m_sprite ? Frame() : glm::vec4(0);
    return {{frame.x, frame.y, 0}, {frame.z, frame.w, 0}};
}

const ShaderValues* SpriteVisual::OwnValues(int) const {
    static const int texture = PropertyId("_MainTex");
    static const int rect = PropertyId("_SpriteRect");
    if (!m_sprite || !m_sprite->GetTexture()) {
        return nullptr;
    }
    // Width and height appear twice to divide all four components: in a texture of 256 by 128
    // pixels, the part (64, 0, 128, 64) becomes (0.25, 0, 0.5, 0.5).
    const glm::vec4 size(m_sprite->GetTexture()->Width(), m_sprite->GetTexture()->Height(),
                         m_sprite->GetTexture()->Width(), m_sprite->GetTexture()->Height());
    m_own.SetTexture(texture, m_sprite->GetTexture());
    m_own.SetVector(rect, m_sprite->Part() / size);
    return &m_own;
}

Ref<Material> SpriteVisual::StockMaterial() const {
    return StockMaterialOf("Sprite");
}

MaskUse SpriteVisual::Masks() const {
    return m_masking == SpriteMasking::Inside    ? MaskUse::Inside
           : m_masking == SpriteMasking::Outside ? MaskUse::Outside
                                                 : MaskUse::None;
}

}  // namespace Host
