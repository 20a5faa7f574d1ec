/*
 * Compares the easing curves with their equations, worked out separately in double precision. One
 * loop runs through the enum names of EaseFunction and another through those of Easing; both look
 * up the expected value by name, so the two selectors are held to one table. The remaining tests
 * pin enum numbers, the treatment of input outside the usual range, and the rise and fall of
 * FNEase over a duration.
 */
#include "foundation/animation/Easing.h"

#include "foundation/animation/FNEase.h"
#include "host/base/Errors.h"

#include <gtest/gtest.h>

#include <cmath>
#include <numbers>

namespace Fennic {
namespace {

using EaseFunction::Types;

/// At a quarter, from the equations in double precision.
double ExpectedAtQuarter(const std::string& name) {
    const double t = 0.25;
    const double pi = std::numbers::pi;
    // The elastic swing has a period of 0.3; the 0.075 used below is a quarter of it.
    const double k = 2 * pi / 0.3;
    // At a quarter, an InOut curve is in its first half: time is doubled to 0.5 and the result
    // halved, so InOutQuad gives 0.5 × 0.25 = 0.125. InBounce is one minus OutBounce at 0.75, and
    // OutBounce at 0.25 is still in its first arc, which ends at 1 / 2.75.
    const std::map<std::string, double> values = {
        {"Linear", t},
        {"InQuad", t * t},
        {"OutQuad", -t * (t - 2)},
        {"InOutQuad", 0.5 * 0.25},
        {"InCubic", t * t * t},
        {"OutCubic", std::pow(t - 1, 3) + 1},
        {"InOutCubic", 0.5 * 0.125},
        {"InQuart", std::pow(t, 4)},
        {"OutQuart", 1 - std::pow(t - 1, 4)},
        {"InOutQuart", 0.5 * 0.0625},
        {"InQuint", std::pow(t, 5)},
        {"OutQuint", std::pow(t - 1, 5) + 1},
        {"InOutQuint", 0.5 * 0.03125},
        {"InSine", 1 - std::cos(t * pi / 2)},
        {"OutSine", std::sin(t * pi / 2)},
        {"InOutSine", 0.5 * (1 - std::cos(pi * t))},
        {"InExpo", std::pow(2, 10 * (t - 1))},
        {"OutExpo", 1 - std::pow(2, -10 * t)},
        {"InOutExpo", 0.5 * std::pow(2, -5)},
        {"InCirc", 1 - std::sqrt(1 - t * t)},
        {"OutCirc", std::sqrt(1 - (t - 1) * (t - 1))},
        {"InOutCirc", 0.5 * (1 - std::sqrt(0.75))},
        {"Spring", (1 + 1.2 * 0.75) * (t + std::sin(t * pi * (0.2 + 2.5 * t * t * t)) * std::pow(0.75, 2.2))},
        {"InBounce", 1 - (7.5625 * std::pow(0.75 - 2.25 / 2.75, 2) + 0.9375)},
        {"OutBounce", 7.5625 * t * t},
        {"InOutBounce", 0.5 * (1 - (7.5625 * std::pow(0.5 - 1.5 / 2.75, 2) + 0.75))},
        {"InBack", t * t * (2.70158 * t - 1.70158)},
        {"OutBack", 0.5625 * (2.70158 * -0.75 + 1.70158) + 1},
        {"InOutBack", 0.5 * 0.25 * (3.5949095 * 0.5 - 2.5949095)},
        {"InElastic", -std::pow(2, 10 * (t - 1)) * std::sin((t - 1 - 0.075) * k)},
        {"OutElastic", 1 + std::pow(2, -10 * t) * std::sin((t - 0.075) * k)},
        {"InOutElastic", -0.5 * std::pow(2, -5) * std::sin((-0.5 - 0.075) * k)},
        {"punch", 0},
    };
    // A name without a row throws, so a new curve needs its equation here before the loops can
    // pass.
    return values.at(name);
}

/// Both ends are met, but for the exponential curves, which only come near.
double Slack(const std::string& name) {
    // InExpo starts at 2 to the power of -10, which is 1/1024, instead of at 0.
    return name.ends_with("Expo") ? 1.0 / 1024 + 1e-6 : 1e-5;
}

TEST(Easing, BothSelectorsFollowTheirEquations) {
    for (const auto& [name, number] : HostNamesOf(Types()).Entries()) {
        const auto type = static_cast<Types>(number);
        EXPECT_NEAR(EaseFunction::Evaluate(type, 0.25f), ExpectedAtQuarter(std::string(name)), 1e-5) << name;
        if (type != Types::punch) {
            // The slack is doubled because the way from 3 to 5 is 2 long.
            EXPECT_NEAR(EaseFunction::Evaluate(type, 3, 5, 0), 3, 2 * Slack(std::string(name))) << name;
            EXPECT_NEAR(EaseFunction::Evaluate(type, 3, 5, 1), 5, 2 * Slack(std::string(name))) << name;
        }
    }
    for (const auto& [name, number] : HostNamesOf(EasingFunction()).Entries()) {
        const auto function = static_cast<EasingFunction>(number);
        // Between 10 and 20 the short way round the circle is the direct one, so Clerp is a
        // straight line here.
        const std::string equation = name == "Clerp" ? "Linear" : std::string(name);
        EXPECT_NEAR(Easing::Ease(function, 10, 20, 0.25f), 10 + 10 * ExpectedAtQuarter(equation), 1e-4) << name;
    }
}

// Inserting an enumerator in front of these shifts their numbers and fails here; data that holds
// the numbers would then pick other curves.
TEST(Easing, StoredNumbersStay) {
    EXPECT_EQ(static_cast<int>(Types::Spring), 22);
    EXPECT_EQ(static_cast<int>(Types::punch), 32);
    EXPECT_EQ(static_cast<int>(EasingFunction::InOutQuad), 4);
    EXPECT_EQ(static_cast<int>(EasingFunction::InOutElastic), 31);
}

TEST(Easing, ClampsAndWrapsWhereItSaysSo) {
    EXPECT_FLOAT_EQ(Easing::Linear(0.0f, 10.0f, 1.5f), 10);
    // EaseFunction does not clamp the time: 1.5 runs on to 15, where Easing::Linear holds at 10.
    EXPECT_FLOAT_EQ(EaseFunction::Evaluate(Types::Linear, 0, 10, 1.5f), 15);
    // Clerp goes the short way round and does not wrap its result: 350 to 10 is taken as 350 to
    // 370, halfway 360, and 10 to 350 as 10 to -10, halfway 0.
    EXPECT_FLOAT_EQ(Easing::Clerp(350, 10, 0.5f), 360);
    EXPECT_FLOAT_EQ(Easing::Clerp(10, 350, 0.5f), 0);
    EXPECT_FLOAT_EQ(Easing::Punch(1, 1), 0);
    EXPECT_EQ(Easing::EaseInQuad(glm::vec3(0), glm::vec3(4, 8, 0), 0.5f), glm::vec3(1, 2, 0));
    // An unknown number gives a plain 0 here, not the start 3, while the other selector throws.
    EXPECT_EQ(EaseFunction::Evaluate(static_cast<Types>(40), 3, 5, 0.5f), 0);
    EXPECT_THROW(Easing::Ease(static_cast<EasingFunction>(32), 0, 1, 0.5f), Host::ArgumentOutOfRangeException);
}

TEST(FNEase, RisesAndFallsOverItsDuration) {
    FNEase ease;
    // A duration of zero counts as finished.
    EXPECT_FLOAT_EQ(ease.Evaluate(0, 0), 1);
    EXPECT_FLOAT_EQ(ease.Evaluate(-1, 4), 0);
    EXPECT_FLOAT_EQ(ease.Evaluate(9, 4), 1);

    ease.m_IsRepeat = true;
    ease.m_RepeatCenter = 0.5f;
    // Time 0 to 2 rises and 2 to 4 falls. The second curve is read backwards on the fall: time 3
    // is halfway down, so the value is 0.5 × 0.5 = 0.25 and not 1 - 0.25. Past the end it rests at
    // 0.
    ease.m_EaseFunctionB = Types::InQuad;
    const std::vector<std::pair<float, float>> cases = {{0, 0}, {1, 0.5f}, {2, 1}, {3, 0.25f}, {4, 0}, {9, 0}};
    for (const auto& [time, expected] : cases) {
        ease.m_Mode = FNEase::Modes::Increase;
        EXPECT_FLOAT_EQ(ease.Evaluate(time, 4), expected) << time;
        ease.m_Mode = FNEase::Modes::Decrease;
        EXPECT_FLOAT_EQ(ease.Evaluate(time, 4), 1 - expected) << time;
    }
}

}  // namespace
}  // namespace Fennic
