// Sets a text: which character stands where. Only this module's sources use it.
#pragma once

#include "host/panel/GlyphSheets.h"
#include "host/panel/TextCharacter.h"

#include <glm/vec4.hpp>

#include <string_view>
#include <vector>

namespace Host {

struct TextLayout {
    struct Style {
        Typeface::Choice typeface;
        float fontSize = 0;
        float lineHeight = 0;  // times the size
        float width = 0;       // at which lines break; 0 for none
        TextAlignment alignment = TextAlignment::Left;
        VerticalAlignment verticalAlignment = VerticalAlignment::Top;

        /// The left, middle or right end of all lines lies here, and the text's upper edge, middle or lower edge.
        glm::vec2 anchor{0, 0};

        bool operator==(const Style&) const = default;
    };

    TextLayout() = default;
    TextLayout(std::string_view text, const Style& style);

    std::vector<TextCharacter> characters;
    std::vector<Ink> inks;  // one for each character, in the place where it is drawn
    glm::vec4 frame{0};     // around all lines

    struct Letter;

private:
    void Add(const Letter& letter, const glm::vec2& pen);
};

}  // namespace Host
