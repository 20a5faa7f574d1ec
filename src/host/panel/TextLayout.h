// Lays out a text: breaks it into lines and places each character. Only this module's sources use it.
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
        float lineHeight = 0;  // in font sizes
        float width = 0;       // the width at which lines break; 0 for no limit
        TextAlignment alignment = TextAlignment::Left;
        VerticalAlignment verticalAlignment = VerticalAlignment::Top;

        /// The point to which the text is aligned: `alignment` puts the left end, middle or right end of each line at
        /// its x, `verticalAlignment` the top, middle or bottom of the text at its y.
        glm::vec2 anchor{0, 0};

        int keyLabels = 0;  // `Keys::LabelVersion`, since the text may name keys

        bool operator==(const Style&) const = default;
    };

    TextLayout() = default;
    TextLayout(std::string_view text, const Style& style);

    std::vector<TextCharacter> characters;
    std::vector<Ink> inks;  // the glyph of each character, with its frame where it is drawn
    glm::vec4 frame{0};     // around all lines: (left, bottom, right, top)

    struct Letter;

private:
    void Add(const Letter& letter, const glm::vec2& pen);
};

}  // namespace Host
