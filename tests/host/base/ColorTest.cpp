/*
 * Sends colours through each conversion and back, comparing them as bytes so that rounding in the
 * floats does not matter.
 */
#include "host/base/Color.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

TEST(Color, GoesThroughTextBytesLightAndHueUnchanged) {
    for (const char* const text : {"#FF0000", "#00FF00", "#0000FF", "#FFFF00", "#808080", "#000000", "#F2D0B0"}) {
        const auto color = Color::FromText(text);
        ASSERT_TRUE(color) << text;
        EXPECT_EQ(color->a, 1);
        EXPECT_EQ(ToBytes(FromBytes(ToBytes(*color))), ToBytes(*color)) << text;
        EXPECT_EQ(ToBytes(ToSrgb(ToLinear(*color))), ToBytes(*color)) << text;
        const glm::vec3 hsv = ToHsv(*color);
        EXPECT_EQ(ToBytes(FromHsv(hsv.x, hsv.y, hsv.z)), ToBytes(*color)) << text;
    }
    // Red, 0x11, lands in the lowest byte and alpha, 0x44, in the highest.
    EXPECT_EQ(ToBytes(*Color::FromText("#11223344")), 0x44332211u);
    // Linear 0.5 becomes 0xBC in sRGB, and the 2 is held to 0xFF.
    EXPECT_EQ(ToBytes(ToSrgb(Color(0.5f, 0, 2))), 0xFFFF00BCu);
    for (const char* const text : {"", "FF0000", "#FF00", "#GG0000", "#FF0000F", "#-F0000"}) {
        EXPECT_FALSE(Color::FromText(text)) << text;
    }
}

}  // namespace
}  // namespace Host
