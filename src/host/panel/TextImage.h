// Draws a text into an image, for windows that show no world:
//
//     const Image notice = DrawTextImage("The game has ended.", {.fontSize = 20, .width = 600});
#pragma once

#include "host/picture/materials/Image.h"

#include <string_view>

namespace Host {

struct TextImageStyle {
    int fontSize = 20;  // in pixels
    int width = 600;    // in pixels: longer lines are broken
    Color ink{1, 0.96f, 0.91f};
    Color paper{0.08f, 0.09f, 0.12f};
    std::string_view locale = "en";  // decides between the regional forms of Chinese characters
};

/// Returns an image that is as large as the text, with a margin around it. Throws `MissingFileException` if the fonts
/// are not installed.
Image DrawTextImage(std::string_view text, const TextImageStyle& style);

}  // namespace Host
