/*
 * Draws a text on the processor, pixel by pixel, into an image sized to fit it. The text is laid
 * out once to measure it and once more at its final place inside the margin. Each glyph is then
 * blended over the paper by the share of a pixel that it covers. One unit of the layout is one
 * pixel here, and y grows upwards.
 */
#include "host/panel/TextImage.h"

#include "host/panel/TextLayout.h"

namespace Host {
namespace {

/// Returns how much of a pixel the glyph covers, from 0 to 1. `x` and `y` are the pixel's lower left corner.
float Coverage(const Ink& ink, int x, int y) {
    constexpr int Samples = 4;  // along each edge of the pixel
    const glm::vec2 low(ink.frame);
    const glm::vec2 size = glm::vec2(ink.frame.z, ink.frame.w) - low;
    const glm::vec2 lowCoord(ink.texCoords);
    const glm::vec2 coordSize = glm::vec2(ink.texCoords.z, ink.texCoords.w) - lowCoord;
    // The whole part of the x coordinate selects the colour channel that holds the glyph, and the
    // rest is the place in the texture: 2.3 means channel 2 at 0.3.
    const int sheet = static_cast<int>(ink.texCoords.z);
    const Ref<Texture> texture = GlyphSheets::Shared().TextureAt(ink.texture);
    float sum = 0;
    for (int i = 0; i < Samples * Samples; ++i) {
        // Samples lie in the middle of a 4 by 4 grid, at 0.125, 0.375, 0.625 and 0.875 along each
        // edge.
        const glm::vec2 within = (glm::vec2(i % Samples, i / Samples) + 0.5f) / static_cast<float>(Samples);
        const glm::vec2 place = (glm::vec2(x, y) + within - low) / size;
        // Samples beside the glyph's frame add nothing, which softens its edges.
        if (place == glm::clamp(place, 0.0f, 1.0f)) {
            sum += texture->Sample(lowCoord + place * coordSize - glm::vec2(sheet, 0))[sheet];
        }
    }
    return sum / (Samples * Samples);
}

void Draw(const Ink& ink, const Color& color, Image& image) {
    // Visits the pixels that the frame touches, within the image: a top at 10.2 gives the limit
    // 11, so row 10 is the last.
    for (int y = std::max(static_cast<int>(ink.frame.y), 0); y < std::min<int>(image.height, ink.frame.w + 1); ++y) {
        for (int x = std::max(static_cast<int>(ink.frame.x), 0); x < std::min<int>(image.width, ink.frame.z + 1); ++x) {
            image.At(x, y) = ToBytes(Lerp(FromBytes(image.At(x, y)), color, Coverage(ink, x, y)));
        }
    }
}

}  // namespace

Image DrawTextImage(std::string_view text, const TextImageStyle& style) {
    TextLayout::Style lines{.typeface = {.forms = HanFormsOf(style.locale)},
                            .fontSize = static_cast<float>(style.fontSize),
                            .lineHeight = 1.4f,
                            .width = static_cast<float>(style.width)};
    const glm::vec4 frame = TextLayout(text, lines).frame;
    const glm::ivec2 size(glm::ceil(glm::vec2(frame.z - frame.x, frame.w - frame.y)));
    const int margin = 2 * style.fontSize;
    // The anchor is the text's upper left corner. For a font size of 20 and a text of 300 by 56,
    // the margin is 40, the anchor (40, 96) and the image 380 by 136.
    lines.anchor = glm::vec2(margin, margin + size.y);
    Image image(size.x + 2 * margin, size.y + 2 * margin, style.paper);
    for (const Ink& ink : TextLayout(text, lines).inks) {
        if (ink.texture >= 0) {
            Draw(ink, style.ink, image);
        }
    }
    return image;
}

}  // namespace Host
