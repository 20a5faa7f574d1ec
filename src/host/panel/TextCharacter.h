// What can be known about one character of a text, and how texts are aligned.
#pragma once

#include "host/objects/types/Enum.h"

#include <glm/vec4.hpp>

#include <array>
#include <cstddef>
#include <cstdint>

namespace Host {

HOST_ENUM(TextAlignment, Left, Centre, Right)
HOST_ENUM(VerticalAlignment, Top, Middle, Bottom)

/// Stands in for characters that a font does not have: an empty box.
inline constexpr char32_t MissingCharacter = U'\u25A1';

struct TextCharacter {
    char32_t character = 0;  // as drawn
    std::size_t place = 0;   // of its first byte in the text, marks included
    bool isVisible = false;  // false for spaces and the ends of lines

    /// The low and the high corner of its place in the line.
    glm::vec4 box{0};

    /// Of its lower left, upper left, upper right and lower right corner; see ToBytes(Color).
    std::array<std::uint32_t, 4> colors{};
};

}  // namespace Host
