/*
 * Hands items and ends from a hub to its listeners, and lets either side leave in the middle of a
 * call. A hub walks its subscribers and calls `Item` or `Finish` on them; a subscriber that is
 * over ignores both. Leaving has two stages: `BeOver` raises the flag and ends the kept
 * subscriptions at once, while the handlers are freed when the outermost `Running` guard goes. The
 * hub treats its list alike and erases nobody while a delivery runs. What a listener throws is
 * rethrown after the others were served.
 */
#include "host/streams/StreamCore.h"

#include "host/base/FirstFailure.h"
#include "host/base/Log.h"
#include "host/frame/MainThread.h"
#include "host/objects/SceneObject.h"

namespace Host::Streams {
namespace {

class SubscriberLink final : public Subscription::Link {
public:
    explicit SubscriberLink(const SubscriberPtr& subscriber) : m_subscriber(subscriber) {}

    void End() override {
        if (const auto subscriber = m_subscriber.lock()) {
            subscriber->End();
        }
    }
    bool IsOver() const override {
        const auto subscriber = m_subscriber.lock();
        return !subscriber || subscriber->IsOver();
    }
    void SetOwner(const Object* owner) override {
        if (const auto subscriber = m_subscriber.lock()) {
            subscriber->SetOwner(owner);
        }
    }

private:
    std::weak_ptr<Subscriber> m_subscriber;
};

}  // namespace

// Around every call of a listener: keeps its owner's memory, and frees the listener's functions once they are over and
// have returned.
class Subscriber::Running {
public:
    explicit Running(Subscriber& subscriber)
        : m_subscriber(subscriber), m_owner(subscriber.m_pinsInEachCall ? PinOf(*subscriber.m_owner) : nullptr) {
        ++m_subscriber.m_runningCalls;
    }
    Running(const Running&) = delete;
    Running& operator=(const Running&) = delete;
    // A handler may end its own subscription: `Item` counts 1, the nested `End` 2, and its guard
    // goes back to 1 and frees nothing. The outer guard reaches 0 and frees the handlers, which
    // have returned by then.
    ~Running() {
        if (--m_subscriber.m_runningCalls == 0 && m_subscriber.m_isOver) {
            // Locals die in reverse order, so the handlers and their captures go before the pin on
            // the owner.
            const Pin pin = std::exchange(m_subscriber.m_pin, nullptr);
            const auto onItem = std::exchange(m_subscriber.m_onItem, nullptr);
            const auto onEnd = std::exchange(m_subscriber.m_onEnd, nullptr);
        }
    }

private:
    Subscriber& m_subscriber;
    const Pin m_owner;
};

void Subscriber::Item(const void* item) {
    if (!m_isOver) {
        const Running running(*this);
        m_onItem(item);
    }
}

void Subscriber::Finish(const std::exception_ptr& failure) {
    if (!m_isOver) {
        const Running running(*this);
        // Over before the listener hears of it, so an item or a second end caused by `m_onEnd` is
        // ignored.
        BeOver();
        m_onEnd(failure);
    }
}

void Subscriber::LastItem(const void* item) {
    FirstFailure failure;
    failure.Catch([&] { Item(item); });
    failure.Catch([&] { Finish(); });
    failure.Rethrow();
}

void Subscriber::End() {
    if (!m_isOver) {
        // With no call running, this guard alone takes the count from 1 to 0 and so frees the
        // handlers here.
        const Running running(*this);
        BeOver();
    }
}

// From here on nobody tells of the owner's end any more.
void Subscriber::BeOver() {
    m_isOver = true;
    m_pin = m_owner ? PinOf(*m_owner) : nullptr;
    m_kept.Clear();
}

// Whatever belongs to a scene is ended before its memory goes, and that ends this: early enough to pin it. Others may
// go without an end.
void Subscriber::SetOwner(const Object* owner) {
    m_owner = owner;
    m_pinsInEachCall = owner && !dynamic_cast<const Component*>(owner) && !dynamic_cast<const SceneObject*>(owner);
}

void Subscriber::Keep(Subscription subscription) {
    if (!m_isOver) {
        m_kept.Add(std::move(subscription));
    }
}

Subscription SubscriptionTo(const SubscriberPtr& subscriber) {
    return Subscription(std::make_shared<SubscriberLink>(subscriber));
}

Subscription Subscribe(const SourcePtr& source, Subscriber::OnItem onItem, Subscriber::OnEnd onEnd) {
    AssertMainThread();
    const auto subscriber = std::make_shared<Subscriber>(std::move(onItem), std::move(onEnd));
    // Made before `Attach`, which may already deliver and end. It holds the subscriber weakly; if
    // the source keeps no reference, it simply reads as over.
    Subscription subscription = SubscriptionTo(subscriber);
    source->Attach(subscriber);
    return subscription;
}

void LogFailure(const std::exception_ptr& failure) {
    if (failure) {
        Log::Exception(failure);
    }
}

void Hub::Attach(const SubscriberPtr& subscriber) {
    if (m_isFinished) {
        subscriber->Finish(m_failure);
        return;
    }
    // Sweeping at doubled sizes keeps the cost per subscriber low. At 8 entries of which 5
    // survive, the next sweep comes at 10. It must not run during a delivery, because `Serve`
    // walks by index.
    if (m_subscribers.size() >= m_sweepAt && m_deliveries == 0) {
        Sweep();
        m_sweepAt = std::max<std::size_t>(8, 2 * m_subscribers.size());
    }
    m_subscribers.push_back(subscriber);
}

void Hub::Deliver(const void* item, bool onlyLatest) {
    if (m_isFinished) {
        return;
    }
    const auto publication = ++m_published;
    Serve([&](Subscriber& subscriber) {
        // If the first listener answers item 5 by publishing 6, the second receives 6 in the
        // nested delivery, and the outer one then skips it: 5 is no longer `m_published`.
        if (!onlyLatest || publication == m_published) {
            subscriber.Item(item);
        }
    });
}

void Hub::Finish(const std::exception_ptr& failure) {
    if (!m_isFinished) {
        m_isFinished = true;
        m_failure = failure;
        Serve([&](Subscriber& subscriber) { subscriber.Finish(failure); });
    }
}

// Serves those who are here now. Subscribers that go meanwhile keep their places until the outermost delivery ends.
template <class F>
void Hub::Serve(F serve) {
    AssertMainThread();
    const auto self = shared_from_this();  // a subscriber may drop the last owner
    // Those who attach during the delivery land behind `count` and are not served. Indices stay
    // valid when that push reallocates the vector; iterators would not.
    const std::size_t count = m_subscribers.size();
    FirstFailure failure;
    ++m_deliveries;
    for (std::size_t i = 0; i < count; ++i) {
        failure.Catch([&] { serve(*m_subscribers[i]); });
    }
    if (--m_deliveries == 0) {
        Sweep();
    }
    failure.Rethrow();
}

bool Hub::HasSubscribers() const {
    return std::ranges::any_of(m_subscribers, [](const auto& each) { return !each->IsOver(); });
}

void Hub::Sweep() {
    std::erase_if(m_subscribers, [](const auto& each) { return each->IsOver(); });
}

void OneShotHub::Attach(const SubscriberPtr& subscriber) {
    if (m_isComplete && m_item) {
        subscriber->LastItem(m_item.get());
    } else {
        Hub::Attach(subscriber);
    }
}

void OneShotHub::Record(ItemPtr item) {
    if (!m_isComplete) {
        m_item = std::move(item);
    }
}

void OneShotHub::Complete() {
    // Set before publishing, so that whoever subscribes from a handler gets the item directly from
    // `Attach`.
    if (std::exchange(m_isComplete, true)) {
        return;
    }
    FirstFailure failure;
    if (m_item) {
        failure.Catch([&] { Publish(m_item.get()); });
    }
    failure.Catch([&] { Finish(); });
    failure.Rethrow();
}

}  // namespace Host::Streams
