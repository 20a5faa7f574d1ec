// The glyph cache that all texts share. It draws each glyph once, at first use, into textures that fill up over time.
// Only this module's sources use it.
//
// Each of a texture's four channels is a separate sheet that stores coverage. The horizontal texture coordinate selects
// it: 0 to 1 is the first channel, 1 to 2 the second, and so on.
#pragma once

#include "host/objects/Ref.h"
#include "host/panel/Typeface.h"
#include "host/picture/materials/Texture.h"

#include <glm/vec4.hpp>

#include <map>
#include <memory>
#include <vector>

namespace Host {

/// A glyph in the cache: its part of a texture, and the rectangle in which to show it. Both are (left, bottom, right,
/// top).
struct Ink {
    int texture = -1;  // -1 for glyphs without a picture, such as a space
    glm::vec4 frame{0};
    glm::vec4 texCoords{0};
};

class GlyphSheets {
public:
    static GlyphSheets& Shared();

    /// Returns a glyph, and draws it at first use. Its frame is in em, relative to the pen position.
    const Ink& Find(const Typeface& typeface, std::uint32_t glyph);

    Ref<Texture> TextureAt(int index) const { return m_textures[static_cast<std::size_t>(index)]; }

private:
    Ink Add(const Typeface::Drawing& drawing);

    /// Reserves a rectangle of this size in pixels, on the next sheet if the current one is full.
    glm::ivec2 Reserve(glm::ivec2 size);
    void NextSheet();

    std::map<std::pair<const Typeface*, std::uint32_t>, Ink> m_inks;
    std::vector<std::shared_ptr<Texture>> m_textures;
    int m_channel = 3;  // the channel of the last texture that is being filled
    glm::ivec2 m_pen{0};
    int m_rowHeight = 0;
};

}  // namespace Host
