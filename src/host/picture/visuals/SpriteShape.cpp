#include "host/picture/visuals/SpriteShape.h"

#include "host/base/Scratch.h"
#include "host/picture/visuals/Sprite.h"

namespace Host {
namespace {

/// A stretch along one axis: where it lies in the sprite's frame, and where in the texture.
struct Stretch {
    glm::vec2 place;
    glm::vec2 coord;
};

constexpr int MostRepeats = 1000;

/// `place` is filled from one end to the other. `border` keeps its size at both ends, in metres, or that share of it
/// for which there is room; `natural` is the size of the whole sprite.
ScratchList<Stretch> Stretches(SpriteMode mode, glm::vec2 place, glm::vec2 coord, float natural, glm::vec2 border,
                               float room) {
    ScratchList<Stretch> stretches;
    if (mode == SpriteMode::Plain) {
        stretches.push_back({place, coord});
        return stretches;
    }
    const float perMetre = (coord.y - coord.x) / std::max(natural, 1e-6f);
    const glm::vec2 middleCoord(coord.x + border.x * perMetre, coord.y - border.y * perMetre);
    const glm::vec2 middle(place.x + border.x * room, place.y - border.y * room);
    stretches.push_back({{place.x, middle.x}, {coord.x, middleCoord.x}});
    const float tile = natural - border.x - border.y;
    const bool isRepeated = mode == SpriteMode::Tiled && tile * MostRepeats > middle.y - middle.x;
    const float step = isRepeated ? tile : middle.y - middle.x;
    for (float at = middle.x; at < middle.y - 1e-5f; at += step) {
        const float end = std::min(at + step, middle.y);
        const float share = (end - at) / step;
        stretches.push_back({{at, end}, {middleCoord.x, glm::mix(middleCoord.x, middleCoord.y, share)}});
    }
    stretches.push_back({{middle.y, place.y}, {middleCoord.y, coord.y}});
    return stretches;
}

/// What lies before `end`.
ScratchList<Stretch> CutAt(float end, ScratchList<Stretch> stretches) {
    std::erase_if(stretches, [&](const Stretch& stretch) { return stretch.place.x >= end; });
    for (auto& [place, coord] : stretches) {
        if (place.y > end) {
            coord.y = glm::mix(coord.x, coord.y, (end - place.x) / (place.y - place.x));
            place.y = end;
        }
    }
    return stretches;
}

}  // namespace

SpriteShape::SpriteShape(const Sprite& sprite)
    : part(sprite.Part()),
      border(sprite.Border()),
      textureSize(sprite.GetTexture()->Width(), sprite.GetTexture()->Height()),
      pixelsPerMetre(sprite.PixelsPerMetre()) {}

void SpriteShape::BuildInto(Geometry& geometry) const {
    const glm::vec2 low = glm::vec2(part) / textureSize;
    const glm::vec2 high = (glm::vec2(part) + glm::vec2(part.z, part.w)) / textureSize;
    const glm::vec2 natural = glm::vec2(part.z, part.w) / pixelsPerMetre;
    const glm::vec4 edge = border / pixelsPerMetre;
    const glm::vec2 end = glm::mix(glm::vec2(frame), glm::vec2(frame.z, frame.w), shown);
    const glm::vec2 rooms =
        glm::vec2(frame.z - frame.x, frame.w - frame.y) / glm::max(glm::vec2(edge.x + edge.z, edge.y + edge.w), 1e-6f);
    const float room = std::min({rooms.x, rooms.y, 1.0f});  // the same both ways, so that round corners stay round
    const auto across =
        CutAt(end.x, Stretches(mode, {frame.x, frame.z}, {low.x, high.x}, natural.x, {edge.x, edge.z}, room));
    const auto upwards =
        CutAt(end.y, Stretches(mode, {frame.y, frame.w}, {low.y, high.y}, natural.y, {edge.y, edge.w}, room));
    geometry.Clear();
    for (const auto& [x, u] : across) {
        for (const auto& [y, v] : upwards) {
            geometry.AddQuad({{x[0], y[0], 0}, {x[0], y[1], 0}, {x[1], y[1], 0}, {x[1], y[0], 0}},
                             {{u[0], v[0]}, {u[0], v[1]}, {u[1], v[1]}, {u[1], v[0]}}, {color, color, color, color});
        }
    }
}

}  // namespace Host
