// One font in one weight: measures texts and draws glyphs. Only this module's sources use it.
//
// All lengths are in em: 1 is the font size.
#pragma once

#include "host/panel/Font.h"

#include <glm/vec2.hpp>

#include <compare>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Host {

/// The regional forms of Chinese characters.
enum class HanForms : std::uint8_t { Japanese, Korean, SimplifiedChinese, TraditionalChinese, HongKong };

/// Returns the forms for a culture code such as "zh-TW".
HanForms HanFormsOf(std::string_view localeCode);

class Typeface {
public:
    struct Choice {
        FontStyle style = FontStyle::Sans;
        HanForms forms = HanForms::Japanese;
        bool isBold = false;
        auto operator<=>(const Choice&) const = default;
    };

    /// Returns a shared typeface, which is opened at first use. Throws `MissingFileException` if the fonts are not
    /// installed.
    static Typeface& Of(const Choice& choice);

    explicit Typeface(const Choice& choice);  // opens the fonts anew; `Of` shares them
    ~Typeface();

    struct Glyph {
        std::uint32_t number = 0;  // 0 draws nothing: an accent that is part of the character before it
        float advance = 0;
        glm::vec2 offset{0, 0};
    };

    /// Returns one glyph for each character. Characters that the font lacks are replaced in `text` by
    /// `MissingCharacter`.
    std::vector<Glyph> Shape(std::u32string& text) const;

    /// The picture of a glyph: the coverage of each pixel, 0 to 255, row by row from the top.
    struct Drawing {
        glm::ivec2 size{0, 0};
        glm::ivec2 corner{0, 0};  // the upper left corner, in pixels from the pen position
        std::vector<std::uint8_t> coverage;
    };
    Drawing Draw(std::uint32_t glyph) const;

    /// The resolution of the pictures that `Draw` returns.
    static constexpr int PixelsPerEm = 64;

private:
    struct Library;

    std::unique_ptr<Library> m_library;
};

}  // namespace Host
