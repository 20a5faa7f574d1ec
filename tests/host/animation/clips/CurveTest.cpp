/*
 * Evaluates curves and gradients at chosen times, including times outside their keys and keys that
 * share a time, and checks which JSON forms their readers refuse. No world or frame is needed
 * here: the values are built directly or parsed from text and asked at once.
 */
#include "host/animation/clips/Curve.h"

#include "host/animation/clips/CurveJson.h"
#include "host/animation/clips/Gradient.h"
#include "host/base/Errors.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

namespace Host {
namespace {

// Leaves both tangents at their defaults, so the weights alone shape the curve between two keys.
CurveKey Weighted(float time, float value, float inWeight, float outWeight) {
    return {.time = time,
            .value = value,
            .inWeight = inWeight,
            .outWeight = outWeight,
            .isInWeighted = true,
            .isOutWeighted = true};
}

TEST(Curve, RunsThroughItsKeys) {
    // The keys are out of order on purpose; the curve has to sort them by time.
    const Curve laser({Weighted(1, 1.5f, 0, 0), Weighted(0, 0.05f, 0, 0), Weighted(0.5f, 0.5f, 0, 0)});
    // Between these keys time runs as 1 - (1 - s)^3 and the value as 3s^2 - 2s^3. Time 0.5 gives s
    // = 0.2063, hence the value 0.1101.
    const Curve heavy({Weighted(0, 0, 0, 1), Weighted(1, 1, 0, 0)});
    const Curve both({{.time = 1, .value = 1}, {.time = 1, .value = 0}});
    // An infinite tangent makes a step: 2 holds until the next key's time, where 5 takes over.
    const Curve step({{.time = 0, .value = 2, .outTangent = INFINITY}, {.time = 1, .value = 5}});

    const struct {
        const char* name;
        Curve curve;
        float time;
        float expected;
    } cases[] = {
        {"no keys", Curve(), 3, 0},
        {"flat ends", Curve::Smooth(0, 0, 1, 1), 0.25f, 0.15625f},
        {"straight", Curve::Straight(1, 2, 3, 6), 1.5f, 3},
        {"before the first key", Curve::Straight(1, 2, 3, 6), 0, 2},
        {"after the last key", Curve::Straight(1, 2, 3, 6), 9, 6},
        {"weights 0 are straight", laser, 0.25f, 0.275f},
        {"weights 0 are straight", laser, 0.75f, 1},
        {"out weight 1, in weight 0", heavy, 0.5f, 0.1101f},
        {"two keys at one time: before", both, 0.5f, 1},
        {"two keys at one time: there", both, 1, 1},
        {"two keys at one time: after", both, 1.5f, 0},
        {"a step holds", step, 0.99f, 2},
        {"a step ends", step, 1, 5},
        {"no number", laser, NAN, 0.05f},
    };
    for (const auto& it : cases) {
        EXPECT_NEAR(it.curve.Evaluate(it.time), it.expected, 5e-5f) << it.name << " at " << it.time;
    }
}

TEST(Curve, RefusesKeysThatAreNoPair) {
    EXPECT_THROW(ReadCurve(nlohmann::json::parse("[[0, 0, 90, 0], [1, 0, 0, 0]]")), FormatException);
}

TEST(Gradient, MixesColourAndAlphaApart) {
    EXPECT_EQ(Gradient().Evaluate(0.5f), Color(1, 1, 1));

    // Colour and alpha have keys at different times and are mixed separately. At 1 the colour is
    // halfway from red to blue while the alpha has reached its last key. Of the two colours at 2
    // the later one given wins there, unlike a Curve, which shows the first of two keys at their
    // shared time.
    const Gradient gradient({{2, {0, 0, 1}}, {0, {1, 0, 0}}, {2, {0, 1, 0}}}, {{0, 1}, {1, 0.5f}});
    EXPECT_EQ(gradient.Evaluate(-1), Color(1, 0, 0, 1));
    EXPECT_EQ(gradient.Evaluate(1), Color(0.5f, 0, 0.5f, 0.5f));
    EXPECT_EQ(gradient.Evaluate(2), Color(0, 1, 0, 0.5f));
}

TEST(Gradient, IsReadInItsOwnFormOnly) {
    const auto read = [](const char* text) { return ReadGradient(nlohmann::json::parse(text)); };
    EXPECT_EQ(read(R"({"colors": [[0, [1, 0, 0]]], "alphas": [[0, 0.5]]})").Evaluate(0), Color(1, 0, 0, 0.5f));
    EXPECT_THROW(read(R"({"m_alphas": [{"alpha": 0.5}]})"), FormatException);
    // An alpha key is a pair of time and value; a third number is refused.
    EXPECT_THROW(read(R"({"alphas": [[0, 1, 0.5]]})"), FormatException);
}

}  // namespace
}  // namespace Host
