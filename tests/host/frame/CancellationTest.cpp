/*
 * Follows a cancellation from its source through tokens to callbacks, linked sources and waiting
 * tasks. The first tests register functions on tokens and watch when they run. The last one drives
 * `RunUntil`, which waits on a link of two tokens and must find out afterwards which of them ended
 * the wait, while a `FrameLoop` lets suspended tasks go on.
 */
#include "host/frame/Cancellation.h"

#include "host/base/Errors.h"
#include "host/frame/Finally.h"
#include "host/frame/FrameLoop.h"
#include "host/frame/Waits.h"
#include "host/tweens/TweenList.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

// `b` has ended before the cancellation and is left out. `c` throws, yet `d` still runs before the
// error leaves `Cancel`. A second `Cancel` runs nothing again, and a function registered after it
// runs at once.
TEST(Cancellation, RunsCallbacksInOrderAndOnce) {
    CancellationSource source;
    std::string log;
    const auto a = source.Token().Register([&] { log += 'a'; });
    auto b = source.Token().Register([&] { log += 'b'; });
    const auto c = source.Token().Register([&] {
        log += source.IsCancelling() ? 'c' : '?';
        throw FormatException("c fails");
    });
    const auto d = source.Token().Register([&] { log += 'd'; });
    b.End();

    EXPECT_THROW(source.Cancel(), FormatException);
    source.Cancel();
    EXPECT_EQ(log, "acd");

    const auto late = source.Token().Register([&] { log += 'e'; });
    EXPECT_EQ(log, "acde");
    EXPECT_THROW(source.Token().ThrowIfCancelled(), CancelledException);
}

TEST(Cancellation, LinkedSourcesFollowEachOfTheirTokens) {
    CancellationSource one;
    CancellationSource two;
    const CancellationToken both = CancellationSource::Linked(one.Token(), CancellationToken(), two.Token()).Token();
    EXPECT_FALSE(both.IsCancelled());
    two.Cancel();
    EXPECT_TRUE(both.IsCancelled());
    EXPECT_FALSE(one.IsCancelled());
}

// The source in the middle is a temporary, gone at the end of its line, so the link has to keep
// the path from `first` to `last` alive without it.
TEST(Cancellation, ALinkOfALinkFollowsAlthoughNobodyHoldsTheOneBetween) {
    const CancellationSource first;
    const auto last = CancellationSource::Linked(CancellationSource::Linked(first.Token()).Token());
    first.Cancel();
    EXPECT_TRUE(last.IsCancelled());
}

TEST(Cancellation, ADroppedSourceStaysSilent) {
    bool heard = false;
    CancellationToken token;
    Subscription registration;
    {
        const CancellationSource source;
        token = source.Token();
        registration = token.Register([&] { heard = true; });
    }
    token = {};
    registration.End();
    EXPECT_FALSE(heard);
}

using Wait = std::function<Task<>(CancellationToken)>;

/// Runs `wait` until `signal` cuts it short, and then goes on as if it had ended.
Task<> RunUntil(CancellationSource signal, Wait wait, CancellationToken token) {
    try {
        co_await wait(CancellationSource::Linked(token, signal.Token()).Token());
    } catch (const CancelledException&) {
        // The exception does not tell who cancelled. If it was not the signal, it belongs to the
        // caller and must go on to them.
        if (!signal.IsCancelled()) {
            throw;
        }
    }
    // C++ allows no `co_await` inside a handler, so this stands after it. While `signal.Cancel()`
    // is still running, the task waits for the next pass; otherwise the code that follows would
    // run within that call.
    if (signal.IsCancelling()) {
        co_await NextPass();
    }
    // Needed for the case `sc`: the signal's exception is already swallowed when the caller
    // cancels during the wait for the next pass.
    token.ThrowIfCancelled();
}

TEST(Cancellation, CutsAWaitShortWithoutGoingOnInsideTheSignal) {
    FrameLoop loop;
    const TaskSource<> never;
    const Wait frameWait = [](CancellationToken token) { return Delay(10, std::move(token)); };
    const Wait otherWait = [&](CancellationToken token) { return never.Async(std::move(token)); };
    const TweenList tweens;
    const Wait tweenWait = [](CancellationToken token) -> Task<> {
        const auto value = std::make_shared<float>(0.0f);
        const auto tween = Tween::To([value] { return *value; }, [value](float next) { *value = next; }, 1, 10);
        const Finally jumped([&] { EXPECT_EQ(*value, 1); });
        co_await tween.Async(std::move(token));
    };
    struct {
        const char* events;  // s: the signal, c: the caller's cancellation
        bool isCancelled;
    } const cases[] = {{"s", false}, {"c", true}, {"sc", true}, {"cs", true}};

    for (const auto& wait : {frameWait, otherWait, tweenWait}) {
        for (const auto& each : cases) {
            CancellationSource signal;
            CancellationSource caller;
            const auto run = RunUntil(signal, wait, caller.Token());
            for (const char event : std::string_view(each.events)) {
                const bool wasDone = run.IsDone();
                (event == 's' ? signal : caller).Cancel();
                EXPECT_TRUE(event == 'c' || run.IsDone() == wasDone) << each.events;
            }
            // A quarter of a second is far less than the waits of 10 or the one without end, so a
            // finished task was cut short.
            loop.Run(0.25);
            ASSERT_TRUE(run.IsDone()) << each.events;
            if (each.isCancelled) {
                EXPECT_THROW(run.Result(), CancelledException) << each.events;
            } else {
                EXPECT_NO_THROW(run.Result()) << each.events;
            }
        }
    }
}

}  // namespace
}  // namespace Host
