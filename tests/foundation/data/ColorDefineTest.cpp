/*
 * Compares a few palette entries with their channel values, and checks that WithAlpha changes only
 * the alpha, by matching a colour to its transparent twin.
 */
#include "foundation/data/ColorDefine.h"

#include <gtest/gtest.h>

namespace Fennic {
namespace {

TEST(ColorDefine, HasTheColoursOfTheGame) {
    EXPECT_EQ(ColorDefine::Crimson, ColorDefine::Rgb(188, 6, 12));  // darker than that of the web
    EXPECT_EQ(ColorDefine::Fuchsia, Host::Color(1, 0, 1));
    EXPECT_EQ(ColorExtension::WithAlpha(ColorDefine::SafeWhite, 0), ColorDefine::TransparentSafeWhite);
    EXPECT_FLOAT_EQ(ColorDefine::OPTION_NOT_INTERACTABLE_NORMAL_TEXT_COLOR.a, 30 / 255.0f);
}

}  // namespace
}  // namespace Fennic
