/*
 * Checks that duration and colour presets bring their own values, and that a custom value passed
 * along with another preset is ignored: Instant with 3 still lasts 0.
 */
#include "engine/entities/ParamDuration.h"
#include "engine/entities/ParamFadeColor.h"

#include <gtest/gtest.h>

namespace Fennic::Velin {
namespace {

TEST(ParamPresets, CustomValuesCountOnlyWithTheCustomPreset) {
    using VelinPreset::ColorFade;
    using VelinPreset::Duration;
    EXPECT_EQ(ParamDuration(Duration::Custom, 2.5f).GetDuration(), 2.5f);
    EXPECT_EQ(ParamDuration(Duration::Instant, 3).GetDuration(), 0);
    EXPECT_EQ(ParamDuration(Duration::Slower).GetDuration(), 4.5f);
    EXPECT_EQ(ParamFadeColor(ColorFade::Custom, Host::Color()).GetColor(), Host::Color());
    EXPECT_EQ(ParamFadeColor(ColorFade::White, Host::Color()).GetColor(), ColorDefine::White);
}

}  // namespace
}  // namespace Fennic::Velin
