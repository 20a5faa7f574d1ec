// The parts of streams that do not depend on the type of their items, so they are compiled only once. Stream.h adds the
// types; nothing else needs this header.
//
// An item is passed as a pointer that is valid for the length of the call. A source holds its subscribers by
// `shared_ptr`, and a subscription only refers to them, so a whole chain is freed when its source is.
#pragma once

#include "host/frame/FramePoint.h"
#include "host/frame/Task.h"

#include <cstdint>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

namespace Host {
class Component;
enum class FrameSlot;
}  // namespace Host

namespace Host::Streams {

/// An item that is kept for later delivery.
using ItemPtr = std::shared_ptr<const void>;

/// Receives the items and the end of a stream, for a listener or for the next stream of a chain.
class Subscriber {
public:
    using OnItem = std::move_only_function<void(const void* item)>;
    using OnEnd = std::move_only_function<void(const std::exception_ptr& failure)>;

    Subscriber(OnItem onItem, OnEnd onEnd) : m_onItem(std::move(onItem)), m_onEnd(std::move(onEnd)) {}

    /// These do nothing once the subscription is over.
    void Item(const void* item);
    void Finish(const std::exception_ptr& failure = {});

    /// Delivers the item and then the end, even if the item's handler throws.
    void LastItem(const void* item);

    /// Ends the subscription without telling the listener.
    void End();
    bool IsOver() const { return m_isOver; }

    /// Ends `subscription` together with this one, or at once if this one is over.
    void Keep(Subscription subscription);

    /// Keeps the memory of `owner` while the listener runs. The owner ends this subscription when it is destroyed.
    void SetOwner(const Object* owner);

private:
    class Running;
    void BeOver();

    OnItem m_onItem;
    OnEnd m_onEnd;
    SubscriptionGroup m_kept;
    const Object* m_owner = nullptr;
    std::shared_ptr<const Object> m_pin;  // of the owner, from this subscription's end until the last call has returned
    int m_runningCalls = 0;
    bool m_pinsInEachCall = false;
    bool m_isOver = false;
};

using SubscriberPtr = std::shared_ptr<Subscriber>;

/// Returns the subscription that its caller holds.
Subscription SubscriptionTo(const SubscriberPtr& subscriber);

/// Logs a failure that no listener takes. Does nothing if it is empty.
void LogFailure(const std::exception_ptr& failure);

class Source {
public:
    virtual ~Source() = default;

    /// Begins to deliver to a subscriber that is not over.
    virtual void Attach(const SubscriberPtr& subscriber) = 0;
};

using SourcePtr = std::shared_ptr<Source>;

/// Delivers each published item to all subscribers.
class Hub : public Source, public std::enable_shared_from_this<Hub> {
public:
    /// Adds a subscriber. If the stream has already ended, the subscriber receives the end at once.
    void Attach(const SubscriberPtr& subscriber) override;

    void Publish(const void* item) { Deliver(item, false); }

    /// Publishes an item, but stops delivering it as soon as a newer one was published.
    void PublishLatest(const void* item) { Deliver(item, true); }

    void Finish(const std::exception_ptr& failure = {});
    bool IsFinished() const { return m_isFinished; }
    bool HasSubscribers() const;

private:
    void Deliver(const void* item, bool onlyLatest);
    template <class F>
    void Serve(F serve);
    void Sweep();

    std::vector<SubscriberPtr> m_subscribers;
    std::size_t m_sweepAt = 8;
    std::uint64_t m_published = 0;
    std::exception_ptr m_failure;
    int m_deliveries = 0;
    bool m_isFinished = false;
};

/// Also delivers its one item to those who subscribe later.
class OneShotHub final : public Hub {
public:
    void Attach(const SubscriberPtr& subscriber) override;

    /// Keeps an item back until `Complete()`. A later call replaces it.
    void Record(ItemPtr item);
    void Complete();

private:
    ItemPtr m_item;
    bool m_isComplete = false;
};

/// Subscribes to `source` on behalf of `next`. The subscription ends together with `next`.
void Connect(const SourcePtr& source, const SubscriberPtr& next, Subscriber::OnItem onItem, Subscriber::OnEnd onEnd);

/// Handles an item on its way to the next subscriber. Each subscription has its own copy of the function.
using Step = std::function<void(const void* item, Subscriber& next)>;

Subscription Subscribe(const SourcePtr& source, Subscriber::OnItem onItem, Subscriber::OnEnd onEnd);

SourcePtr FromFunction(std::function<void(const SubscriberPtr&)> attach);

/// Calls `function` for each subscriber. What it returns ends with that subscriber; an exception becomes the stream's
/// failure.
SourcePtr Create(std::function<Subscription(const SubscriberPtr&)> function);

SourcePtr Through(SourcePtr source, Step step);

SourcePtr Never();
SourcePtr Empty();
SourcePtr Return(ItemPtr item);
SourcePtr StartWith(ItemPtr item, SourcePtr source);
SourcePtr Merge(std::vector<SourcePtr> sources);
SourcePtr Skip(SourcePtr source, int count);
SourcePtr SkipCurrent(SourcePtr source);
SourcePtr Take(SourcePtr source, int count);
SourcePtr TakeUntil(SourcePtr source, SourcePtr signal);
SourcePtr TakeUntilDestroyed(SourcePtr source, const Object* owner);
SourcePtr Share(SourcePtr source);

// ---- In time ----

/// Copies an item, so that it can be kept.
using Copy = ItemPtr (*)(const void* item);

/// Runs a task for each subscriber, and cancels it when that subscriber goes.
SourcePtr FromLoop(std::function<Task<>(const SubscriberPtr&, CancellationToken)> loop);

/// `read` is called once in each frame with the last value, which is null at first. It returns the new value, or null
/// if it has not changed.
SourcePtr Watch(std::function<ItemPtr(const void* last)> read, FramePoint point);

SourcePtr EveryFrame(FrameSlot slot);
SourcePtr EveryFrameOf(const Component* component, FrameSlot slot);
SourcePtr Timer(double due, std::optional<double> period);

SourcePtr Retry(SourcePtr source, double seconds);
SourcePtr DelayFrames(SourcePtr source, int count, Copy copy);
SourcePtr Debounce(SourcePtr source, double seconds, Copy copy);
SourcePtr DebounceFrame(SourcePtr source, Copy copy);
SourcePtr ThrottleFirst(SourcePtr source, double seconds);

Task<> EndAsync(SourcePtr source, CancellationToken token);
std::exception_ptr NoElements();

}  // namespace Host::Streams
