/*
 * Builds streams out of other streams. Most operators return a source that holds a function, which
 * runs anew for each subscriber, so counters and flags are not shared between listeners. `Connect`
 * puts an inner subscriber between a source and `next`: its handlers hold `next`, and `next` keeps
 * the subscription to it, so items flow down and an end of `next` travels up. `SharedSource`
 * differs, with one hub and one upstream subscription for its current listeners. Attaching can
 * deliver or end at once, which is why the order of steps matters throughout.
 */
#include "host/objects/Object.h"
#include "host/streams/StreamCore.h"

namespace Host::Streams {
namespace {

class FunctionSource final : public Source {
public:
    explicit FunctionSource(std::function<void(const SubscriberPtr&)> attach) : m_attach(std::move(attach)) {}
    void Attach(const SubscriberPtr& subscriber) override { m_attach(subscriber); }

private:
    std::function<void(const SubscriberPtr&)> m_attach;
};

Subscriber::OnEnd HandOnEnd(const SubscriberPtr& next) {
    return [next](const std::exception_ptr& failure) { next->Finish(failure); };
}

/// One subscription to the source for all who listen, from the first who comes to the last who goes.
class SharedSource final : public Source, public std::enable_shared_from_this<SharedSource> {
public:
    explicit SharedSource(SourcePtr source) : m_source(std::move(source)) {}

    void Attach(const SubscriberPtr& subscriber) override {
        const bool isFirst = !m_hub;
        if (isFirst) {
            m_hub = std::make_shared<Hub>();
        }
        ++m_listenerCount;
        // Weak references, because the hub holds the subscriber and the subscriber keeps this
        // subscription; a strong one to the hub would close a ring.
        subscriber->Keep(Subscription([self = weak_from_this(), hub = std::weak_ptr(m_hub)] {
            if (const auto living = self.lock()) {
                living->Leave(hub.lock());
            }
        }));
        m_hub->Attach(subscriber);
        // Listening starts after the first subscriber is in the hub, so it also receives what the
        // source delivers during `Attach`. Later subscribers get what comes after them.
        if (isFirst) {
            Listen(m_hub);
        }
    }

private:
    void Listen(const std::shared_ptr<Hub>& hub) {
        // The source keeps this, and this the hub with its subscribers.
        const auto listener =
            std::make_shared<Subscriber>([self = shared_from_this(), hub](const void* item) { hub->Publish(item); },
                                         [self = shared_from_this(), hub](const std::exception_ptr& failure) {
                                             // Detaching the hub first lets a listener that
                                             // subscribes again from its end handler start a new
                                             // round with a new hub. The old subscribers' `Leave`
                                             // then no longer matches `m_hub`.
                                             self->Stop(hub);
                                             hub->Finish(failure);
                                         });
        // Set before `Attach`, since the source may end at once and `Stop` then clears it.
        m_listening = SubscriptionTo(listener);
        m_source->Attach(listener);
    }

    void Leave(const std::shared_ptr<Hub>& hub) {
        // A subscriber of an earlier round must not lower the count of the present one, hence the
        // comparison. With two listeners the count goes 2, 1, 0, and the second to leave stops the
        // source.
        if (hub && hub == m_hub && --m_listenerCount == 0) {
            Stop(hub);
        }
    }

    void Stop(const std::shared_ptr<Hub>& hub) {
        if (hub == m_hub) {
            m_hub = nullptr;
            m_listenerCount = 0;
            m_listening.End();
        }
    }

    SourcePtr m_source;
    std::shared_ptr<Hub> m_hub;  // empty while nobody listens
    Subscription m_listening;
    int m_listenerCount = 0;
};

}  // namespace

void Connect(const SourcePtr& source, const SubscriberPtr& next, Subscriber::OnItem onItem, Subscriber::OnEnd onEnd) {
    if (!next->IsOver()) {
        const auto subscriber = std::make_shared<Subscriber>(std::move(onItem), std::move(onEnd));
        // Kept before attaching, so that an item which ends `next` during `Attach` also ends this
        // subscriber.
        next->Keep(SubscriptionTo(subscriber));
        source->Attach(subscriber);
    }
}

SourcePtr FromFunction(std::function<void(const SubscriberPtr&)> attach) {
    return std::make_shared<FunctionSource>(std::move(attach));
}

SourcePtr Create(std::function<Subscription(const SubscriberPtr&)> function) {
    return FromFunction([function = std::move(function)](const SubscriberPtr& next) {
        try {
            // If `function` has already ended `next`, `Keep` ends the returned subscription at
            // once.
            next->Keep(function(next));
        } catch (...) {
            next->Finish(std::current_exception());
        }
    });
}

SourcePtr Through(SourcePtr source, Step step) {
    return FromFunction([source = std::move(source), step = std::move(step)](const SubscriberPtr& next) {
        // `own` is copied per subscriber, so a counter captured in `step` starts afresh for each.
        Connect(source, next, [next, own = step](const void* item) mutable { own(item, *next); }, HandOnEnd(next));
    });
}

SourcePtr Never() {
    static const SourcePtr never = FromFunction([](const SubscriberPtr&) {});
    return never;
}

SourcePtr Empty() {
    return FromFunction([](const SubscriberPtr& next) { next->Finish(); });
}

SourcePtr Return(ItemPtr item) {
    return FromFunction([item = std::move(item)](const SubscriberPtr& next) { next->LastItem(item.get()); });
}

SourcePtr StartWith(ItemPtr item, SourcePtr source) {
    return FromFunction([item = std::move(item), source = std::move(source)](const SubscriberPtr& next) {
        next->Item(item.get());
        // The listener may have left on the first item, as under `Take(1)`; the source is then not
        // subscribed to.
        if (!next->IsOver()) {
            source->Attach(next);
        }
    });
}

SourcePtr Merge(std::vector<SourcePtr> sources) {
    return FromFunction([sources = std::move(sources)](const SubscriberPtr& next) {
        // Starts at the full number, so a source that ends while the others are still being
        // connected does not end the merger. Three sources count 2, 1, 0 and finish at 0; a
        // failure finishes at once, and the remaining `Connect` calls do nothing.
        const auto running = std::make_shared<std::size_t>(sources.size());
        for (const auto& source : sources) {
            Connect(
                source, next, [next](const void* item) { next->Item(item); },
                [next, running](const std::exception_ptr& failure) {
                    if (--*running == 0 || failure) {
                        next->Finish(failure);
                    }
                });
        }
    });
}

SourcePtr Skip(SourcePtr source, int count) {
    return Through(std::move(source), [left = count](const void* item, Subscriber& next) mutable {
        if (left > 0) {
            --left;
        } else {
            next.Item(item);
        }
    });
}

SourcePtr SkipCurrent(SourcePtr source) {
    return FromFunction([source = std::move(source)](const SubscriberPtr& next) {
        // Stays false until `Connect` returns, which drops whatever the source delivers while
        // being subscribed to. An end in that time still passes.
        const auto isSubscribed = std::make_shared<bool>(false);
        Connect(
            source, next,
            [next, isSubscribed](const void* item) {
                if (*isSubscribed) {
                    next->Item(item);
                }
            },
            HandOnEnd(next));
        *isSubscribed = true;
    });
}

SourcePtr Take(SourcePtr source, int count) {
    if (count <= 0) {
        return Empty();
    }
    // With a count of 2, the first item lowers `left` to 1 and passes; the second lowers it to 0
    // and brings the end along. Counting down before the call keeps the limit when the listener
    // causes a further item.
    return Through(std::move(source), [left = count](const void* item, Subscriber& next) mutable {
        if (left > 1) {
            --left;
            next.Item(item);
        } else if (left == 1) {
            --left;
            next.LastItem(item);
        }
    });
}

SourcePtr TakeUntil(SourcePtr source, SourcePtr signal) {
    return FromFunction([source = std::move(source), signal = std::move(signal)](const SubscriberPtr& next) {
        // The signal comes first: if it fires at once, the source is never attached. Its ordinary
        // end changes nothing, but its failure ends the stream.
        Connect(
            signal, next, [next](const void*) { next->Finish(); },
            [next](const std::exception_ptr& failure) {
                if (failure) {
                    next->Finish(failure);
                }
            });
        if (!next->IsOver()) {
            source->Attach(next);
        }
    });
}

SourcePtr TakeUntilDestroyed(SourcePtr source, const Object* owner) {
    // `owner` is read here, when the stream is built, and not on subscription. It must therefore
    // be alive at this point; later its lifetime token stands in for it.
    return FromFunction([source = std::move(source), life = owner->Lifetime()](const SubscriberPtr& next) {
        next->Keep(life.Register([next] { next->Finish(); }));
        if (!next->IsOver()) {
            source->Attach(next);
        }
    });
}

SourcePtr Share(SourcePtr source) {
    return std::make_shared<SharedSource>(std::move(source));
}

}  // namespace Host::Streams
