/*
 * Builds the quads of a sprite and supplies its texture, stock material and mask use.
 * `UpdateShape` gathers the sprite's measures, the mode and the colour into a key, and calls
 * `Build` only when the key differs from the last one. `Build` cuts each axis on its own with
 * `Stretches` and adds a quad for every pair of stretches, so three by three give the nine parts
 * of a bordered sprite.
 */
#include "host/picture/SpriteVisual.h"

#include "host/picture/StockMaterial.h"

namespace Host {
namespace {

/// A stretch along one axis: where it lies in the sprite's frame, and where in the texture.
struct Stretch {
    glm::vec2 place;
    glm::vec2 coord;
};

// The limit for each axis. A middle that would need more tiles is drawn as one stretched piece.
constexpr int MostRepeats = 1000;

/// `place` is filled from one end to the other. `border` keeps its size at both ends, in metres; `natural` is the size
/// of the whole sprite.
std::vector<Stretch> Stretches(SpriteMode mode, glm::vec2 place, glm::vec2 coord, float natural, glm::vec2 border) {
    if (mode == SpriteMode::Plain) {
        return {{place, coord}};
    }
    const float length = place.y - place.x;
    // Texture coordinates per metre at the sprite's natural size. The lower limit avoids a
    // division by zero.
    const float perMetre = (coord.y - coord.x) / std::max(natural, 1e-6f);
    const glm::vec2 middleCoord(coord.x + border.x * perMetre, coord.y - border.y * perMetre);
    // Borders that do not fit shrink in proportion: 1 and 1 on a length of 1 become 0.5 each, and
    // no middle is left. `middleCoord` is computed before this, so squeezed borders still show
    // their whole part of the texture.
    if (const float both = border.x + border.y; both > length) {
        border *= length / both;
    }
    const glm::vec2 middle(place.x + border.x, place.y - border.y);
    std::vector<Stretch> stretches{{{place.x, middle.x}, {coord.x, middleCoord.x}}};
    const float tile = (middleCoord.y - middleCoord.x) / perMetre;
    // This is also false for a tile of zero or negative size, which would keep the loop below from
    // advancing.
    const bool isRepeated = mode == SpriteMode::Tiled && tile * MostRepeats > middle.y - middle.x;
    const float step = isRepeated ? tile : middle.y - middle.x;
    // The last tile is cut off, not squeezed. With tiles of 0.5 from 0.25 to 1.45, the third runs
    // from 1.25 to 1.45 and shows the first 0.4 of the tile's texture. The small tolerance keeps
    // rounding from adding a sliver at the end, and an empty middle gets no stretch.
    for (float at = middle.x; at < middle.y - 1e-5f; at += step) {
        const float end = std::min(at + step, middle.y);
        const float share = (end - at) / step;
        stretches.push_back({{at, end}, {middleCoord.x, glm::mix(middleCoord.x, middleCoord.y, share)}});
    }
    stretches.push_back({{middle.y, place.y}, {middleCoord.y, coord.y}});
    return stretches;
}

}  // namespace

// Returns left, bottom, right and top relative to the pivot, which is a share of the size: 2 x 1
// with the pivot (0.5, 0) gives (-1, 0, 1, 1). There must be a sprite.
glm::vec4 SpriteVisual::Frame() const {
    const glm::vec2 size = m_mode == SpriteMode::Plain ? m_sprite->Size() : m_size;
    const glm::vec2 low = -m_sprite->Pivot() * size;
    return {low, low + size};
}

const Geometry* SpriteVisual::UpdateShape(const glm::vec3&) {
    if (!m_sprite || !m_sprite->GetTexture()) {
        return nullptr;
    }
    const Made wanted{m_sprite->Part(), m_sprite->Border(), Frame(), m_sprite->PixelsPerMetre(),
                      m_mode,           ToBytes(m_color)};
    if (m_made != wanted) {
        m_made = wanted;
        Build();
    }
    return &m_geometry;
}

// Reads its measures from `m_made`, which must be set before. It also needs a sprite with a
// texture, which `UpdateShape` has checked.
void SpriteVisual::Build() {
    const auto& [part, border, frame, pixels, mode, color] = m_made;
    const glm::vec2 texture(m_sprite->GetTexture()->Width(), m_sprite->GetTexture()->Height());
    const glm::vec2 low = glm::vec2(part) / texture;
    // `part` holds a corner and a size in pixels, so the size is added to reach the opposite
    // corner.
    const glm::vec2 high = (glm::vec2(part) + glm::vec2(part.z, part.w)) / texture;
    // The border's x and z belong to the left and right ends, its y and w to the lower and upper
    // ones.
    const auto across =
        Stretches(mode, {frame.x, frame.z}, {low.x, high.x}, part.z / pixels, glm::vec2(border.x, border.z) / pixels);
    const auto upwards =
        Stretches(mode, {frame.y, frame.w}, {low.y, high.y}, part.w / pixels, glm::vec2(border.y, border.w) / pixels);
    m_geometry.Clear();
    for (const auto& [x, u] : across) {
        for (const auto& [y, v] : upwards) {
            m_geometry.AddQuad({{x[0], y[0], 0}, {x[0], y[1], 0}, {x[1], y[1], 0}, {x[1], y[0], 0}},
                               {{u[0], v[0]}, {u[0], v[1]}, {u[1], v[1]}, {u[1], v[0]}}, {color, color, color, color});
        }
    }
}

// Without a sprite the bounds shrink to a point at the origin.
Bounds SpriteVisual::ShapeBounds() const {
    const glm::vec4 frame = m_sprite ? Frame() : glm::vec4(0);
    return {{frame.x, frame.y, 0}, {frame.z, frame.w, 0}};
}

// The result points to a member that the next call fills again.
const ShaderValues* SpriteVisual::OwnValues(int) const {
    static const int texture = PropertyId("_MainTex");
    static const int rect = PropertyId("_SpriteRect");
    if (!m_sprite || !m_sprite->GetTexture()) {
        return nullptr;
    }
    const glm::vec4 size(m_sprite->GetTexture()->Width(), m_sprite->GetTexture()->Height(),
                         m_sprite->GetTexture()->Width(), m_sprite->GetTexture()->Height());
    m_own.SetTexture(texture, m_sprite->GetTexture());
    // Corner and size as shares of the texture: the part (64, 0, 64, 128) of a 256 x 128 texture
    // gives (0.25, 0, 0.25, 1).
    m_own.SetVector(rect, m_sprite->Part() / size);
    return &m_own;
}

Ref<Host::Material> SpriteVisual::StockMaterial() const {
    return StockMaterialOf("Sprite");
}

MaskUse SpriteVisual::Masks() const {
    return m_masking == SpriteMasking::Inside    ? MaskUse::Inside
           : m_masking == SpriteMasking::Outside ? MaskUse::Outside
                                                 : MaskUse::None;
}

}  // namespace Host
