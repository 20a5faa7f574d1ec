// Builds the quads of a sprite in its natural size, or filling a frame. Only the host's own sources use it.
#pragma once

#include "host/objects/types/Enum.h"
#include "host/picture/meshes/Geometry.h"

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

namespace Host {

class Sprite;

/// `Plain` shows the sprite in its natural size. The others fill a given size: `Sliced` stretches the middle between
/// the borders, `Tiled` repeats it.
HOST_ENUM(SpriteMode, Plain, Sliced, Tiled)

/// All values that the quads depend on, so that equal shapes need no rebuild.
struct SpriteShape {
    /// A plain rectangle without a sprite.
    SpriteShape() = default;
    explicit SpriteShape(const Sprite& sprite);

    void BuildInto(Geometry& geometry) const;

    bool operator==(const SpriteShape&) const = default;

    glm::vec4 part{0, 0, 1, 1};    // the part of the texture, in pixels
    glm::vec4 border{0, 0, 0, 0};  // in pixels
    glm::vec2 textureSize{1, 1};
    float pixelsPerMetre = 1;

    SpriteMode mode = SpriteMode::Plain;
    glm::vec4 frame{0, 0, 0, 0};  // the whole rectangle: (left, bottom, right, top)
    glm::vec2 shown{1, 1};        // the visible share of the frame, from the lower left corner
    std::uint32_t color = 0;      // packed by `ToBytes(Color)`
};

}  // namespace Host
