/*
 * Checks in which frame, and in which order within it, waits end. Most tests begin waits through
 * Note, which writes down the frame number when a wait is over, then run frames with a fixed
 * length and compare the numbers. Waits begun between frames and waits begun in the middle of a
 * frame can differ, so InFrameOne starts some from a hook inside the loop. The rest record counts
 * or letters to show the order of testing and the effect of cancellation.
 */
#include "host/frame/Waits.h"

#include "host/base/Errors.h"
#include "host/frame/Clock.h"
#include "host/frame/EachFrameFor.h"
#include "host/frame/Finally.h"
#include "host/frame/FrameLoop.h"
#include "host/frame/PlayTime.h"

#include <gtest/gtest.h>

#include <list>

namespace Host {
namespace {

/// Runs frames and remembers when waits ended.
class Waits : public ::testing::Test {
protected:
    /// Writes down the frame in which a wait that `begin` begins has ended.
    std::int64_t& Note(std::function<Task<>()> begin) {
        // A list, because callers and running coroutines keep references to the elements while
        // more are added. The 0 stands for a wait that has not ended, as the first frame is number
        // 1.
        auto& frame = m_ends.emplace_back(0);
        Start([begin, &frame]() -> Task<> {
            co_await begin();
            frame = Clock::FrameCount();
        }).Forget();
        return frame;
    }

    void Run(int frames, double seconds = 0.25) {
        for (int i = 0; i < frames; ++i) {
            m_loop.Run(seconds);
        }
    }

    void InFrameOne(std::move_only_function<void()> function, FrameSlot slot = FrameSlot::UpdateHooks) {
        m_hook = m_loop.Add(slot, [this, function = std::move(function)]() mutable {
            function();
            // Ends its own subscription from within, so the function runs once, in the first frame
            // after it was added.
            m_hook.End();
        });
    }

    FrameLoop m_loop;
    Subscription m_hook;
    std::list<std::int64_t> m_ends;
};

TEST_F(Waits, DelaysStandStillWhileAHoldLastsThatBeganAfterThem) {
    const auto& before = Note([] { return Delay(1); });
    const auto& moving = Note([] { return EachFrameFor(1, [](float /*progress*/) {}); });
    const auto& real = Note([] { return Delay(1, {}, {.isUnscaled = true}); });
    Run(2);
    Subscription hold = HoldPlayTime();
    const auto& during = Note([] { return Delay(1); });
    Run(8);
    hold.End();
    Run(4);
    // The real delay ignores the hold and needs four frames. The one begun during the hold is not
    // stopped by it and takes frames 3 to 6. The two older ones use frames 1 and 2, stand still
    // from 3 to 10, and finish with 11 and 12.
    EXPECT_EQ(std::tuple(real, during, before, moving), std::tuple(4, 6, 12, 12));
}

// A pass that is still to come in frame 1 is enough for NextPass, so at the end it gives 1, but
// early it gives 2. Delay and WaitUntil begun within a frame skip even a later pass of that frame,
// and Frames(0) still takes one frame.
TEST_F(Waits, EndInTheFrameThatTheyName) {
    struct {
        const char* name;
        std::function<Task<>()> begin;
        std::int64_t frame;
    } const betweenFrames[] =
        {
            {"delay 0", [] { return Delay(0); }, 1},
            {"delay 1", [] { return Delay(1); }, 4},
            {"next pass", [] { return NextPass(); }, 1},
            {"until true", [] { return WaitUntil([] { return true; }); }, 1},
            {"while before 3", [] { return WaitWhile([] { return Clock::FrameCount() < 3; }); }, 3},
        },
            fromFrameOne[] = {
                {"next frame", [] { return NextFrame(); }, 2},
                {"next frame early", [] { return NextFrame(FramePoint::Early); }, 2},
                {"two frames", [] { return Frames(2, FramePoint::Late); }, 3},
                {"next pass at the end", [] { return NextPass(FramePoint::End); }, 1},
                {"next pass early", [] { return NextPass(FramePoint::Early); }, 2},
                {"no frames", [] { return Frames(0); }, 2},
                {"delay 0", [] { return Delay(0, {}, {.point = FramePoint::Late}); }, 2},
                {"until true", [] { return WaitUntil([] { return true; }, {}, FramePoint::End); }, 2},
            };
    std::vector<std::int64_t*> ends;
    for (const auto& wait : betweenFrames) {
        ends.push_back(&Note(wait.begin));
    }
    // Called during Run below, so these pointers follow those of the first table.
    InFrameOne([&] {
        for (const auto& wait : fromFrameOne) {
            ends.push_back(&Note(wait.begin));
        }
    });
    Run(6);

    // Taken only after the frames have run, since the hook's push_back may move the vector's
    // storage.
    auto end = ends.begin();
    for (const auto& wait : betweenFrames) {
        EXPECT_EQ(**end++, wait.frame) << wait.name;
    }
    for (const auto& wait : fromFrameOne) {
        EXPECT_EQ(**end++, wait.frame) << wait.name << " from frame 1";
    }
}

TEST_F(Waits, DelaysSumUpFractionsAndFollowTheirClock) {
    const auto& second = Note([] { return Delay(1); });
    const auto& fixed = Note([] { return Delay(1, {}, {.point = FramePoint::Fixed}); });
    // Fifty steps of 0.02 make one second. The sum must not fall short through rounding, or the
    // delays would end in frame 51.
    Run(60, 0.02);
    EXPECT_EQ(second, 50);
    EXPECT_EQ(fixed, 50);

    Clock::SetTimeScale(0);
    const auto& scaled = Note([] { return Delay(0.25); });
    const auto& unscaled = Note([] { return Delay(0.25, {}, {.isUnscaled = true}); });
    Run(10);
    EXPECT_EQ(scaled, 0);
    // Frame 60 was the last before this delay began, and one frame of 0.25 seconds fills it. The
    // scaled one gets no time at all.
    EXPECT_EQ(unscaled, 61);
}

// Of two starts that wait for "nothing is running", the second sees that the first has begun.
TEST_F(Waits, AreTestedOneByOneInTheOrderOfBeginning) {
    bool isBusy = false;
    std::vector<std::int64_t> begins;
    const auto work = [&]() -> Task<> {
        co_await WaitUntil([&] { return !isBusy; });
        isBusy = true;
        begins.push_back(Clock::FrameCount());
        co_await Frames(2);
        isBusy = false;
    };
    Start(work).Forget();
    Start(work).Forget();
    Run(6);
    // The first is free again in frame 3. The second began to wait earlier than that Frames(2), so
    // it is tested before isBusy is cleared and gets its turn only in frame 4.
    EXPECT_EQ(begins, (std::vector<std::int64_t>{1, 4}));
}

TEST_F(Waits, BegunDuringAPassBelongToTheNext) {
    int tests = 0;
    Start([&]() -> Task<> {
        while (true) {
            // This condition holds at every test. If a wait begun during a pass were served in
            // that same pass, the loop would not leave frame 1. As it is, the tests fall in frames
            // 1 and 3, the NextPass in 2 and 4.
            co_await WaitUntil([&] { return ++tests > 0; });
            co_await NextPass();
        }
    }).Forget();
    Run(4);
    EXPECT_EQ(tests, 2);
}

TEST_F(Waits, CancelledOnesEndAtTheNextPassOfTheirPoint) {
    struct {
        const char* name;
        FramePoint point;
        std::int64_t frame;
    } const cases[] = {
        {"update", FramePoint::Update, 2},
        {"late", FramePoint::Late, 1},
        {"fixed, in a frame without fixed steps", FramePoint::Fixed, 2},
    };
    CancellationSource source;
    std::vector<std::int64_t> ends(std::size(cases));
    std::string order;
    for (std::size_t i = 0; i < std::size(cases); ++i) {
        // The index is copied, because the coroutine uses it long after the loop has moved on.
        Start([&, i]() -> Task<> {
            try {
                co_await Delay(10, source.Token(), {.point = cases[i].point});
            } catch (const CancelledException&) {
                ends[i] = Clock::FrameCount();
            }
        }).Forget();
    }
    InFrameOne(
        [&] {
            source.Cancel();
            // Without scaled time there are no fixed steps, yet the cancelled wait for Fixed has
            // to end in the next frame.
            Clock::SetTimeScale(0);
        },
        FrameSlot::LateHooks);
    Run(3);
    for (std::size_t i = 0; i < std::size(cases); ++i) {
        EXPECT_EQ(ends[i], cases[i].frame) << cases[i].name;
    }
    // With a token that is already cancelled the wait fails at once, without a frame.
    EXPECT_THROW(NextFrame(source.Token()).Forget(), CancelledException);
}

TEST_F(Waits, CancelledOnesKeepTheirPlaceInTheOrder) {
    CancellationSource source;
    std::string log;
    const auto wait = [&](char name, Task<> task) -> Task<> {
        const Finally leave([&] { log += name; });
        co_await task;
    };
    Start(wait, 'a', NextFrame()).Forget();
    Start(wait, 'b', Delay(10, source.Token())).Forget();
    Start(wait, 'c', NextFrame()).Forget();
    // All three are waiting by now. The cancelled one neither ends here nor jumps the queue: it
    // leaves between its neighbours in the next pass.
    source.Cancel();
    Run(1);
    EXPECT_EQ(log, "abc");
}

}  // namespace
}  // namespace Host
