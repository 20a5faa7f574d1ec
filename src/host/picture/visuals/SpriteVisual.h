// Draws a sprite. Its front side is seen when looking along the object's forward axis; from behind it shows mirrored.
#pragma once

#include "host/picture/visuals/Sprite.h"
#include "host/picture/visuals/SpriteShape.h"
#include "host/picture/visuals/Visual.h"

namespace Host {

/// Which part of a sprite shows: all of it, or only the part inside or outside of the sprite masks.
HOST_ENUM(SpriteMasking, None, Inside, Outside)

class SpriteVisual : public Visual {
    HOST_TYPE(SpriteVisual, Visual, HOST_FIELD(m_sprite), HOST_FIELD(m_color), HOST_FIELD(m_mode), HOST_FIELD(m_size),
              HOST_FIELD(m_masking), HOST_OPERATION(SetSprite))

public:
    /// The sprite to draw. Empty draws nothing.
    const Ref<Sprite>& GetSprite() const { return m_sprite; }
    void SetSprite(Ref<Sprite> sprite) { m_sprite = std::move(sprite); }

    const Color& GetColor() const { return m_color; }
    void SetColor(const Color& color) { m_color = color; }

    /// The size in metres. Ignored in the mode `Plain`.
    const glm::vec2& Size() const { return m_size; }
    void SetSize(const glm::vec2& size) { m_size = size; }

protected:
    const Geometry* UpdateShape(const glm::vec3& eye) override;
    Bounds ShapeBounds() const override;
    const ShaderValues* OwnValues(int part) const override;
    Ref<Material> StockMaterial() const override;
    MaskUse Masks() const override;

private:
    /// The rectangle around the pivot, in metres: (left, bottom, right, top).
    glm::vec4 Frame() const;

    Ref<Sprite> m_sprite;
    Color m_color{1, 1, 1};
    SpriteMode m_mode = SpriteMode::Plain;
    glm::vec2 m_size{1, 1};
    SpriteMasking m_masking = SpriteMasking::None;

    SpriteShape m_shape;  // the shape for which `m_geometry` was built
    Geometry m_geometry;
    mutable ShaderValues m_own;
};

}  // namespace Host
