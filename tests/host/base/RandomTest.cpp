/*
 * Checks the random numbers and the noise by what many samples have in common: their limits, their
 * even spread and their repeatability. Fixed seeds make each run draw the same series, so a
 * statistical check cannot fail by chance from one run to the next.
 */
#include "host/base/Random.h"

#include <gtest/gtest.h>

#include <glm/geometric.hpp>

namespace Host {
namespace {

TEST(Random, KeepsToItsBounds) {
    // The larger limit is left out whichever way round the two are given, and equal limits give
    // that number itself.
    struct {
        int low, high;
        std::set<int> possible;
    } const cases[] = {
        {1, 4, {1, 2, 3}},
        {4, 1, {1, 2, 3}},
        {4, 4, {4}},
        {-1, 1, {-1, 0}},
    };
    Random::Seed(1);
    for (const auto& [low, high, possible] : cases) {
        std::set<int> seen;
        for (int i = 0; i < 200; ++i) {
            seen.insert(Random::Int(low, high));
            const float value = Random::Float(2, 3);
            EXPECT_TRUE(value >= 2 && value <= 3);
        }
        EXPECT_EQ(seen, possible) << low << " " << high;
    }
    // The distance between these two limits does not fit into an int, so a range computed in int
    // would overflow.
    constexpr int Lowest = std::numeric_limits<int>::min();
    constexpr int Highest = std::numeric_limits<int>::max();
    bool wasNegative = false;
    bool wasPositive = false;
    for (int i = 0; i < 100; ++i) {
        (Random::Int(Lowest, Highest) < 0 ? wasNegative : wasPositive) = true;
    }
    EXPECT_TRUE(wasNegative && wasPositive);
}

TEST(Random, PointsEverywhereAlike) {
    RandomSource source(3);
    // Directions without a preference average to 0 on each axis. The squares of a unit vector's
    // parts add up to 1, so each axis averages a third.
    glm::vec3 sum(0);
    glm::vec3 squares(0);
    constexpr int Count = 10'000;
    for (int i = 0; i < Count; ++i) {
        const glm::vec3 direction = source.Direction();
        EXPECT_NEAR(glm::length(direction), 1, 1e-5);
        sum += direction;
        squares += direction * direction;
    }
    for (int axis = 0; axis < 3; ++axis) {
        EXPECT_NEAR(sum[axis] / Count, 0, 0.03);
        EXPECT_NEAR(squares[axis] / Count, 1.0 / 3, 0.03);
    }
}

TEST(RandomSource, RepeatsTheSeriesOfItsSeed) {
    RandomSource one(7);
    RandomSource same(7);
    RandomSource other(8);
    const float first = one.Next();
    EXPECT_EQ(first, same.Next());
    EXPECT_NE(first, other.Next());
    EXPECT_NE(first, one.Next());
}

TEST(Noise, IsSmoothAndCentred) {
    float lowest = 1;
    float highest = 0;
    // Walks from -40 to just below 40 in steps of 0.02, so neighbouring samples may differ by 0.05
    // at most.
    for (int i = -2000; i < 2000; ++i) {
        const float x = static_cast<float>(i) / 50;
        const float value = Noise(x, 0.37f);
        lowest = std::min(lowest, value);
        highest = std::max(highest, value);
        EXPECT_NEAR(value, Noise(x + 0.02f, 0.37f), 0.05);
        // At whole coordinates the noise is exactly in the middle of its range.
        EXPECT_EQ(Noise(static_cast<float>(i), 3), 0.5f);
    }
    EXPECT_TRUE(lowest >= 0 && lowest < 0.35 && highest > 0.65 && highest <= 1) << lowest << " to " << highest;
}

}  // namespace
}  // namespace Host
