/*
 * Checks a timer's arithmetic at its limits, then its asynchronous run, which the frames of a test
 * world move forward.
 */
#include "foundation/core/Timer.h"

#include "TestWorld.h"
#include "host/base/Errors.h"

#include <gtest/gtest.h>

namespace Fennic {
namespace {

TEST(Timer, StaysWithinItsLength) {
    Timer timer(10);
    timer.SetRate(0.5f);
    EXPECT_EQ(timer.CurrentTime(), 5);
    // 5 - 7 is held at 0, and the 12 added next is held at the length of 10.
    timer.Update(-7);
    EXPECT_EQ(timer.RemainingTime(), 10);
    timer.Update(12);
    EXPECT_TRUE(timer.IsTimeUp());
    EXPECT_EQ(timer.CurrentTime(), 10);

    // Shortening the timer leaves the elapsed 10 as it is; the rate and the remaining time are
    // limited instead.
    timer.SetDuration(4);
    EXPECT_EQ(timer.Rate(), 1);
    EXPECT_EQ(timer.RemainingTime(), 0);
    EXPECT_EQ(timer.CurrentTime(), 10);
    // A timer without length counts as full.
    EXPECT_EQ(Timer().Rate(), 1);
}

TEST(Timer, RunsWithTheFrames) {
    TestWorld world;
    EXPECT_TRUE(Timer().DoAsync().IsDone());

    Timer timer(0.5f);
    const auto run = timer.DoAsync();
    // A frame lasts 0.25 here, so 0.5 takes two.
    world.Run();
    EXPECT_FALSE(run.IsDone());
    world.Run();
    EXPECT_TRUE(run.IsDone());

    timer.Reset();
    const Host::CancellationSource source;
    const auto cancelled = timer.DoAsync(Host::FramePoint::Update, source.Token());
    world.Run();
    source.Cancel();
    // Time stops with the cancellation: this frame adds nothing to the 0.25.
    world.Run();
    EXPECT_THROW(cancelled.Result(), Host::CancelledException);
    EXPECT_EQ(timer.CurrentTime(), 0.25f);
}

}  // namespace
}  // namespace Fennic
