/*
 * Packs glyph pictures into square sheets, in rows from left to right. Find asks Add for a glyph
 * it has not seen, Add has Reserve choose the place, and Reserve turns to NextSheet when the
 * current sheet is full. The pen, row height and channel describe the one sheet being filled,
 * which lies in the last texture.
 */
#include "host/panel/GlyphSheets.h"

namespace Host {
namespace {

constexpr int SheetSize = 1024;  // pixels along each edge

/// Between two characters, so that they stay apart when the texture is seen from afar.
constexpr int Gap = 8;

/// Around the ink, so that its edge fades out inside the frame.
constexpr int Rim = 2;

}  // namespace

GlyphSheets& GlyphSheets::Shared() {
    static GlyphSheets sheets;
    return sheets;
}

const Ink& GlyphSheets::Find(const Typeface& typeface, std::uint32_t glyph) {
    // Glyph 0 and blank drawings are cached too, with texture -1. Map nodes do not move, so
    // returned references survive later insertions.
    const auto [found, isNew] = m_inks.try_emplace({&typeface, glyph});
    if (isNew && glyph != 0) {
        found->second = Add(typeface.Draw(glyph));
    }
    return found->second;
}

Ink GlyphSheets::Add(const Typeface::Drawing& drawing) {
    if (drawing.coverage.empty()) {
        return {};
    }
    // Must come first, as it may add a texture and change m_channel, which are used below.
    const glm::ivec2 place = Reserve(drawing.size);
    auto& pixels = m_textures.back()->EditRows(place.y, drawing.size.y);
    for (int row = 0; row < drawing.size.y; ++row) {  // the texture's lowest row comes first
        const int y = place.y + drawing.size.y - 1 - row;
        for (int column = 0; column < drawing.size.x; ++column) {
            const std::uint32_t coverage = drawing.coverage[static_cast<std::size_t>(row * drawing.size.x + column)];
            pixels[static_cast<std::size_t>(y * SheetSize + place.x + column)] |= coverage << (8 * m_channel);
        }
    }
    // The whole part of x selects the channel: place.x 8 in channel 2 gives 6 / 1024 + 2.
    const auto low = glm::vec2(place - Rim) / static_cast<float>(SheetSize) + glm::vec2(m_channel, 0);
    const auto high = glm::vec2(place + drawing.size + Rim) / static_cast<float>(SheetSize) + glm::vec2(m_channel, 0);
    const glm::vec2 upperLeft(drawing.corner + glm::ivec2(-Rim, Rim));
    const glm::vec2 size(drawing.size + 2 * Rim);
    return {static_cast<int>(m_textures.size()) - 1,
            glm::vec4(upperLeft.x, upperLeft.y - size.y, upperLeft.x + size.x, upperLeft.y) /
                static_cast<float>(Typeface::PixelsPerEm),
            {low, high}};
}

glm::ivec2 GlyphSheets::Reserve(glm::ivec2 size) {
    if (m_textures.empty()) {
        NextSheet();
    }
    // At pen.x 1000, a width of 20 would need 1028 pixels, so a new row starts. An empty sheet
    // fits at most 1008 pixels along each edge.
    if (m_pen.x + size.x + Gap > SheetSize) {
        m_pen = {Gap, m_pen.y + m_rowHeight + Gap};
        m_rowHeight = 0;
    }
    if (m_pen.y + size.y + Gap > SheetSize) {
        NextSheet();
    }
    const glm::ivec2 place = m_pen;
    m_pen.x += size.x + Gap;
    m_rowHeight = std::max(m_rowHeight, size.y);
    return place;
}

void GlyphSheets::NextSheet() {
    m_pen = {Gap, Gap};
    m_rowHeight = 0;
    // Starts at 3, so the first call wraps to 0 and creates the first texture.
    m_channel = (m_channel + 1) % 4;
    if (m_channel == 0) {
        auto texture = std::make_shared<Texture>(SheetSize, SheetSize, TextureFormat::Data);
        texture->SetFilter(TextureFilter::Trilinear);
        texture->SetAnisotropy(8);
        m_textures.push_back(std::move(texture));
    }
}

}  // namespace Host
