// What streams are made of, apart from the types of their items: compiled once for all of them. Stream.h puts the types
// around it; nobody else needs this header.
//
// An item travels as a pointer that is good for the length of the call. Whoever can still deliver to a subscriber holds
// it by `shared_ptr`, and the subscription only names it, so a whole chain goes when its source goes.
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

/// An item that is kept for later.
using ItemPtr = std::shared_ptr<const void>;

/// Hears a stream: at the end of a chain, or inside it, handing on to the next one.
class Subscriber {
public:
    using OnItem = std::move_only_function<void(const void* item)>;
    using OnEnd = std::move_only_function<void(const std::exception_ptr& failure)>;

    Subscriber(OnItem onItem, OnEnd onEnd) : m_onItem(std::move(onItem)), m_onEnd(std::move(onEnd)) {}

    /// These do nothing once it is over.
    void Item(const void* item);
    void Finish(const std::exception_ptr& failure = {});

    /// Both, the end also when the item's handler fails.
    void LastItem(const void* item);

    /// Ends it without a word to its listener.
    void End();
    bool IsOver() const { return m_isOver; }

    /// Ends `subscription` together with this, at once if this is over.
    void Keep(Subscription subscription);

    /// Pins this object's memory while the listener runs. It ends this subscription at its own end.
    void SetOwner(const Object* owner);

private:
    class Running;
    void BeOver();

    OnItem m_onItem;
    OnEnd m_onEnd;
    SubscriptionGroup m_kept;
    const Object* m_owner = nullptr;
    std::shared_ptr<const Object> m_pin;  // of the owner, from the end on until the last call has returned
    int m_runningCalls = 0;
    bool m_pinsInEachCall = false;
    bool m_isOver = false;
};

using SubscriberPtr = std::shared_ptr<Subscriber>;

/// What a caller holds of a subscriber.
Subscription SubscriptionTo(const SubscriberPtr& subscriber);

/// For failures that no listener takes. Does nothing without one.
void LogFailure(const std::exception_ptr& failure);

class Source {
public:
    virtual ~Source() = default;

    /// Begins to deliver to a subscriber that is not over.
    virtual void Attach(const SubscriberPtr& subscriber) = 0;
};

using SourcePtr = std::shared_ptr<Source>;

/// Delivers what is published to all who listen.
class Hub : public Source, public std::enable_shared_from_this<Hub> {
public:
    /// Gives the end at once when there was one.
    void Attach(const SubscriberPtr& subscriber) override;

    void Publish(const void* item) { Deliver(item, false); }

    /// Stops as soon as something newer was published.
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

/// Answers those who come after the one item, too.
class OneShotHub final : public Hub {
public:
    void Attach(const SubscriberPtr& subscriber) override;

    /// Keeps an item back until `Complete()`. A later one replaces it.
    void Record(ItemPtr item);
    void Complete();

private:
    ItemPtr m_item;
    bool m_isComplete = false;
};

/// Subscribes to `source` on behalf of `next`, together with which this subscription ends.
void Connect(const SourcePtr& source, const SubscriberPtr& next, Subscriber::OnItem onItem, Subscriber::OnEnd onEnd);

/// Handles an item on its way to the next subscriber. Each subscription has a copy of its own.
using Step = std::function<void(const void* item, Subscriber& next)>;

Subscription Subscribe(const SourcePtr& source, Subscriber::OnItem onItem, Subscriber::OnEnd onEnd);

SourcePtr FromFunction(std::function<void(const SubscriberPtr&)> attach);

/// A source whose function may fail, and returns what ends with its subscriber.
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

/// Makes an item that can be kept.
using Copy = ItemPtr (*)(const void* item);

/// Runs a task for each subscriber, whose end cancels it.
SourcePtr FromLoop(std::function<Task<>(const SubscriberPtr&, CancellationToken)> loop);

/// `read` gives the value when it differs from the last one, which is null at first.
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
