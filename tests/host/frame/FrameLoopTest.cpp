/*
 * Drives a `FrameLoop` by hand with chosen frame lengths and checks what runs when, and what the
 * clocks show. Functions added to slots and tasks waiting at points write into one text, whose
 * order is then compared. The clock tests pick times such as 0.25 that a float holds exactly, so
 * they can compare without a tolerance.
 */
#include "host/frame/FrameLoop.h"

#include "host/base/Errors.h"
#include "host/frame/Clock.h"
#include "host/frame/ProfileSample.h"
#include "host/frame/Waits.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

TEST(FrameLoop, RunsSlotsAndPointsInTheOrderOfTheFrame) {
    FrameLoop loop;
    std::string log;
    SubscriptionGroup hooks;
    for (int slot = 0; slot <= static_cast<int>(FrameSlot::Destruction); ++slot) {
        loop.Add(static_cast<FrameSlot>(slot), [&log, slot] { log += fmt::format("{} ", slot); }).AddTo(hooks);
    }
    for (int point = 0; point <= static_cast<int>(FramePoint::EndLast); ++point) {
        Start([&log, point]() -> Task<> {
            while (true) {
                co_await NextFrame(static_cast<FramePoint>(point));
                log += fmt::format("p{} ", point);
            }
        }).Forget();
    }
    // The fixed step is 0.02, so a frame of 0.05 makes two fixed passes and leaves 0.01. The next
    // frame has 0.06 to spend and makes three. At time scale 0 there are none. Tasks at points 4
    // and 5 go on once for each fixed pass.
    const std::string fixed = "4 5 6 7 p4 p5 ";
    const std::string begin = "0 p0 p1 1 2 3 p2 p3 ";
    const std::string end = "8 p6 p7 9 10 11 p8 12 p9 13 14 p10 p11 15 16 17 18 19 p12 p13 20 21 p14 p15 22 ";

    loop.Run(0.05);
    EXPECT_EQ(log, begin + fixed + fixed + end);
    log.clear();
    loop.Run(0.05);
    EXPECT_EQ(log, begin + fixed + fixed + fixed + end);
    log.clear();
    Clock::SetTimeScale(0);
    loop.Run(0.05);
    EXPECT_EQ(log, begin + end);
}

TEST(FrameLoop, KeepsTheOrderOfAddingWithinASlot) {
    FrameLoop loop;
    std::string log;
    SubscriptionGroup hooks;
    Subscription late;
    Subscription itself;
    loop.AddAfter(FrameSlot::Skinning, [&] { log += "after "; }).AddTo(hooks);
    loop.Add(FrameSlot::Skinning,
             [&] {
                 log += "a ";
                 // Added during the pass, it is not run in that same pass. In the next frame this
                 // assignment ends it before its turn comes.
                 late = loop.AddAfter(FrameSlot::Skinning, [&] { log += "late "; });
                 throw FormatException("It is logged, and the frame goes on.");
             })
        .AddTo(hooks);
    itself = loop.Add(FrameSlot::Skinning, [&] {
        log += "once ";
        itself.End();
    });
    loop.AddBefore(FrameSlot::Skinning, [&] { log += "before "; }).AddTo(hooks);

    loop.Run(0.25);
    EXPECT_EQ(log, "before a once after ");
    log.clear();
    loop.Run(0.25);
    EXPECT_EQ(log, "before a after ");  // the late one was replaced before its first pass
}

TEST(Clock, StandsStillWithinAFrame) {
    FrameLoop loop;
    std::vector<float> frameTimes;
    const auto hook = loop.Add(FrameSlot::UpdateHooks, [&] {
        Clock::SetTimeScale(0.5f);
        frameTimes.push_back(Clock::FrameTime());
    });
    loop.Run(0.25);
    Clock::RestartLevel();
    loop.Run(0.25);
    EXPECT_EQ(frameTimes, (std::vector{0.25f, 0.125f}));
    EXPECT_EQ(Clock::UnscaledFrameTime(), 0.25f);
    // The step of 0.02 in scaled time lasts 0.02 / 0.5 = 0.04 in real time. The new scale reaches
    // the frame time in the second frame, hence 0.25 + 0.125 = 0.375 below.
    EXPECT_EQ(Clock::UnscaledFixedStep(), 0.04f);
    EXPECT_DOUBLE_EQ(Clock::Time(), 0.375);
    EXPECT_DOUBLE_EQ(Clock::UnscaledTime(), 0.5);
    EXPECT_DOUBLE_EQ(Clock::LevelTime(), 0.125);
    EXPECT_EQ(Clock::FrameCount(), 2);
}

TEST(Stopwatch, MeasuresScopesByHand) {
    Stopwatch::SetNow(10);
    const Stopwatch watch;
    for (int i = 0; i < 2; ++i) {
        const ProfileSample sample("Flock.Draw");
        // The time is in milliseconds: the first sample lasts from 10 to 11.5, the second from
        // 11.5 to 12.5, and 1.5 + 1 gives the total of 2.5.
        Stopwatch::SetNow(11.5 + i);
    }
    EXPECT_DOUBLE_EQ(watch.Milliseconds(), 2.5);
    EXPECT_DOUBLE_EQ(ProfileSample::Total("Flock.Draw"), 2.5);
    Stopwatch::SetNow({});
    EXPECT_GT(watch.Milliseconds(), 2.5);
}

}  // namespace
}  // namespace Host
