/*
 * Turns a JSON description into an image. DrawRecipe parses the text, gets from PatternOf a
 * function that tells how much of the colour each place has, and blends from the background to the
 * colour by that share. Places run from -1 to 1 on both axes whatever the size, so patterns
 * stretch in an image that is not square. Disc, ring, box and arrow compute a signed distance to
 * their edge, which Inside turns into a share.
 */
#include "host/picture/materials/TextureRecipe.h"

#include "host/base/Math.h"
#include "host/base/Random.h"
#include "host/picture/JsonValues.h"

#include <fmt/format.h>

#include <functional>
#include <map>

namespace Host {
namespace {

using nlohmann::json;

constexpr int LongestSide = 4096;

/// How much of the colour a place has, from 0 to 1. Places run from (-1, -1) to (1, 1); `pixel` is the size of one.
using Pattern = std::function<float(glm::vec2 place, float pixel)>;

/// Softens an edge over one pixel. Distances are negative inside.
float Inside(float distance, float pixel) {
    // The share is 0.5 on the edge itself, 1 from half a pixel inside and 0 from half a pixel
    // outside.
    return Clamp(0.5f - distance / pixel, 0, 1);
}

// Measures to an inner box of half side 1 - radius, then subtracts the radius, which rounds the
// corners. With a radius of 0.5, (1, 0) gives 0.5 - 0.5 = 0, on the edge, and the corner (1, 1)
// gives 0.71 - 0.5 = 0.21, outside.
float BoxDistance(glm::vec2 place, float radius) {
    const glm::vec2 beyond = glm::abs(place) - (1 - radius);
    return glm::length(glm::max(beyond, 0.0f)) + std::min(std::max(beyond.x, beyond.y), 0.0f) - radius;
}

// Takes the larger of the distances to the base and to the slanted side. `abs` folds the left half
// onto the right, so one side is enough.
float TriangleDistance(glm::vec2 place, float top, float bottom, float halfWidth) {
    const glm::vec2 side = glm::normalize(glm::vec2(top - bottom, halfWidth));
    return std::max(bottom - place.y, glm::dot(side, glm::vec2(std::abs(place.x), place.y - top)));
}

Pattern Checks(const json& source) {
    const float cells = source.value("cells", 8.0f);
    return [cells](glm::vec2 place, float) {
        const glm::ivec2 cell(glm::floor((place * 0.5f + 0.5f) * cells));
        return (cell.x + cell.y) % 2 == 0 ? 1.0f : 0.0f;
    };
}

Pattern Cloud(const json& source) {
    const float cells = source.value("cells", 8.0f);
    const float seed = source.value("seed", 0.0f) * 17.3f;
    return [=](glm::vec2 place, float) {
        const glm::vec2 at = (place * 0.5f + 0.5f) * cells + seed;
        return Noise(at.x, at.y);
    };
}

// The middle of the band is at 1 - half, so its outer rim touches the border: 0.1 covers lengths
// from 0.8 to 1.
Pattern Ring(const json& source) {
    const float half = source.value("width", 0.1f);  // twice the share, as places are two wide
    return
        [half](glm::vec2 place, float pixel) { return Inside(std::abs(glm::length(place) - 1 + half) - half, pixel); };
}

Pattern RoundedBox(const json& source) {
    const float radius = source.value("radius", 0.25f) * 2;
    const float width = source.value("width", 0.0f) * 2;
    return [=](glm::vec2 place, float pixel) {
        const float distance = BoxDistance(place, radius);
        // With a width, only distances from -width to 0 count as inside, so the band never grows
        // beyond the box.
        return Inside(width > 0 ? std::abs(distance + width / 2) - width / 2 : distance, pixel);
    };
}

Pattern Arrow(const json&) {
    return [](glm::vec2 place, float pixel) {
        const float head = TriangleDistance(place, 0.9f, 0, 0.8f);
        const float shaft = std::max(std::abs(place.x) - 0.3f, std::abs(place.y + 0.45f) - 0.45f);
        // The smaller distance joins both shapes: the head above y = 0 and the shaft below it.
        return Inside(std::min(head, shaft), pixel);
    };
}

Pattern PatternOf(const json& source) {
    static const std::map<std::string, Pattern (*)(const json&), std::less<>> patterns{
        {"color", [](const json&) -> Pattern { return [](glm::vec2, float) { return 1.0f; }; }},
        {"gradient",
         [](const json& recipe) -> Pattern {
             return [isAcross = recipe.value("across", false)](glm::vec2 place, float) {
                 // Falls from 1 at the bottom or left to 0 at the top or right, where only the
                 // background is left.
                 return 0.5f - (isAcross ? place.x : place.y) / 2;
             };
         }},
        {"disc",
         [](const json&) -> Pattern {
             // Half a pixel further in, the soft edge ends at length 1 instead of being cut off by
             // the border.
             return [](glm::vec2 place, float pixel) { return Inside(glm::length(place) - 1 + pixel / 2, pixel); };
         }},
        {"checks", Checks},
        {"noise", Cloud},
        {"ring", Ring},
        {"roundedBox", RoundedBox},
        {"arrow", Arrow},
    };
    const auto name = source.at("recipe").get<std::string>();
    const auto found = patterns.find(name);
    if (found == patterns.end()) {
        throw FormatException(fmt::format("There is no recipe \"{}\" for a texture.", name));
    }
    return found->second(source);
}

}  // namespace

Image DrawRecipe(std::string_view text) {
    const json source = json::parse(text);
    const Pattern pattern = PatternOf(source);
    const Color color = ColorAt(source, "color", {1, 1, 1});
    // Fading to the same colour with alpha 0 keeps the hue of soft edges.
    const Color background = ColorAt(source, source.contains("to") ? "to" : "background", color.WithAlpha(0));
    const auto size = VectorAt(source, "size", glm::vec2(64));
    if (glm::any(glm::lessThan(size, glm::vec2(1))) || glm::any(glm::greaterThan(size, glm::vec2(LongestSide)))) {
        throw FormatException(fmt::format("A texture cannot be {} x {} pixels large.", size.x, size.y));
    }
    Image image(static_cast<int>(size.x), static_cast<int>(size.y));
    const float pixel = 2 / std::min(size.x, size.y);
    for (int y = 0; y < image.height; ++y) {
        for (int x = 0; x < image.width; ++x) {
            // Adding 0.5 takes the middle of the pixel: for x = 0 and size 64, 0.5 / 64 * 2 - 1 =
            // -0.984.
            const glm::vec2 place = (glm::vec2(x, y) + 0.5f) / size * 2.0f - 1.0f;
            image.At(x, y) = ToBytes(Lerp(background, color, pattern(place, pixel)));
        }
    }
    return image;
}

}  // namespace Host
