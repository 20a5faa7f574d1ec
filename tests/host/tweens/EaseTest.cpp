/*
 * Compares the easing curves with values worked out from their equations, then checks that they
 * meet 0 and 1 without rounding error.
 */
#include "host/tweens/Ease.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

// Unset follows the quadratic ease-out: 1 - 0.5 * 0.5 = 0.75. The number 32 falls back to linear.
TEST(Ease, FollowsTheEquations) {
    const struct {
        Ease ease;
        float t;
        float expected;
    } cases[] = {
        {Ease::Unset, 0.5f, 0.75f},           {Ease::Linear, 0.3f, 0.3f},        {Ease::InSine, 1 / 3.0f, 0.1339746f},
        {Ease::InOutSine, 0.25f, 0.1464466f}, {Ease::InOutQuad, 0.75f, 0.875f},  {Ease::OutCubic, 0.5f, 0.875f},
        {Ease::InQuart, 0.5f, 0.0625f},       {Ease::InQuint, 0.5f, 0.03125f},   {Ease::OutExpo, 0.5f, 0.96875f},
        {Ease::InOutExpo, 0.25f, 0.015625f},  {Ease::OutCirc, 0.4f, 0.8f},       {Ease::OutElastic, 0.1f, 1.25f},
        {Ease::InOutElastic, 0.45f, -0.125f}, {Ease::InBack, 0.5f, -0.0876975f}, {Ease::InOutBack, 0.25f, -0.0996818f},
        {Ease::OutBounce, 0.5f, 0.765625f},   {Ease::InBounce, 0.5f, 0.234375f}, {Ease::InOutBounce, 0.25f, 0.1171875f},
        {static_cast<Ease>(32), 0.3f, 0.3f},
    };
    for (const auto& it : cases) {
        EXPECT_NEAR(EaseValue(it.ease, it.t), it.expected, 1e-5f) << static_cast<int>(it.ease);
    }
}

// Exact equality matters here: a plain 2^(10t - 10) would start near 0.001 instead of 0. Times
// beyond the end, such as 1.1, stay at 1.
TEST(Ease, StartsAndEndsExactly) {
    for (int ease = 0; ease <= 35; ++ease) {
        EXPECT_EQ(EaseValue(static_cast<Ease>(ease), 0), 0) << ease;
        EXPECT_EQ(EaseValue(static_cast<Ease>(ease), 1), 1) << ease;
        EXPECT_EQ(EaseValue(static_cast<Ease>(ease), 1.1f), 1) << ease;
    }
}

}  // namespace
}  // namespace Host
