/*
 * Makes streams that follow the frames and the clock, and operators that hold items back for a
 * time. Most of the work is done by coroutines that are started for one subscriber and then left
 * to themselves; the token from `TokenOf` cancels their waits once that subscriber is over.
 * Coroutines take their arguments by value, since they outlive the call that starts them. An item
 * that must outlast its call is copied first. The functions at the end wrap these untyped sources
 * as observables of `Unit`.
 */
#include "host/streams/TimeStreams.h"

#include "host/base/Errors.h"
#include "host/base/Guarded.h"
#include "host/frame/Clock.h"
#include "host/frame/FrameLoop.h"
#include "host/frame/Waits.h"
#include "host/objects/Component.h"

namespace Host {
namespace Streams {
namespace {

/// Delivers from the frame, which has nobody to hand a listener's failure to.
void Deliver(Subscriber& next, const void* item) {
    Guarded([&] { next.Item(item); });
}

/// Fires when the subscriber is over.
CancellationToken TokenOf(const SubscriberPtr& subscriber) {
    CancellationSource ending;
    // The captured copy cancels the token that is returned. For a subscriber that is already over,
    // `Keep` ends the subscription at once, so the token comes back cancelled.
    subscriber->Keep(Subscription([ending]() mutable { ending.Cancel(); }));
    return ending.Token();
}

using Loop = std::function<Task<>(const SubscriberPtr&, CancellationToken)>;

Task<> RunLoop(Loop loop, SubscriberPtr next, CancellationToken token) {
    std::exception_ptr failure;
    try {
        co_await loop(next, std::move(token));
    } catch (const CancelledException&) {
        // An end like any other, mostly that of the subscription.
    } catch (...) {
        failure = std::current_exception();
    }
    // Reached on return, cancellation and failure alike; the first two leave `failure` empty. If
    // the subscriber itself went, this does nothing.
    next->Finish(failure);
}

Task<> WatchLoop(std::function<ItemPtr(const void*)> read, FramePoint point, SubscriberPtr next,
                 CancellationToken token) {
    // The first value is delivered during subscription, without waiting for a frame. If `read`
    // gives A, null, null, B, the listener gets A now and B three frames later. `last` keeps the
    // value alive for both the delivery and the next `read`.
    ItemPtr last = read(nullptr);
    Deliver(*next, last.get());
    // Left by an exception: from the wait when the token is cancelled, or from `read`, whose
    // failure `RunLoop` makes the stream's.
    for (;;) {
        co_await NextFrame(point, token);
        if (ItemPtr changed = read(last.get())) {
            last = std::move(changed);
            Deliver(*next, last.get());
        }
    }
}

Task<> TimerLoop(double due, std::optional<double> period, SubscriberPtr next, CancellationToken token) {
    const Unit tick;
    double time = Clock::Time() + due;
    co_await Delay(due, token);
    Deliver(*next, &tick);
    while (period) {
        // Counting from the planned time keeps small delays from adding up: with a period of 1, a
        // tick planned for 12 that comes at 12.2 is followed by a wait of 0.8. If it comes at
        // 13.5, the next is due at once and the one after at 14.5.
        time = std::max(time + *period, Clock::Time());  // what a long frame has swallowed is not made up for
        co_await Delay(time - Clock::Time(), token);
        Deliver(*next, &tick);
    }
}

Task<> ItemLater(Task<> wait, SubscriberPtr next, ItemPtr item) {
    // A cancelled wait throws here, so the item is dropped with the coroutine.
    co_await wait;
    Deliver(*next, item.get());
}

Task<> EndLater(Task<> wait, SubscriberPtr next, std::exception_ptr failure) {
    co_await wait;
    next->Finish(failure);
}

/// The latest item, held back until its time has come.
struct Waiting {
    ItemPtr item;
    int count = 0;  // of all that have come

    void Deliver(Subscriber& next) {
        // Emptied before the call, so an item that the listener causes meanwhile is stored and not
        // wiped out. `due` keeps the old one alive until the call returns.
        if (const ItemPtr due = std::exchange(item, nullptr)) {
            Streams::Deliver(next, due.get());
        }
    }
};
using WaitingPtr = std::shared_ptr<Waiting>;

Task<> DeliverIfLatest(Task<> wait, WaitingPtr waiting, SubscriberPtr next) {
    // Remembered before the wait. If A came as number 1 and B as number 2 during A's wait, A's
    // task finds 2 and does nothing, and B's delivers B.
    const int count = waiting->count;
    co_await wait;
    if (count == waiting->count) {
        waiting->Deliver(*next);
    }
}

Task<> DeliverLatest(Task<> wait, WaitingPtr waiting, SubscriberPtr next) {
    co_await wait;
    // Does nothing if the end of the source has already handed the item on.
    waiting->Deliver(*next);
}

/// Nobody needs to wait for what can no longer be overtaken.
Subscriber::OnEnd DeliverAndEnd(WaitingPtr waiting, SubscriberPtr next) {
    return [waiting = std::move(waiting), next = std::move(next)](const std::exception_ptr& failure) {
        if (!failure) {
            // A failure skips this, and the held item is lost with it.
            waiting->Deliver(*next);
        }
        next->Finish(failure);
    };
}

Task<> LiftLater(Task<> wait, std::shared_ptr<bool> isClosed) {
    co_await wait;
    *isClosed = false;
}

void ListenAgainAndAgain(const SourcePtr& source, const SubscriberPtr& next, double seconds,
                         const CancellationToken& token);

Task<> ListenLater(SourcePtr source, SubscriberPtr next, double seconds, CancellationToken token) {
    co_await Delay(seconds, token);
    // Goes round through `Connect`, which gives the source a new subscriber for each attempt and
    // does nothing once `next` is over.
    ListenAgainAndAgain(source, next, seconds, token);
}

void ListenAgainAndAgain(const SourcePtr& source, const SubscriberPtr& next, double seconds,
                         const CancellationToken& token) {
    Connect(
        source, next, [next](const void* item) { next->Item(item); },
        [=](const std::exception_ptr& failure) {
            if (failure) {
                ListenLater(source, next, seconds, token).Forget();
            } else {
                next->Finish();
            }
        });
}

}  // namespace

SourcePtr FromLoop(Loop loop) {
    return FromFunction(
        [loop = std::move(loop)](const SubscriberPtr& next) { RunLoop(loop, next, TokenOf(next)).Forget(); });
}

SourcePtr Watch(std::function<ItemPtr(const void* last)> read, FramePoint point) {
    return FromLoop([read = std::move(read), point](const SubscriberPtr& next, CancellationToken token) {
        return WatchLoop(read, point, next, std::move(token));
    });
}

SourcePtr Timer(double due, std::optional<double> period) {
    return FromLoop([due, period](const SubscriberPtr& next, CancellationToken token) {
        return TimerLoop(due, period, next, std::move(token));
    });
}

SourcePtr EveryFrame(FrameSlot slot) {
    return Create([slot](const SubscriberPtr& next) {
        // `Create` has `next` keep the returned subscription, which takes the function out of the
        // frame when `next` is over.
        return FrameLoop::Running().Add(slot, [next] {
            const Unit now;
            next->Item(&now);
        });
    });
}

SourcePtr EveryFrameOf(const Component* component, FrameSlot slot) {
    // The component's end ends the subscriber, and that the function in the frame.
    const SourcePtr frames = Create([component, slot](const SubscriberPtr& next) {
        return FrameLoop::Running().Add(slot, [component, next] {
            // Frames in which the component is inactive are skipped, not made up for; the stream
            // goes on when it is active again.
            if (component->IsActiveAndEnabled()) {
                const Unit now;
                next->Item(&now);
            }
        });
    });
    return TakeUntilDestroyed(frames, component);
}

SourcePtr Retry(SourcePtr source, double seconds) {
    return FromFunction([source = std::move(source), seconds](const SubscriberPtr& next) {
        ListenAgainAndAgain(source, next, seconds, TokenOf(next));
    });
}

SourcePtr DelayFrames(SourcePtr source, int count, Copy copy) {
    return FromFunction([source = std::move(source), count, copy](const SubscriberPtr& next) {
        const CancellationToken token = TokenOf(next);
        Connect(
            source, next, [=](const void* item) { ItemLater(Frames(count, token), next, copy(item)).Forget(); },
            [=](const std::exception_ptr& failure) { EndLater(Frames(count, token), next, failure).Forget(); });
    });
}

SourcePtr Debounce(SourcePtr source, double seconds, Copy copy) {
    return FromFunction([source = std::move(source), seconds, copy](const SubscriberPtr& next) {
        const auto waiting = std::make_shared<Waiting>();
        Connect(
            source, next,
            [=, token = TokenOf(next)](const void* item) {
                waiting->item = copy(item);
                // Makes earlier waits stale. With 0.5 seconds, items at 0, 0.3 and 1.0 give two
                // deliveries: the second item at about 0.8 and the third at about 1.5.
                ++waiting->count;
                DeliverIfLatest(Delay(seconds, token), waiting, next).Forget();
            },
            DeliverAndEnd(waiting, next));
    });
}

SourcePtr DebounceFrame(SourcePtr source, Copy copy) {
    return FromFunction([source = std::move(source), copy](const SubscriberPtr& next) {
        const auto waiting = std::make_shared<Waiting>();
        Connect(
            source, next,
            [=, token = TokenOf(next)](const void* item) {
                // An item already held means that a wait is already running. Three items in one
                // frame start one wait, which delivers the third.
                const bool isFirst = !waiting->item;
                waiting->item = copy(item);
                if (isFirst) {
                    DeliverLatest(NextFrame(token), waiting, next).Forget();
                }
            },
            DeliverAndEnd(waiting, next));
    });
}

SourcePtr ThrottleFirst(SourcePtr source, double seconds) {
    return FromFunction([source = std::move(source), seconds](const SubscriberPtr& next) {
        const auto isClosed = std::make_shared<bool>(false);
        Connect(
            source, next,
            [=, token = TokenOf(next)](const void* item) {
                // Dropped items do not prolong the pause: with 1 second, items at 0, 0.4 and 1.2
                // let the first and the third through.
                if (!std::exchange(*isClosed, true)) {
                    // Started before the listener is called, so that an exception from it cannot
                    // leave the gate closed.
                    LiftLater(Delay(seconds, token), isClosed).Forget();
                    next->Item(item);
                }
            },
            [next](const std::exception_ptr& failure) { next->Finish(failure); });
    });
}

Task<> EndAsync(SourcePtr source, CancellationToken token) {
    // A token that is already cancelled throws before anything is subscribed to.
    token.ThrowIfCancelled();
    const TaskSource<> end;
    const Subscription cancelling = token.Register([end] { end.SetCancelled(); });
    const Subscription listening = Subscribe(
        source, [](const void*) {},
        [end](const std::exception_ptr& failure) {
            if (failure) {
                end.SetError(failure);
            } else {
                end.SetResult();
            }
        });
    // Both subscriptions live in the coroutine's frame across this wait. A source that ended
    // during `Subscribe` has already set the outcome.
    co_await end.Async();
}

std::exception_ptr NoElements() {
    return std::make_exception_ptr(NoElementsException());
}

}  // namespace Streams

Observable<Unit> EveryUpdate() {
    return Observable<Unit>(Streams::EveryFrame(FrameSlot::UpdateStream));
}

Observable<Unit> EveryLateUpdate() {
    return Observable<Unit>(Streams::EveryFrame(FrameSlot::LateStream));
}

// `component` is read at once for its lifetime token, so it must be neither null nor destroyed
// here.
Observable<Unit> EveryUpdateOf(const Component* component) {
    return Observable<Unit>(Streams::EveryFrameOf(component, FrameSlot::UpdateStream));
}

Observable<Unit> EveryLateUpdateOf(const Component* component) {
    return Observable<Unit>(Streams::EveryFrameOf(component, FrameSlot::LateStream));
}

Observable<Unit> Timer(double due) {
    // Without a period the loop returns after one tick, which ends the stream.
    return Observable<Unit>(Streams::Timer(due, std::nullopt));
}

Observable<Unit> Timer(double due, double period) {
    return Observable<Unit>(Streams::Timer(due, period));
}

}  // namespace Host
