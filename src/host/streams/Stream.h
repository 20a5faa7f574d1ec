// Events and values that others can follow. A class keeps the source private and hands out the stream:
//
//     Host::Observable<int> ScoredAsObservable() const { return m_scored; }       // a Host::Subject<int>
//     Host::ReadOnlyValue<bool> IsOpen() const { return m_isOpen; }               // a Host::ReactiveValue<bool>
//
// A subscription lasts for as long as its owner lives, or for as long as it is held:
//
//     door.IsOpen().Where([](bool isOpen) { return isOpen; }).Subscribe([this] { Greet(); }).AddTo(this);
//     m_scoring = board.ScoredAsObservable().Subscribe([this](int points) { Add(points); });
//
// A stream publishes items, then at most one end: completed or failed. Each item is delivered inside the publishing
// call, in the order of subscription, to those who were subscribed when it was published and still are. An item that is
// published during a delivery reaches everybody before that delivery continues. If a listener throws, the others still
// receive the item, then the exception leaves the publishing call. A source may be destroyed during its own delivery,
// which is still completed; after that its listeners hear nothing more, not even an end.
//
// A listener takes the item as its parameter, or has none. `Unit` is the item of streams that carry no data.
//
// TimeStreams.h has streams of frames, timers and watched values, and Messages.h connects classes that do not know
// each other.
#pragma once

#include "host/frame/Task.h"
#include "host/streams/StreamCore.h"

#include <concepts>
#include <functional>
#include <memory>
#include <optional>
#include <type_traits>
#include <utility>

namespace Host {

struct Unit {
    friend bool operator==(Unit, Unit) = default;
};

template <class T>
class Emitter;

/// A stream that can be subscribed to. Copies follow the same source; a default-constructed one never publishes
/// anything.
template <class T>
class Observable {
public:
    using Item = T;

    Observable() : m_source(Streams::Never()) {}
    explicit Observable(Streams::SourcePtr source) : m_source(std::move(source)) {}

    /// Calls `onItem` for each item and `onEnd` at the end. `onEnd` may take the failure, which is empty if the stream
    /// completed. Without such an `onEnd`, a failure is logged.
    template <class OnItem, class OnEnd = std::nullptr_t>
    Subscription Subscribe(OnItem onItem, OnEnd onEnd = {}) const;

    // ---- Streams made from this one. They do nothing until somebody subscribes; each subscription starts afresh ----

    /// Only the items for which `test` returns true.
    template <class Test>
    Observable Where(Test test) const;

    /// The results of calling `convert` with each item.
    template <class Convert>
    auto Select(Convert convert) const;

    Observable<Unit> AsUnit() const;

    /// The items of all these streams, as they come. Completes when the last of the streams completes.
    template <class... Others>
    Observable Merge(const Others&... others) const;

    /// Publishes `item` first, then the items of this stream.
    Observable StartWith(T item) const;

    /// All but the first `count` items.
    Observable Skip(int count) const { return Observable(Streams::Skip(m_source, count)); }

    /// Leaves out the items that are published inside `Subscribe`, such as a current value.
    Observable SkipCurrent() const { return Observable(Streams::SkipCurrent(m_source)); }

    /// The first `count` items.
    Observable Take(int count) const { return Observable(Streams::Take(m_source, count)); }

    /// Completes at the first item for which `test` returns false, without publishing that item.
    template <class Test>
    Observable TakeWhile(Test test) const;

    /// Completes when `signal` publishes its first item.
    template <class U>
    Observable TakeUntil(const Observable<U>& signal) const {
        return Observable(Streams::TakeUntil(m_source, signal.m_source));
    }

    /// Completes when `owner` is destroyed.
    Observable TakeUntilDestroyed(const Object* owner) const {
        return Observable(Streams::TakeUntilDestroyed(m_source, owner));
    }

    /// Only the items that differ from the item before.
    Observable Changes() const;

    /// All listeners share one subscription to this stream, which lasts from the first listener to the last. Later
    /// listeners receive only later items.
    Observable Share() const { return Observable(Streams::Share(m_source)); }

    /// After each failure, waits `seconds` and subscribes again. The failure itself is dropped.
    Observable Retry(double seconds) const { return Observable(Streams::Retry(m_source, seconds)); }

    // ---- Waiting. These publish at the point `Update`, in the order in which their waits began ----

    /// Publishes each item, and the end, `count` frames later.
    Observable DelayFrames(int count) const { return Observable(Streams::DelayFrames(m_source, count, Copy)); }

    /// Publishes an item only after no other has come for `seconds`.
    Observable Debounce(double seconds) const { return Observable(Streams::Debounce(m_source, seconds, Copy)); }

    /// Publishes at most one item in each frame: the latest one, in the frame after the first one came.
    Observable DebounceFrame() const { return Observable(Streams::DebounceFrame(m_source, Copy)); }

    /// After each published item, drops all others for `seconds`.
    Observable ThrottleFirst(double seconds) const { return Observable(Streams::ThrottleFirst(m_source, seconds)); }

    // ---- As tasks, which end inside the publishing call. They are cancelled if their token fires first ----

    /// Waits for the first item. Fails with `NoElementsException` if the stream completes without one.
    Task<T> FirstAsync(CancellationToken token = {}) const { return FirstAsync(*this, std::nullopt, std::move(token)); }

    /// Waits for the first item. Returns `other` if the stream completes without one.
    Task<T> FirstOrAsync(T other, CancellationToken token = {}) const {
        return FirstAsync(*this, std::move(other), std::move(token));
    }

    /// Waits until the stream completes. Fails if the stream fails.
    Task<> EndAsync(CancellationToken token = {}) const { return Streams::EndAsync(m_source, std::move(token)); }

    // ---- New streams ----

    static Observable Never() { return {}; }
    static Observable Empty() { return Observable(Streams::Empty()); }
    static Observable Return(T item) { return Observable(Streams::Return(std::make_shared<const T>(std::move(item)))); }

    /// Calls `function` with an `Emitter<T>` for each subscriber. It may return a `Subscription` or a clean-up
    /// function, which ends, or is called, when that subscriber goes. An exception becomes the failure of the stream.
    template <class F>
    static Observable Create(F function);

    /// Runs a task for each subscriber: `Task<> function(Emitter<T>, CancellationToken)`. Ending the subscription
    /// cancels the task; when the task ends, so does the stream.
    template <class F>
    static Observable FromLoop(F function);

protected:
    template <class U>
    friend class Observable;

    static Streams::ItemPtr Copy(const void* item) { return std::make_shared<const T>(*static_cast<const T*>(item)); }
    static Task<T> FirstAsync(Observable stream, std::optional<T> other, CancellationToken token);

    Streams::SourcePtr m_source;
};

/// The publishing end of a stream made by `Observable<T>::Create`. Does nothing once its subscriber has gone.
template <class T>
class Emitter {
public:
    explicit Emitter(Streams::SubscriberPtr subscriber) : m_subscriber(std::move(subscriber)) {}

    // The copies keep the subscriber for the length of the call, in which this emitter may go.
    void Publish(const T& item) const { Streams::SubscriberPtr(m_subscriber)->Item(&item); }
    void Complete() const { Streams::SubscriberPtr(m_subscriber)->Finish(); }
    void Fail(const std::exception_ptr& failure) const { Streams::SubscriberPtr(m_subscriber)->Finish(failure); }
    bool IsOver() const { return m_subscriber->IsOver(); }

private:
    Streams::SubscriberPtr m_subscriber;
};

/// An event that its owner publishes. Whoever subscribes after its end receives the end at once.
template <class T>
class Subject : public Observable<T> {
public:
    Subject() : Observable<T>(std::make_shared<Streams::Hub>()) {}
    Subject(Subject&&) noexcept = default;
    Subject& operator=(Subject&&) noexcept = default;

    void Publish(T item) { Hub().Publish(&item); }
    void Publish()
        requires std::same_as<T, Unit>
    {
        Publish(Unit());
    }

    void Complete() { Hub().Finish(); }
    void Fail(const std::exception_ptr& failure) { Hub().Finish(failure); }

    bool HasSubscribers() const { return Hub().HasSubscribers(); }

private:
    Streams::Hub& Hub() const { return static_cast<Streams::Hub&>(*this->m_source); }
};

/// A value that others can read and follow. Subscribers receive the current value at once, then each change.
template <class T>
class ReadOnlyValue : public Observable<T> {
public:
    const T& Value() const { return Hub().value; }

protected:
    struct ValueHub final : Streams::Hub {
        explicit ValueHub(T start) : value(std::move(start)) {}
        void Attach(const Streams::SubscriberPtr& subscriber) override;
        T value;
    };

    explicit ReadOnlyValue(T start) : Observable<T>(std::make_shared<ValueHub>(std::move(start))) {}
    ValueHub& Hub() const { return static_cast<ValueHub&>(*this->m_source); }
};

/// The owner's side of a `ReadOnlyValue`. If a listener sets a newer value during a delivery, the old one is not
/// delivered further.
template <class T>
class ReactiveValue : public ReadOnlyValue<T> {
public:
    explicit ReactiveValue(T start = {}) : ReadOnlyValue<T>(std::move(start)) {}
    ReactiveValue(ReactiveValue&&) noexcept = default;
    ReactiveValue& operator=(ReactiveValue&&) noexcept = default;

    /// Sets the value. Publishes it only if it has changed.
    void Set(T value) {
        if (!(this->Value() == value)) {
            SetForced(std::move(value));
        }
    }

    /// Sets the value and publishes it even if it has not changed.
    void SetForced(T value);

    ReadOnlyValue<T> ReadOnly() const { return *this; }

    /// Completes the stream. The value can still be read and set, but changes are no longer published.
    void Dispose() { this->Hub().Finish(); }
};

/// An event that happens once. Whoever subscribes during its delivery or later receives the item and the end at once.
template <class T>
class OneShot : public Observable<T> {
public:
    OneShot() : Observable<T>(std::make_shared<Streams::OneShotHub>()) {}
    OneShot(OneShot&&) noexcept = default;
    OneShot& operator=(OneShot&&) noexcept = default;

    void Fire(T item = {}) {
        Record(std::move(item));
        Complete();
    }

    /// Keeps the item back until `Complete()`. Nobody receives it before.
    void Record(T item = {}) { Hub().Record(std::make_shared<const T>(std::move(item))); }

    /// Publishes the recorded item, if there is one, and the end.
    void Complete() { Hub().Complete(); }

private:
    Streams::OneShotHub& Hub() const { return static_cast<Streams::OneShotHub&>(*this->m_source); }
};

// ------------------------------------------------------------------------------------------------------------------

namespace Streams {

/// Calls a function with the item, or without it if the function takes none.
template <class T, class F>
decltype(auto) Call(F& function, const void* item) {
    if constexpr (std::invocable<F&, const T&>) {
        return function(*static_cast<const T*>(item));
    } else {
        return function();
    }
}

template <class F>
Subscriber::OnEnd EndFunction(F onEnd) {
    if constexpr (std::same_as<F, std::nullptr_t>) {
        return LogFailure;
    } else if constexpr (std::invocable<F&, const std::exception_ptr&>) {
        return onEnd;
    } else {
        return [onEnd = std::move(onEnd)](const std::exception_ptr& failure) mutable {
            LogFailure(failure);
            onEnd();
        };
    }
}

}  // namespace Streams

template <class T>
template <class OnItem, class OnEnd>
Subscription Observable<T>::Subscribe(OnItem onItem, OnEnd onEnd) const {
    return Streams::Subscribe(
        m_source, [onItem = std::move(onItem)](const void* item) mutable { Streams::Call<T>(onItem, item); },
        Streams::EndFunction(std::move(onEnd)));
}

template <class T>
template <class Test>
Observable<T> Observable<T>::Where(Test test) const {
    return Observable(
        Streams::Through(m_source, [test = std::move(test)](const void* item, Streams::Subscriber& next) mutable {
            if (Streams::Call<T>(test, item)) {
                next.Item(item);
            }
        }));
}

template <class T>
template <class Convert>
auto Observable<T>::Select(Convert convert) const {
    using Result = std::decay_t<decltype(Streams::Call<T>(convert, nullptr))>;
    return Observable<Result>(
        Streams::Through(m_source, [convert = std::move(convert)](const void* item, Streams::Subscriber& next) mutable {
            const Result result = Streams::Call<T>(convert, item);
            next.Item(&result);
        }));
}

template <class T>
Observable<Unit> Observable<T>::AsUnit() const {
    return Select([] { return Unit(); });
}

template <class T>
template <class... Others>
Observable<T> Observable<T>::Merge(const Others&... others) const {
    return Observable(Streams::Merge({m_source, static_cast<const Observable&>(others).m_source...}));
}

template <class T>
Observable<T> Observable<T>::StartWith(T item) const {
    return Observable(Streams::StartWith(std::make_shared<const T>(std::move(item)), m_source));
}

template <class T>
template <class Test>
Observable<T> Observable<T>::TakeWhile(Test test) const {
    return Observable(
        Streams::Through(m_source, [test = std::move(test)](const void* item, Streams::Subscriber& next) mutable {
            if (Streams::Call<T>(test, item)) {
                next.Item(item);
            } else {
                next.Finish();
            }
        }));
}

template <class T>
Observable<T> Observable<T>::Changes() const {
    return Observable(
        Streams::Through(m_source, [last = std::optional<T>()](const void* item, Streams::Subscriber& next) mutable {
            const T& current = *static_cast<const T*>(item);
            if (!last || !(*last == current)) {
                last = current;
                next.Item(item);
            }
        }));
}

template <class T>
template <class F>
Observable<T> Observable<T>::Create(F function) {
    return Observable(Streams::Create([function = std::move(function)](const Streams::SubscriberPtr& subscriber) {
        const Emitter<T> emitter(subscriber);
        if constexpr (std::is_void_v<decltype(function(emitter))>) {
            function(emitter);
            return Subscription();
        } else {
            return Subscription(function(emitter));
        }
    }));
}

template <class T>
template <class F>
Observable<T> Observable<T>::FromLoop(F function) {
    return Observable(Streams::FromLoop(
        [function = std::move(function)](const Streams::SubscriberPtr& subscriber, CancellationToken token) {
            return function(Emitter<T>(subscriber), std::move(token));
        }));
}

template <class T>
Task<T> Observable<T>::FirstAsync(Observable stream, std::optional<T> other, CancellationToken token) {
    token.ThrowIfCancelled();
    const TaskSource<T> first;
    const Subscription cancelling = token.Register([first] { first.SetCancelled(); });
    const Subscription listening =
        stream.Subscribe([first](const T& item) { first.SetResult(item); },
                         [first, other = std::move(other)](const std::exception_ptr& failure) {
                             if (other && !failure) {
                                 first.SetResult(*other);
                             } else {
                                 first.SetError(failure ? failure : Streams::NoElements());
                             }
                         });
    co_return co_await first.Async();
}

template <class T>
void ReadOnlyValue<T>::ValueHub::Attach(const Streams::SubscriberPtr& subscriber) {
    Streams::Hub::Attach(subscriber);
    if (!IsFinished()) {
        const T current = value;
        subscriber->Item(&current);
    }
}

template <class T>
void ReactiveValue<T>::SetForced(T value) {
    this->Hub().value = value;
    this->Hub().PublishLatest(&value);
}

}  // namespace Host
