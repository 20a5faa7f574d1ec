/*
 * Pins down the order and the end of deliveries in streams, above all when a listener publishes,
 * subscribes, throws or destroys something during its call. Sources deliver within the call that
 * publishes, so a log can be compared right after it. In the text of a Listener, a missing dot
 * means that the stream has not completed, even if its source is gone. Later tests tie
 * subscriptions to the lifetime of an owner.
 */
#include "host/streams/Stream.h"

#include "TestWorld.h"
#include "host/base/Errors.h"
#include "host/objects/Destruction.h"
#include "host/streams/Listener.h"
#include "host/streams/Messages.h"
#include "host/streams/ReactiveList.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

TEST(Stream, WhatIsPublishedDuringADeliveryGoesFirst) {
    Subject<int> numbers;
    std::string log;
    const auto note = [&log](char who) { return [&log, who](int item) { log += fmt::format("{}{} ", who, item); }; };
    Subscription b;
    Subscription c;
    const Subscription a = numbers.Subscribe([&](int item) {
        note('A')(item);
        if (item == 1) {
            numbers.Publish(2);
            c = numbers.Subscribe(note('C'));
            b.End();
        }
    });
    b = numbers.Subscribe(note('B'));

    // A hears 1 and publishes 2, which reaches A and B before B gets the 1. Then A adds C and ends
    // B, so the 1 goes to neither: B has left, and C came after it was published.
    numbers.Publish(1);
    EXPECT_EQ(log, "A1 A2 B2 ");
    numbers.Publish(3);
    EXPECT_EQ(log, "A1 A2 B2 A3 C3 ");
}

TEST(Stream, AFailingListenerRobsNobody) {
    Subject<int> numbers;
    const Subscription failing = numbers.Subscribe([] { throw FormatException("first"); });
    const Subscription failingToo = numbers.Subscribe([] { throw InvalidOperationException("second"); });
    const Listener other(numbers);
    // The exception of the first failing listener comes out of Publish, but only after the others
    // had their item.
    EXPECT_THROW(numbers.Publish(1), FormatException);
    EXPECT_EQ(other.log, "1 ");
}

TEST(Stream, ASourceMayGoDuringItsOwnDelivery) {
    auto numbers = std::make_unique<Subject<int>>();
    auto flag = std::make_unique<ReactiveValue<int>>(0);
    const Subscription breaking = numbers->Subscribe([&] { numbers.reset(); });
    // Without SkipCurrent the listener would run with the present 0 during Subscribe and destroy
    // the flag too early.
    const Subscription breakingToo = flag->SkipCurrent().Subscribe([&] { flag.reset(); });
    const Listener other(*numbers);
    const Subscription third = numbers->Where([](int) { return true; }).Take(3).Subscribe([] {});
    const Listener ofFlag(*flag);
    numbers->Publish(1);
    flag->Set(1);
    EXPECT_EQ(other.log, "1 ");
    EXPECT_EQ(ofFlag.log, "0 1 ");
    // Take(3) got a single item; the subscription is over because its source is gone.
    EXPECT_TRUE(third.IsOver());
}

TEST(Stream, AValueGivesItsPresentStateAndThenRealChanges) {
    ReactiveValue<int> value(1);
    std::optional<Listener> late;
    const Subscription correcting = value.Subscribe([&](int now) {
        if (now == 7) {
            value.Set(8);
        }
    });
    const Listener listener(value.ReadOnly());
    value.Set(1);
    value.SetForced(1);
    // The first listener answers 7 with 8 before the second has heard of the 7. The second gets
    // the 8 alone, since 7 is no longer the value when its turn comes.
    value.Set(7);
    late.emplace(value);
    value.Dispose();
    // After Dispose the value can still be set and read, but a new listener gets just the
    // completion.
    value.Set(9);
    EXPECT_EQ(listener.log, "1 1 8 .");
    EXPECT_EQ(late->log, "8 .");
    EXPECT_EQ(Listener(value).log, ".");
    EXPECT_EQ(value.Value(), 9);
}

TEST(Stream, OneShotAnswersThoseWhoComeLater) {
    OneShot<int> shot;
    const Listener waiting(shot);
    // Keeps the 4 without telling anyone. Fire(5) replaces it and completes, so Fire(6) comes too
    // late.
    shot.Record(4);
    const Listener afterRecord(shot);
    EXPECT_EQ(waiting.log + afterRecord.log, "");
    shot.Fire(5);
    shot.Fire(6);
    EXPECT_EQ(waiting.log, "5 .");
    EXPECT_EQ(afterRecord.log, "5 .");
    EXPECT_EQ(Listener(shot).log, "5 .");
}

TEST(Stream, Operators) {
    struct Case {
        const char* name;
        std::function<Observable<int>(const Observable<int>&)> make;
        std::string expected;  // of the items 1 2 2 3 4 and completion, published after subscribing to 0
    };
    Subject<int> signal;
    const auto isEven = [](int item) { return item % 2 == 0; };
    // In Merge, both branches of the source give their present 0 while subscribing, and then the 9
    // follows. The signal comes just before the 3, so TakeUntil ends after the second 2.
    const Case cases[] = {
        {"Where", [&](auto& s) { return s.Where(isEven); }, "0 2 2 4 ."},
        {"Select", [](auto& s) { return s.Select([](int item) { return item * 10; }); }, "0 10 20 20 30 40 ."},
        {"Merge", [](auto& s) { return s.Merge(s, Observable<int>::Return(9)); }, "0 0 9 1 1 2 2 2 2 3 3 4 4 ."},
        {"StartWith", [](auto& s) { return s.StartWith(7).Take(2); }, "7 0 ."},
        {"Skip", [](auto& s) { return s.Skip(4); }, "3 4 ."},
        {"SkipCurrent", [](auto& s) { return s.SkipCurrent(); }, "1 2 2 3 4 ."},
        {"Take", [](auto& s) { return s.Take(2); }, "0 1 ."},
        {"Take none", [](auto& s) { return s.Take(0); }, "."},
        {"TakeWhile", [](auto& s) { return s.TakeWhile([](int item) { return item < 2; }); }, "0 1 ."},
        {"TakeUntil", [&](auto& s) { return s.TakeUntil(signal); }, "0 1 2 2 ."},
        {"Changes", [](auto& s) { return s.Changes(); }, "0 1 2 3 4 ."},
        {"Never", [](auto&) { return Observable<int>::Never(); }, ""},
        {"Empty", [](auto&) { return Observable<int>::Empty(); }, "."},
    };
    for (const Case& each : cases) {
        ReactiveValue<int> source;
        const Listener listener(each.make(source));
        for (const int item : {1, 2, 2, 3, 4}) {
            if (item == 3) {
                signal.Publish(0);
            }
            // Forced, so that the second 2 is published as well; Changes has to filter it out
            // again.
            source.SetForced(item);
        }
        source.Dispose();
        EXPECT_EQ(listener.log, each.expected) << each.name;
    }
}

TEST(Stream, SharingStartsWithTheFirstAndStopsWithTheLast) {
    int started = 0;
    int stopped = 0;
    std::optional<Emitter<int>> emitter;
    const auto shared = Observable<int>::Create([&](const Emitter<int>& each) {
                            emitter = each;
                            each.Publish(++started);
                            return [&] { ++stopped; };
                        }).Share();
    // The source publishes the round's number while first subscribes, so second, which joins the
    // running source, misses it. The source keeps running when first leaves and stops when second
    // does, and the next round starts it anew.
    for (const int round : {1, 2}) {
        Listener first(shared);
        Listener second(shared);
        emitter->Publish(10);
        first.Leave();
        emitter->Publish(20);
        EXPECT_EQ(first.log, fmt::format("{} 10 ", round));
        EXPECT_EQ(second.log, "10 20 ");
        EXPECT_EQ(stopped, round - 1);
        second.Leave();
        EXPECT_EQ(stopped, round);
    }
    EXPECT_EQ(started, 2);
    // The 7 already satisfies Take(1), so the shared source is not started again.
    EXPECT_EQ(Listener(shared.StartWith(7).Take(1)).log, "7 .");
    EXPECT_EQ(started, 2);
}

TEST(Stream, AFailingSourceEndsItsStream) {
    const auto failing = Observable<int>::Create([](const Emitter<int>& emitter) {
        emitter.Publish(1);
        throw FormatException("broken");
    });
    EXPECT_EQ(Listener(failing).log, "1 !");
    // A failure ends the merged stream at once, although the other branch never completes.
    EXPECT_EQ(Listener(failing.Merge(Observable<int>::Never())).log, "1 !");
}

// Sets the caller's flag when it is destroyed, which tells freed memory apart from a lifetime that
// Die has ended. The flag has to outlive the box.
class Box final : public Object {
public:
    explicit Box(bool& isGone) : m_isGone(isGone) {}
    ~Box() override { m_isGone = true; }
    void Die() { EndLifetime(); }

private:
    bool& m_isGone;
};

TEST(Stream, AListenerEndsWithItsOwnerWhoseMemoryOutlastsTheCall) {
    Subject<Unit> knock;
    bool isGone = false;
    int heard = 0;
    auto box = std::make_shared<Box>(isGone);
    const Listener until(knock.TakeUntilDestroyed(box.get()).Select([] { return 0; }));
    knock
        .Subscribe([&] {
            ++heard;
            box->Die();
            // Gives up the test's last reference while the box's own listener runs. The delivery
            // holds the box until the call returns, so isGone turns true only then, and the second
            // knock finds no listener.
            box.reset();
            EXPECT_FALSE(isGone);
        })
        .AddTo(box.get());
    knock.Publish();
    knock.Publish();
    EXPECT_EQ(heard, 1);
    EXPECT_TRUE(isGone);
    EXPECT_EQ(until.log, "0 .");
}

// Add makes the component without arguments, so the flag is static, and each round has to reset
// it.
class Guard final : public Component {
    HOST_TYPE(Guard, Component)
public:
    ~Guard() override { isGone = true; }
    static inline bool isGone = false;
};

TEST(Stream, AComponentMayEndInItsListener) {
    TestWorld world;
    world.Know<Guard>();
    for (const bool isOverBefore : {false, true}) {
        Guard::isGone = false;
        Subject<Unit> knock;
        const auto guard = SceneObject::Create("Guard")->Add<Guard>();
        knock
            .Subscribe([&] {
                if (isOverBefore) {
                    // Ends the subscription while its listener still runs; the component's memory
                    // has to last until the call returns all the same.
                    knock.Complete();
                }
                DestroyNow(guard->Self());
                EXPECT_FALSE(guard);
                EXPECT_FALSE(Guard::isGone);
            })
            .AddTo(guard.Get());
        knock.Publish();
        EXPECT_TRUE(Guard::isGone);
    }
}

TEST(Stream, AListenerEndsWithAnOwnerThatNobodyDestroyed) {
    Subject<Unit> knock;
    bool isGone = false;
    auto box = std::make_shared<Box>(isGone);
    // The token outlives the box, but must not keep the listener going: the second knock would
    // then fail the check inside it.
    const CancellationToken kept = box->Lifetime();
    knock.Subscribe([&] { EXPECT_FALSE(isGone); }).AddTo(box.get());
    knock.Publish();
    box.reset();
    knock.Publish();
    EXPECT_FALSE(knock.HasSubscribers());
}

TEST(ReactiveList, TellsWhatCameAndWentWithTheNewCount) {
    ReactiveList<int> list;
    // Ten times the item plus the count after the change: a 1 added as third entry reads 13.
    const auto asText = [](const ListChange<int>& change) { return change.item * 10 + change.count; };
    const Listener added(list.AddedAsObservable().Select(asText));
    const Listener removed(list.RemovedAsObservable().Select(asText));
    list.Add(1);
    list.Add(2);
    list.Add(1);
    EXPECT_TRUE(list.Remove(1));
    EXPECT_FALSE(list.Remove(7));
    list.Dispose();
    EXPECT_EQ(added.log, "11 22 13 .");
    EXPECT_EQ(removed.log, "12 .");
    // Remove took the first of the two equal items, and Dispose completed the streams but left the
    // rest in the list.
    EXPECT_EQ(list.Items(), (std::vector{2, 1}));
}

TEST(Messages, ReachThoseWhoListenToTheirType) {
    const Listener ints(GlobalMessages<int>().AsObservable());
    const Listener texts(GlobalMessages<std::string>().AsObservable());
    // Asking again for the same type gives the same hub, so this publisher reaches the listener
    // made above.
    MessagePublisher<int>& publisher = GlobalMessages<int>();
    publisher.Publish(3);
    EXPECT_EQ(ints.log, "3 ");
    EXPECT_EQ(texts.log, "");
}

}  // namespace
}  // namespace Host
