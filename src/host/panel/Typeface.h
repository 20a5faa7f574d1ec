// The letters of one font in one weight: measures texts and draws characters. Only this module's sources use it.
//
// All lengths are in em, the size of the font.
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

/// Whose Chinese characters, in the order in which the font files hold them.
enum class HanForms : std::uint8_t { Japanese, Korean, SimplifiedChinese, TraditionalChinese, HongKong };

/// For a culture code such as "zh-TW".
HanForms HanFormsOf(std::string_view localeCode);

class Typeface {
public:
    struct Choice {
        FontStyle style = FontStyle::Sans;
        HanForms forms = HanForms::Japanese;
        bool isBold = false;
        auto operator<=>(const Choice&) const = default;
    };

    /// Opened at first use; throws `MissingFileException` when the fonts are not installed.
    static Typeface& Of(const Choice& choice);

    ~Typeface();

    struct Glyph {
        std::uint32_t number = 0;  // 0 draws nothing: an accent that is part of the character before it
        float advance = 0;
        glm::vec2 offset{0, 0};
    };

    /// One glyph for each character. Those that the font lacks become `MissingCharacter` in `text`.
    std::vector<Glyph> Shape(std::u32string& text) const;

    /// A drawn glyph: how much of each pixel it covers, row by row from the top.
    struct Drawing {
        glm::ivec2 size{0, 0};
        glm::ivec2 corner{0, 0};  // the upper left one, from where the pen stands
        std::vector<std::uint8_t> coverage;
    };
    Drawing Draw(std::uint32_t glyph) const;

    /// Of what `Draw` gives.
    static constexpr int PixelsPerEm = 64;

private:
    struct Library;
    explicit Typeface(const Choice& choice);

    std::unique_ptr<Library> m_library;
};

}  // namespace Host
