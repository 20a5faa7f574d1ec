// The quads that show a sprite, as it is or filling a frame. Only the host's own sources use it.
#pragma once

#include "host/objects/types/Enum.h"
#include "host/picture/meshes/Geometry.h"

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

namespace Host {

class Sprite;

/// As it is, with its middle stretched, or with its middle repeated. The last two fill a given size.
HOST_ENUM(SpriteMode, Plain, Sliced, Tiled)

/// Everything that the quads depend on.
struct SpriteShape {
    /// Without a texture of its own: a plain rectangle.
    SpriteShape() = default;
    explicit SpriteShape(const Sprite& sprite);

    void BuildInto(Geometry& geometry) const;

    bool operator==(const SpriteShape&) const = default;

    glm::vec4 part{0, 0, 1, 1};    // of the texture, in pixels
    glm::vec4 border{0, 0, 0, 0};  // also in pixels
    glm::vec2 textureSize{1, 1};
    float pixelsPerMetre = 1;

    SpriteMode mode = SpriteMode::Plain;
    glm::vec4 frame{0, 0, 0, 0};  // low and high corner of the whole
    glm::vec2 shown{1, 1};        // how much of the frame, from its low corner on
    std::uint32_t color = 0;      // see ToBytes(Color)
};

}  // namespace Host
