/*
 * Pins down the conventions of the maths helpers with worked values: the order and direction of
 * turns, the range of angles read back, and what happens at limits, with zero vectors and with
 * opposite directions. Results that pass through trigonometry are compared within a tolerance,
 * while edge values are mostly compared exactly.
 */
#include "host/base/Math.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

constexpr float Tolerance = 1e-3f;
constexpr float NaN = std::numeric_limits<float>::quiet_NaN();

void ExpectNear(const glm::vec3& actual, const glm::vec3& expected) {
    EXPECT_LT(glm::distance(actual, expected), Tolerance)
        << actual.x << ' ' << actual.y << ' ' << actual.z << " instead of " << expected.x << ' ' << expected.y << ' '
        << expected.z;
}

TEST(Rotations, TurnAboutZThenXThenYAndReadBack) {
    // Angles are read back from 0 up to 360, so -30 returns as 330. Facing straight up or down,
    // the turns about y and z share one axis, and the whole turn is given to y.
    const struct {
        glm::vec3 degrees;
        glm::vec3 forward;
        glm::vec3 readBack;
    } cases[] = {
        {{30, 90, 0}, {0.866f, -0.5f, 0}, {30, 90, 0}},
        {{0, 90, 0}, {1, 0, 0}, {0, 90, 0}},
        {{-30, 0, -10}, {0, 0.5f, 0.866f}, {330, 0, 350}},
        {{20, 300, 45}, {-0.814f, -0.342f, 0.470f}, {20, 300, 45}},
        {{90, 30, 0}, {0, -1, 0}, {90, 30, 0}},
        {{-90, 30, 0}, {0, 1, 0}, {270, 30, 0}},
        {{120, 0, 0}, {0, -0.866f, -0.5f}, {60, 180, 180}},  // the same turn
    };
    for (const auto& each : cases) {
        const glm::quat rotation = EulerRotation(each.degrees);
        ExpectNear(rotation * Axis::Forward, each.forward);
        ExpectNear(EulerAngles(rotation), each.readBack);
    }
    // A quaternion of zeros is no rotation at all, yet must read as zero angles and not as NaN.
    ExpectNear(EulerAngles(glm::quat(0, 0, 0, 0)), {0, 0, 0});
}

TEST(Vectors, TurnIntoEachOtherAtAnEvenPace) {
    // Length and direction move separately: a third of the way from length 1 to 4 is 2, and a
    // third of 90 degrees is 30, which gives (2 sin 30, 0, 2 cos 30).
    ExpectNear(Slerp(Axis::Forward, Axis::Right * 4.0f, 1 / 3.0f), {1, 0, 1.732f});
    ExpectNear(Slerp(Axis::Forward, Axis::Right * 4.0f, -1), Axis::Forward);
    ExpectNear(Slerp(glm::vec3(0), Axis::Up * 2.0f, 0.5f), Axis::Up);
    EXPECT_NEAR(Angle(Slerp(Axis::Up, -Axis::Up, 0.5f), Axis::Up), 90, Tolerance);
}

TEST(Rotations, LookAndTurn) {
    ExpectNear(LookRotation({3, 0, 0}) * Axis::Forward, Axis::Right);
    ExpectNear(LookRotation({0, 0, 1}, Axis::Right) * Axis::Up, Axis::Right);
    ExpectNear(LookRotation({0, 2, 0}) * Axis::Forward, Axis::Up);
    EXPECT_EQ(LookRotation({0, 0, 0}), NoRotation);

    // Opposite directions have a zero cross product, so the axis of the half turn has to be picked
    // some other way.
    ExpectNear(RotationBetween(Axis::Up, -Axis::Up) * Axis::Up, -Axis::Up);
    ExpectNear(RotationBetween(Axis::Forward, -Axis::Forward) * Axis::Forward, -Axis::Forward);
    ExpectNear(RotationBetween({0, 0, 5}, {7, 0, 7}) * Axis::Forward, {0.707f, 0, 0.707f});

    const glm::quat half = EulerRotation({0, 170, 0});
    EXPECT_NEAR(Angle(half, EulerRotation({0, -170, 0})), 20, Tolerance);
    ExpectNear(EulerAngles(RotateTowards(half, EulerRotation({0, 190, 0}), 15)), {0, 185, 0});
    // A quaternion and its negative are the same rotation, so there is nothing left to turn.
    ExpectNear(EulerAngles(RotateTowards(half, -half, 15)), {0, 170, 0});
    ExpectNear(EulerAngles(Slerp(NoRotation, half, 0.5f)), {0, 85, 0});
    ExpectNear(EulerAngles(Nlerp(NoRotation, -half, 2)), {0, 170, 0});
}

TEST(Angles, AreSignedByTheirAxis) {
    EXPECT_EQ(SignedAngle(Axis::Forward, -Axis::Forward, Axis::Up), 180);
    EXPECT_NEAR(SignedAngle(Axis::Forward, Axis::Right, Axis::Up), 90, Tolerance);
    EXPECT_NEAR(SignedAngle(Axis::Right, Axis::Forward, Axis::Up), -90, Tolerance);
    EXPECT_EQ(SignedAngle(Axis::Forward, {0, 0, 0}, Axis::Up), 0);
    EXPECT_NEAR(SignedAngle(glm::vec2(0, 1), glm::vec2(-1, 0)), 90, Tolerance);
    EXPECT_EQ(AngleDifference(350, 10), 20);
    EXPECT_EQ(AngleDifference(10, 350), -20);
    // 540 is half a turn away, and that comes out as 180, not -180.
    EXPECT_EQ(AngleDifference(0, 540), 180);
    // The short way from 350 to 10 is +20; three quarters of it gives 365, which is not wrapped
    // back.
    EXPECT_EQ(LerpAngle(350, 10, 0.75f), 365);
}

TEST(Numbers, KeepTheirEdges) {
    // With the limits swapped, the first one is tested first: 5 is below 8 and gives 8, while 9
    // passes it and is cut to 2.
    EXPECT_EQ(Clamp(5, 8, 2), 8);
    EXPECT_EQ(Clamp(9, 8, 2), 2);
    EXPECT_EQ(Lerp(2.0f, 4.0f, 1.5f), 4);
    EXPECT_EQ(InverseLerp(3, 3, 7), 0);
    EXPECT_EQ(InverseLerp(4, 2, 3.5f), 0.25f);
    EXPECT_EQ(Repeat(-1, 4), 3);
    // In float, -1e-9 + 4 rounds to 4 itself, which lies outside the range and has to become 0.
    EXPECT_EQ(Repeat(-1e-9f, 4), 0);
    // Halves go to the even neighbour.
    EXPECT_EQ(Round(2.5), 2);
    EXPECT_EQ(Round(-3.5), -4);
    EXPECT_EQ(Round(1e20), std::numeric_limits<int>::max());
    EXPECT_EQ(Round(NaN), 0);
    // The tolerance grows with the numbers, so a gap of 0.0005 passes at 1000 while 1e-8 fails
    // beside 0.
    EXPECT_TRUE(NearlyEqual(1000.0, 1000.0005));
    EXPECT_FALSE(NearlyEqual(0.0, 1e-8));
    EXPECT_EQ(MoveTowards(glm::vec2(0, 0), {0, 4}, 1), glm::vec2(0, 1));
    EXPECT_EQ(MoveTowards(3.0f, 1, 5), 1);
    EXPECT_EQ(Normalised(glm::vec3(1e-6f, 0, 0)), glm::vec3(0));
    ExpectNear(ProjectOnPlane({1, 2, 3}, {0, 5, 0}), {1, 0, 3});
}

TEST(SmoothDamp, ArrivesWithoutSwingingOver) {
    float velocity = 0;
    float value = SmoothDamp(0.0f, 1, velocity, 0.2f, 0.02f);
    EXPECT_NEAR(value, 0.01726f, 1e-5f);
    EXPECT_NEAR(velocity, 1.6372f, 1e-3f);
    float last = value;
    for (int frame = 0; frame < 100; ++frame) {
        // Every other frame takes no time at all; it must neither move the value nor spoil the
        // velocity by a division by zero.
        value = SmoothDamp(value, 1, velocity, 0.2f, frame % 2 ? 0.02f : 0.0f);
        EXPECT_TRUE(value >= last && value <= 1);
        last = value;
    }
    EXPECT_NEAR(value, 1, 1e-3f);

    velocity = 50;
    // The target 1 is approached as 361, the nearest equal angle. The high velocity would carry
    // the value past it, so it stops there and the velocity is cleared.
    EXPECT_EQ(SmoothDampAngle(359, 1, velocity, 0.2f, 0.1f), 361);
    EXPECT_EQ(velocity, 0);
}

}  // namespace
}  // namespace Host
