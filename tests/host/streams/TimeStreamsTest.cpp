/*
 * Runs the stream operators that depend on time, and the tasks made from streams, against frames
 * that the tests advance by hand. Each test sets up a FrameLoop first, then subscribes or takes a
 * task, and only then publishes, so the frame of every result is known. What a Listener has seen
 * is read from its log: an item leaves its text and a space, completion a full stop, a failure an
 * exclamation mark. The task tests run no frames, because their tasks settle inside the call that
 * publishes, ends or cancels.
 */
#include "host/streams/TimeStreams.h"

#include "host/base/Errors.h"
#include "host/frame/Clock.h"
#include "host/frame/FrameLoop.h"
#include "host/frame/Waits.h"
#include "host/objects/Object.h"
#include "host/streams/Listener.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

// A quarter is exact in binary, so two frames are exactly 0.5 s and no deadline slips a frame by
// rounding.
constexpr double FrameSeconds = 0.25;

/// Items as "frame:item", so that a listener's log tells when each came.
template <class T>
Observable<std::string> WithFrame(const Observable<T>& stream) {
    return stream.Select([](const T& item) { return fmt::format("{}:{}", Clock::FrameCount(), item); });
}

// Timer's items are Units, which have no text to log; a 0 lets them share the table's type.
Observable<int> AsZero(const Observable<Unit>& stream) {
    return stream.Select([] { return 0; });
}

// Item 4 comes at 0.75 s, so a debounce of 0.5 s releases it at 1.25 s, in frame 5. One of 9 s is
// still waiting when the source completes, and hands its item over before it ends. ThrottleFirst
// passes item 1 at 0 s, drops 2 at 0.25 s and passes 3 at 0.5 s. A timer period of 0.1 s fits
// twice into a frame, yet gives one item per frame.
TEST(TimeStreams, OperatorsThatWait) {
    const struct {
        const char* name;
        std::function<Observable<int>(const Observable<int>&)> make;
        std::string expected;  // of the items 1 to 4, published after frames 0 to 3, and completion after frame 6
    } cases[] = {
        {"Debounce", [](auto& s) { return s.Debounce(0.5); }, "5:4 ."},
        {"Debounce, ended early", [](auto& s) { return s.Debounce(9); }, "6:4 ."},
        {"ThrottleFirst", [](auto& s) { return s.ThrottleFirst(0.5); }, "0:1 2:3 ."},
        {"DelayFrames", [](auto& s) { return s.DelayFrames(1); }, "1:1 2:2 3:3 4:4 ."},
        {"DebounceFrame", [](auto& s) { return s.Merge(s).DebounceFrame(); }, "1:1 2:2 3:3 4:4 ."},
        {"Timer", [](auto&) { return AsZero(Timer(0.5, 0.25)).Take(3); }, "2:0 3:0 4:0 ."},
        {"Timer, once", [](auto&) { return AsZero(Timer(0.5)); }, "2:0 ."},
        {"Timer, faster than frames", [](auto&) { return AsZero(Timer(0, 0.1)).Take(3); }, "1:0 2:0 3:0 ."},
    };
    for (const auto& each : cases) {
        FrameLoop loop;
        Subject<int> source;
        const Listener listener(WithFrame(each.make(source)));
        for (int frame = 0; frame < 8; ++frame) {
            if (frame < 4) {
                // Published before Run, so item 1 still belongs to frame 0.
                source.Publish(frame + 1);
            } else if (frame == 6) {
                source.Complete();
            }
            loop.Run(FrameSeconds);
        }
        EXPECT_EQ(listener.log, each.expected) << each.name;
    }
}

TEST(TimeStreams, WatchTellsChangesAndRetryAsksAgain) {
    FrameLoop loop;
    int value = 1;
    bool isBroken = true;
    const auto watch = Watch([&] { return isBroken ? throw FormatException("broken") : value; });
    // Watch reads the value while it is being subscribed to, so the failure is logged before a
    // frame has run.
    EXPECT_EQ(Listener(watch).log, "!");

    // The first try fails at frame 0. Retry waits 1 s, which is four frames, and subscribes again
    // when the value is readable: hence "4:1".
    Listener listener(WithFrame(watch.Retry(1)));
    loop.Run(FrameSeconds);
    isBroken = false;
    for (int frame = 2; frame < 9; ++frame) {
        // Frame 5 reads 1 again and gives nothing; from frame 6 on each frame reads a new number.
        value = frame < 6 ? 1 : frame;
        loop.Run(FrameSeconds);
    }
    listener.Leave();
    value = 99;
    loop.Run(FrameSeconds);
    EXPECT_EQ(listener.log, "4:1 6:6 7:7 8:8 ");
}

TEST(TimeStreams, TheFrameDrivesItsStreamsPastFailingListeners) {
    FrameLoop loop;
    std::string log;
    const auto note = [&log](char what) { return [&log, what] { log += what; }; };
    const Subscription hook = loop.Add(FrameSlot::UpdateHooks, note('h'));
    // Subscribed before the update listeners but called after them: the place in the frame
    // decides, not the order of subscribing.
    const Subscription late = EveryLateUpdate().Subscribe(note('l'));
    const Subscription update = EveryUpdate().Subscribe(note('u'));
    // The throw must not end this subscription, hence a second '!', nor keep the late update of
    // the same frame from running.
    const Subscription failing = EveryUpdate().Subscribe([&] {
        log += '!';
        throw FormatException("every time");
    });
    loop.Run(FrameSeconds);
    loop.Run(FrameSeconds);
    EXPECT_EQ(log, "hu!lhu!l");
}

TEST(TimeStreams, EachSubscriberHasALoopThatEndsWithIt) {
    FrameLoop loop;
    int running = 0;
    const auto counting = Observable<int>::FromLoop([&](Emitter<int> emitter, CancellationToken token) -> Task<> {
        ++running;
        // Counts down when the coroutine's locals are destroyed, whether the loop ran out or was
        // abandoned at NextFrame.
        const Subscription leaving([&] { --running; });
        for (int i = 1; i < 4; ++i) {
            co_await NextFrame(token);
            emitter.Publish(i);
        }
    });
    const Listener toTheEnd(counting);
    Listener leaver(counting);
    loop.Run(FrameSeconds);
    EXPECT_EQ(running, 2);
    leaver.Leave();
    loop.Run(FrameSeconds);
    EXPECT_EQ(running, 1);
    loop.Run(FrameSeconds);
    EXPECT_EQ(toTheEnd.log, "1 2 3 .");
    EXPECT_EQ(leaver.log, "1 ");
}

/// "value", or the class of the failure.
template <class T>
std::string Outcome(const Task<T>& task) {
    if (!task.IsDone()) {
        return "waiting";
    }
    try {
        return fmt::format("{}", task.Result());
    } catch (const std::exception& failure) {
        return TypeName(failure);
    }
}

// The fallback 7 replaces only the missing item of an empty stream. Failure and cancellation reach
// both kinds of task.
TEST(StreamTasks, GiveTheFirstItemOrTellWhyThereIsNone) {
    const auto broken = std::make_exception_ptr(FormatException("broken"));
    const struct {
        const char* name;
        std::function<void(Subject<int>&, CancellationSource&)> act;
        std::string first;
        std::string firstOr;
    } cases[] = {
        {"item", [](auto& s, auto&) { s.Publish(3), s.Publish(4); }, "3", "3"},
        {"end", [](auto& s, auto&) { s.Complete(); }, "NoElementsException", "7"},
        {"failure", [&](auto& s, auto&) { s.Fail(broken); }, "FormatException", "FormatException"},
        {"cancelled", [](auto&, auto& c) { c.Cancel(); }, "CancelledException", "CancelledException"},
        {"nothing", [](auto&, auto&) {}, "waiting", "waiting"},
    };
    for (const auto& each : cases) {
        FrameLoop loop;
        Subject<int> source;
        CancellationSource cancelling;
        const Task<int> first = source.FirstAsync(cancelling.Token());
        const Task<int> firstOr = source.FirstOrAsync(7, cancelling.Token());
        each.act(source, cancelling);
        EXPECT_EQ(Outcome(first), each.first) << each.name;
        EXPECT_EQ(Outcome(firstOr), each.firstOr) << each.name;
        // A settled task has given up its subscription, so only the waiting row leaves subscribers
        // behind.
        EXPECT_EQ(source.HasSubscribers(), each.first == "waiting") << each.name;
    }
}

class Bell final : public Object {
public:
    Subject<int> rings;
    void Die() { EndLifetime(); }
};

TEST(StreamTasks, TheDeathOfAnOwnerIsACancellation) {
    FrameLoop loop;
    const auto bell = std::make_shared<Bell>();
    // The death both completes the stream and cancels the token. The cancellation has to win, or
    // the task would report NoElementsException.
    const Task<int> first = bell->rings.TakeUntilDestroyed(bell.get()).FirstAsync(bell->Lifetime());
    const Task<> end = bell->rings.TakeUntilDestroyed(bell.get()).EndAsync();
    bell->Die();
    EXPECT_EQ(Outcome(first), "CancelledException");
    EXPECT_TRUE(end.IsDone());
}

}  // namespace
}  // namespace Host
