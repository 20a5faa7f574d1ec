// One laid-out character of a text, and the alignments of texts.
#pragma once

#include "host/objects/types/Enum.h"

#include <glm/vec4.hpp>

#include <array>
#include <cstddef>
#include <cstdint>

namespace Host {

HOST_ENUM(TextAlignment, Left, Centre, Right)
HOST_ENUM(VerticalAlignment, Top, Middle, Bottom)

/// Drawn in place of characters that a font does not have: an empty box.
inline constexpr char32_t MissingCharacter = U'\u25A1';

struct TextCharacter {
    char32_t character = 0;  // the character that is drawn
    std::size_t place = 0;   // index of its first byte in the text, markup included
    bool isVisible = false;  // false for spaces and line ends

    /// The space that it takes in its line: (left, bottom, right, top).
    glm::vec4 box{0};

    /// The colours of its lower left, upper left, upper right and lower right corner, packed by `ToBytes(Color)`.
    std::array<std::uint32_t, 4> colors{};
};

}  // namespace Host
