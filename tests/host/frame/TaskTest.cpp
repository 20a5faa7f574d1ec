/*
 * Checks how coroutine tasks pass on results, failures and cancellation, and how long they keep
 * what they use. Tests without a FrameLoop show what happens at once, inside SetResult or Cancel;
 * the others run single frames and look at what has ended between them. Many tests write to a log
 * from a Finally, so that its text shows both that a coroutine was left and in which order. The
 * last ones cover work on other threads and what becomes of waiting tasks when the loop is
 * destroyed.
 */
#include "host/frame/Task.h"

#include "host/base/Errors.h"
#include "host/frame/Clock.h"
#include "host/frame/Finally.h"
#include "host/frame/FrameLoop.h"
#include "host/frame/Waits.h"
#include "host/frame/Worker.h"
#include "host/objects/Ref.h"

#include <gtest/gtest.h>

#include <thread>

namespace Host {
namespace {

Task<int> Give(int value) {
    co_return value;
}

Task<int> AddOne(Task<int> task) {
    co_return co_await task + 1;
}

// Fails one frame late, so that the caller has its handle, or has given it away, before there is a
// failure.
Task<> Fail() {
    co_await NextFrame();
    throw FormatException("a failure");
}

// Enough that one nested call for each task would overflow an ordinary stack.
constexpr int Depth = 100'000;

TEST(Task, ThousandsInARowNeedNoStack) {
    const auto sum = Start([]() -> Task<int> {
        int total = 0;
        for (int i = 0; i < Depth; ++i) {
            total += co_await Give(1);
        }
        co_return total;
    });
    EXPECT_EQ(sum.Result(), Depth);
}

// Every AddOne waits for the one before it, so the single SetResult sets off the whole chain: 0 at
// the source becomes 100,000 at the last task.
TEST(Task, ThousandsThatAwaitEachOtherNeedNoStack) {
    const TaskSource<int> source;
    Task<int> last = source.Async();
    for (int i = 0; i < Depth; ++i) {
        last = AddOne(last);
    }
    source.SetResult(0);
    EXPECT_EQ(last.Result(), Depth);
}

TEST(Task, SeveralAwaitOneAndGoOnInTheirOrder) {
    const TaskSource<std::string> source;
    const Task<std::string> task = source.Async();
    std::string log;
    const auto wait = [&](std::string name) -> Task<> { log += name + (co_await task) + " "; };
    Start(wait, "a").Forget();
    Start(wait, "b").Forget();
    source.SetResult("1");
    // A source keeps its first result. The second is ignored without an error, and c, which starts
    // later, still reads "1" and goes on at once.
    source.SetResult("2");
    Start(wait, "c").Forget();
    EXPECT_EQ(log, "a1 b1 c1 ");
}

// Parameters and locals go when the work ends, as they do after a call, even though somebody keeps the handle.
TEST(Task, ReleasesWhatItHeldAtItsEnd) {
    FrameLoop loop;
    const auto held = std::make_shared<int>(0);
    // The parameter has no name and is never used, yet its copy in the coroutine holds a share
    // until the work ends.
    const auto task = Start([](std::shared_ptr<int>) -> Task<> { co_await NextFrame(); }, held);
    EXPECT_GT(held.use_count(), 1);
    loop.Run(0.25);
    EXPECT_TRUE(task.IsDone());
    EXPECT_EQ(held.use_count(), 1);
}

TEST(Task, LogsFailuresThatNobodyTakes) {
    FrameLoop loop;
    std::string handedOver;
    CancellationSource source;
    Task<> kept = Fail();

    testing::internal::CaptureStderr();
    Fail().Forget();
    Fail().Forget([&](const std::exception_ptr& failure) { handedOver += Describe(failure); });
    Delay(10, source.Token()).Forget();
    // Cancellation does not count as a failure: it is neither logged nor given to the handler, so
    // "cancelled" must not turn up in handedOver.
    Delay(10, source.Token()).Forget([&](const std::exception_ptr&) { handedOver += "cancelled"; });
    source.Cancel();
    loop.Run(0.25);
    EXPECT_THROW(kept.Result(), FormatException);
    // Result has already taken this failure, so dropping the handle must log nothing. It is
    // dropped before the captured text is fetched, or an extra line would go unnoticed.
    kept = {};
    const std::string log = testing::internal::GetCapturedStderr();

    EXPECT_EQ(handedOver, "FormatException: a failure");
    EXPECT_EQ(std::ranges::count(log, '\n'), 1) << log;
    EXPECT_TRUE(log.contains("FormatException: a failure") && log.contains("frame/TaskTest.cpp:")) << log;

    testing::internal::CaptureStderr();
    kept = Fail();
    loop.Run(0.25);
    // Here nobody has asked for the result, so the failure is reported when the last handle goes,
    // with the name of the coroutine.
    kept = {};
    const std::string logOfDropped = testing::internal::GetCapturedStderr();
    EXPECT_TRUE(logOfDropped.contains("Fail at frame/TaskTest.cpp:")) << logOfDropped;
}

TEST(Task, WhenAllFailsAtTheFirstFailureAndWhenAnyGivesTheFirstEnd) {
    FrameLoop loop;
    const Task<int> late = Start([]() -> Task<int> {
        co_await Frames(3);
        co_return 3;
    });
    const Task<int> early = Start([]() -> Task<int> {
        co_await Frames(2);
        co_return 2;
    });
    // An empty Task counts as one that has ended, so only late and early hold this up.
    const auto all = WhenAll(late, early, Task<>());
    // Fails in frame 1 and does not wait for late, which runs until frame 3.
    const auto broken = WhenAll(late, Fail());
    const auto any = WhenAny(late, early);
    // One of these has no result to give, so WhenAny yields just the index.
    const auto mixed = WhenAny(late, NextFrame());

    loop.Run(0.25);
    EXPECT_THROW(broken.Result(), FormatException);
    EXPECT_EQ(mixed.Result(), 1);
    EXPECT_FALSE(any.IsDone());
    loop.Run(0.25);
    EXPECT_EQ(any.Result().index, 1);
    EXPECT_EQ(any.Result().result, 2);
    EXPECT_FALSE(all.IsDone());
    loop.Run(0.25);
    EXPECT_TRUE(all.IsDone());
    // When several have already ended, the first in the list wins, not the one that ended first:
    // early was done a frame before late.
    EXPECT_EQ(WhenAny(late, early).Result().index, 0);
}

TEST(TaskSource, EndsWaitsInsideTheCancellation) {
    const TaskSource<int> source;
    CancellationSource cancellation;
    const auto cancelled = source.Async(cancellation.Token());
    // The source of this token is gone at the end of the line. That must not end the wait, and
    // neither must the cancellation of its neighbour.
    const auto other = source.Async(CancellationSource().Token());
    cancellation.Cancel();
    EXPECT_THROW(cancelled.Result(), CancelledException);
    EXPECT_FALSE(other.IsDone());
    source.SetResult(1);
    EXPECT_EQ(other.Result(), 1);
}

/// An object whose memory tells that it is still there.
class Guard : public Object {
public:
    Guard(bool& isInMemory, bool beginsAtOnce) : m_isInMemory(isInMemory) {
        m_isInMemory = true;
        if (beginsAtOnce) {
            // No shared_ptr owns the object yet while its constructor runs, so the task has to pin
            // it by some later moment.
            WatchAsync().Forget();
        }
    }
    ~Guard() override { m_isInMemory = false; }

    Task<> WatchAsync() {
        const Finally leave([this] { Leave(); });
        co_await Delay(10, Lifetime());
    }
    void Leave() { m_log += m_isInMemory ? "left " : "lost "; }
    void End() {
        EndLifetime();
        EmptyRefs();
    }

    // Static, because it is read after the guard has been destroyed.
    static inline std::string m_log;

private:
    bool& m_isInMemory;
};

TEST(Task, PinsTheObjectWhoseMemberItIs) {
    enum Begin { InItsConstructor, ByACall, InAFunction };
    for (const Begin begin : {InItsConstructor, ByACall, InAFunction}) {
        FrameLoop loop;
        bool isInMemory = false;
        auto guard = std::make_shared<Guard>(isInMemory, begin == InItsConstructor);
        if (begin == ByACall) {
            guard->WatchAsync().Forget();
        } else if (begin == InAFunction) {
            // The lambda is no member and holds only a reference, so the object to pin is handed
            // to Start explicitly.
            Start(guard.get(), [&self = *guard]() -> Task<> {
                const Finally leave([&] { self.Leave(); });
                co_await Delay(10, self.Lifetime());
            }).Forget();
        }
        guard->End();
        guard.reset();
        // The test has given up its own share, so only the waiting task keeps the guard. The next
        // frame ends the delay, Leave runs while the memory is still there, and then the guard
        // goes.
        EXPECT_TRUE(isInMemory);
        loop.Run(0.25);
        EXPECT_EQ(std::exchange(Guard::m_log, {}), "left ");
        EXPECT_FALSE(isInMemory);
    }
}

TEST(OnWorker, GivesItsResultToTheMainThread) {
    FrameLoop loop;
    const auto here = std::this_thread::get_id();
    std::thread::id continued;
    const auto there = Start([&]() -> Task<std::thread::id> {
        const auto worker = co_await OnWorker([] { return std::this_thread::get_id(); });
        continued = std::this_thread::get_id();
        co_return worker;
    });
    const auto failing = OnWorker([] { throw FormatException("on a worker"); });
    CancellationSource source;
    const auto cancelled = OnWorker([] {}, source.Token());
    // The work may already have run by now. The task ends as cancelled all the same, because its
    // result has not been handed over.
    source.Cancel();
    FinishWork();
    // The work itself is over, but its outcome waits for a frame of the loop. That is how the code
    // after co_await gets back to the main thread.
    EXPECT_FALSE(there.IsDone());
    loop.Run(0.25);
    EXPECT_NE(there.Result(), here);
    EXPECT_EQ(continued, here);
    EXPECT_THROW(failing.Result(), FormatException);
    EXPECT_THROW(cancelled.Result(), CancelledException);
}

// As a save that a clean-up begins.
TEST(OnWorker, FinishesWhatBeginsWhileTheProgramEnds) {
    // Lives outside the block, because the worker writes to it while the loop is being destroyed.
    std::string written;
    {
        FrameLoop loop;
        Start([&]() -> Task<> {
            const Finally save([&] {
                Start([&]() -> Task<> {
                    // The worker reads this local by reference, so the coroutine must stay alive
                    // until the worker is done, even though the loop is ending. The sleep makes
                    // sure that it is still busy then.
                    const std::string text = "a text that is too long to lie in the string itself";
                    co_await OnWorker([&] {
                        std::this_thread::sleep_for(std::chrono::milliseconds(20));
                        written = text;
                    });
                }).Forget();
            });
            // Far from over after one frame, so it is the end of the loop that runs the Finally
            // above.
            co_await Delay(10);
        }).Forget();
        loop.Run(0.25);
    }
    EXPECT_EQ(written.substr(0, 6), "a text");
}

TEST(FrameLoop, EndsWhatStillWaits) {
    std::string log;
    CancellationSource source;
    const TaskSource<> never;
    testing::internal::CaptureStderr();
    {
        FrameLoop loop;
        const auto wait = [&](std::string name, std::function<Task<>()> begin) -> Task<> {
            const Finally leave([&] { log += name + " "; });
            co_await begin();
            log += name + " went on ";
        };
        Start(wait, "delay", [] { return Delay(10); }).Forget();
        Start(wait, "source", [&] { return never.Async(); }).Forget();
        Start([&]() -> Task<> {
            const Finally leave([&] { log += "cancelled "; });
            try {
                co_await Delay(10, source.Token());
            } catch (const CancelledException&) {
                log += "caught ";
            }
            // The coroutine has survived its cancellation and waits anew while the loop is ending.
            // This wait must be ended too, or the destructor would leave it hanging.
            co_await NextPass(FramePoint::End);
            log += "not reached";
        }).Forget();
        loop.Run(0.25);
        Start(wait, "worker", [] { return OnWorker([] {}); }).Forget();
        source.Cancel();
    }
    // The cancelled delay comes first, then the others from the newest to the oldest. No "went on"
    // appears: their clean-ups run, but nothing after their co_await does.
    EXPECT_EQ(log, "caught cancelled worker source delay ");
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "");
    EXPECT_THROW(NextFrame().Forget(), InvalidOperationException);
}

}  // namespace
}  // namespace Host
