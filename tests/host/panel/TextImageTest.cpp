/*
 * Draws a short and a longer text in the same style and checks that the image grows with its text
 * and holds both the ink and the paper colour.
 */
#include "host/panel/TextImage.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace Host {
namespace {

TEST(TextImage, IsAsLargeAsItsTextAndShowsIt) {
    const TextImageStyle style{.fontSize = 20, .width = 200, .ink = {1, 1, 1}, .paper = {0, 0, 0}};
    const Image line = DrawTextImage("The end", style);
    const Image lines = DrawTextImage("The game has ended, and this says why.", style);
    EXPECT_LT(line.width, lines.width);
    EXPECT_LE(lines.width, style.width + 4 * style.fontSize);
    // 1.4 times the font size of 20.
    EXPECT_EQ(lines.height - line.height, 28);  // a second line
    EXPECT_GT(std::ranges::count(line.pixels, ToBytes(style.ink)), 0);
    EXPECT_EQ(line.pixels.front(), ToBytes(style.paper));
}

}  // namespace
}  // namespace Host
