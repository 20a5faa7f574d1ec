// Keeps the characters that have been drawn, for all texts: one after another on textures, which fill up as texts need
// new ones. Only this module's sources use it.
//
// A texture says how much of a pixel is covered, and each of its four channels is a sheet of its own: texture
// coordinates from 0 to 1 across mean the first one, from 1 to 2 the second, and so on.
#pragma once

#include "host/objects/Ref.h"
#include "host/panel/Typeface.h"
#include "host/picture/materials/Texture.h"

#include <glm/vec4.hpp>

#include <map>
#include <memory>
#include <vector>

namespace Host {

/// A drawn character: a part of a texture, and where that is shown. Both frames are a low and a high corner.
struct Ink {
    int texture = -1;  // -1 for what has no ink, such as a space
    glm::vec4 frame{0};
    glm::vec4 texCoords{0};
};

class GlyphSheets {
public:
    static GlyphSheets& Shared();

    /// Draws the glyph when it is needed for the first time. Its frame is in em, from where the pen stands.
    const Ink& Find(const Typeface& typeface, std::uint32_t glyph);

    Ref<Texture> TextureAt(int index) const { return m_textures[static_cast<std::size_t>(index)]; }

private:
    Ink Add(const Typeface::Drawing& drawing);

    /// Finds room for so many pixels, on the next sheet when this one is full.
    glm::ivec2 Reserve(glm::ivec2 size);
    void NextSheet();

    std::map<std::pair<const Typeface*, std::uint32_t>, Ink> m_inks;
    std::vector<std::shared_ptr<Texture>> m_textures;
    int m_channel = 3;  // of the last texture
    glm::ivec2 m_pen{0};
    int m_rowHeight = 0;
};

}  // namespace Host
