// A flat picture: a part of a texture, with a size in metres.
//
// The same image file can be loaded as sprite or as texture. An atlas finds sprites by name:
//
//     if (const auto icon = atlas->Find("Happy")) { visual->SetSprite(icon); }
#pragma once

#include "host/base/Bounds.h"
#include "host/objects/Object.h"
#include "host/objects/Ref.h"
#include "host/objects/types/Type.h"
#include "host/picture/materials/Texture.h"

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

#include <string_view>
#include <vector>

namespace Host {

class Sprite : public Object {
    HOST_TYPE(Sprite, Object, HOST_FIELD(m_texture), HOST_FIELD(m_part), HOST_FIELD(m_pivot), HOST_FIELD(m_border),
              HOST_FIELD(m_pixelsPerMetre))

public:
    Sprite() = default;
    explicit Sprite(Ref<Texture> texture) : m_texture(std::move(texture)) {}

    /// Creates a sprite that owns its texture.
    explicit Sprite(std::shared_ptr<Texture> texture) : m_texture(texture), m_ownTexture(std::move(texture)) {}

    const Ref<Texture>& GetTexture() const { return m_texture; }

    /// The part of the texture that shows: left, bottom, width and height in pixels. By default the whole texture.
    glm::vec4 Part() const;
    void SetPart(const glm::vec4& part) { m_part = part; }

    /// The point of the sprite that lies at the object's position: (0, 0) is the lower left corner, (1, 1) the upper
    /// right one.
    const glm::vec2& Pivot() const { return m_pivot; }
    void SetPivot(const glm::vec2& pivot) { m_pivot = pivot; }

    /// The left, bottom, right and top border in pixels. Borders keep their size when the sprite is stretched.
    const glm::vec4& Border() const { return m_border; }
    void SetBorder(const glm::vec4& border) { m_border = border; }

    float PixelsPerMetre() const { return m_pixelsPerMetre; }
    void SetPixelsPerMetre(float pixels) { m_pixelsPerMetre = pixels; }

    /// The size in metres.
    glm::vec2 Size() const { return glm::vec2(Part().z, Part().w) / m_pixelsPerMetre; }

    /// The bounds in metres, relative to the pivot.
    Bounds LocalBounds() const;

private:
    Ref<Texture> m_texture;
    glm::vec4 m_part{0, 0, 0, 0};
    glm::vec2 m_pivot{0.5f, 0.5f};
    glm::vec4 m_border{0, 0, 0, 0};
    float m_pixelsPerMetre = 100;
    std::shared_ptr<Texture> m_ownTexture;
};

/// A collection of sprites that are found by name.
class SpriteAtlas : public Object {
    HOST_TYPE(SpriteAtlas, Object, HOST_FIELD(m_sprites))

public:
    /// Returns the sprite with this name. Empty if there is none.
    Ref<Sprite> Find(std::string_view name) const;

private:
    std::vector<Ref<Sprite>> m_sprites;
};

}  // namespace Host
