/*
 * Moves a scene object by hand, one frame per step, and checks the velocity, acceleration, turning
 * speed and change of direction that the estimator works out from its places. The estimator
 * averages over recent frames, so every expected number depends on the moves before it. A separate
 * test covers the mapping of a number from one range to another.
 */
#include "TestWorld.h"
#include "host/base/Math.h"
#include "sound/SoundTypes.h"
#include "sound/library/FNSPositionUtil.h"
#include "sound/library/VelocityEstimator.h"

#include <gtest/gtest.h>

#include <numbers>

namespace FNSound {
namespace {

struct EstimatorTest : testing::Test {
    // The distance moved divided by `seconds` is the speed of that frame: 2 units in 0.1 s make
    // 20. With 0 the object moves while no time passes.
    void MoveTo(float x, double seconds = 0.1) {
        estimator->Place()->SetPosition({x, 0, 0});
        world.Run(1, seconds);
    }

    TestWorld world{{.types = {RegisterSoundTypes}}};
    Host::Ref<VelocityEstimator> estimator = Host::SceneObject::Create("Head")->Add<VelocityEstimator>();
};

TEST_F(EstimatorTest, AveragesTheLastFrames) {
    estimator->SetAverageFrames(3, 5);
    estimator->BeginEstimatingVelocity();
    estimator->BeginEstimatingVelocity();
    EXPECT_EQ(estimator->GetVelocityEstimate(), glm::vec3(0));
    MoveTo(1);
    MoveTo(3);
    EXPECT_NEAR(estimator->GetVelocityEstimate().x, 15, 1e-4) << "of two so far";
    MoveTo(3, 0);
    MoveTo(6);
    MoveTo(10);
    // The frames gave 10, 20, 30 and 40; the last three average 30, and the speed grows by 10
    // every 0.1 s, hence 100. The frame without time between them adds nothing.
    EXPECT_NEAR(estimator->GetVelocityEstimate().x, 30, 1e-4);
    EXPECT_NEAR(estimator->GetAccelerationEstimate().x, 100, 1e-3);
    MoveTo(20, 0);
    EXPECT_EQ(estimator->GetAccelerationEstimate(), glm::vec3(0));
    // The speeds are now 30, 40 and 0. The jump from 10 to 20 took no time and is left out, which
    // makes 70 / 3.
    MoveTo(20);
    EXPECT_NEAR(estimator->GetVelocityEstimate().x, 70.0 / 3, 1e-4) << "what moved while time stood still is no speed";
}

TEST_F(EstimatorTest, NoticesThatItTurns) {
    estimator->BeginEstimatingVelocity();
    MoveTo(0.04f);
    MoveTo(0.08f);
    EXPECT_FALSE(estimator->IsChangeDirection());
    MoveTo(0.04f);
    EXPECT_TRUE(estimator->IsChangeDirection());
    MoveTo(0.05f);
    EXPECT_TRUE(estimator->IsChangeDirection()) << "too small a step to count";
    // Steps of -0.02 go the same way as the last step that counted, from 0.08 to 0.04, so the turn
    // is over.
    for (const float slowly : {0.03f, 0.01f, -0.01f}) {
        MoveTo(slowly);
    }
    EXPECT_FALSE(estimator->IsChangeDirection()) << "it goes on that way";
    MoveTo(2);
    MoveTo(0);
    EXPECT_FALSE(estimator->IsChangeDirection()) << "it was put there";
    // Turning by 270 degrees equals 90 back: half of pi in 0.1 s is -5 pi a second, shared among
    // three frames.
    estimator->Place()->Turn({0, 270, 0});
    world.Run(1, 0.1);
    EXPECT_NEAR(estimator->GetAngularVelocityEstimate().y, -5 * std::numbers::pi / 3, 1e-3) << "a quarter back, in one "
                                                                                               "of three frames";
}

TEST(FNSPositionUtil, MapsAndStopsAtTheEnds) {
    // 600.85 lies halfway between 1.7 and 1200, so the result is halfway between 0.2 and 1. Values
    // beyond the ends give the nearest end.
    EXPECT_FLOAT_EQ(FNSPositionUtil::Map(1.7f, 1200, 0.2f, 1, 600.85f), 0.6f);
    EXPECT_EQ(FNSPositionUtil::Map(0, 1, 2, 4, 5), 4);
    EXPECT_EQ(FNSPositionUtil::Map(0, 1, 2, 4, -5), 2);
}

}  // namespace
}  // namespace FNSound
