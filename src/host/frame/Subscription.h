// Keeps something registered until it is ended: a listener, a callback on a token, a function in the frame.
//
//     door.OpenedAsObservable().Subscribe(...).AddTo(this);       // lives as long as this object
//     m_listening = door.OpenedAsObservable().Subscribe(...);     // lives until it is replaced, ended or dropped
#pragma once

#include <functional>
#include <memory>
#include <vector>

namespace Host {

class Object;
class SubscriptionGroup;

class [[nodiscard]] Subscription {
public:
    /// The registration behind a subscription. Only the sources of subscriptions derive from it.
    class Link {
    public:
        virtual ~Link() = default;
        virtual void End() = 0;
        virtual bool IsOver() const = 0;

        /// Called by `AddTo(owner)`. A link that runs code of the owner keeps the owner's memory alive while it does.
        virtual void SetOwner(const Object*) {}
    };

    Subscription() = default;
    explicit Subscription(std::shared_ptr<Link> link) : m_link(std::move(link)) {}

    /// Creates a subscription that calls `end` once, when it ends.
    explicit Subscription(std::move_only_function<void()> end);

    Subscription(Subscription&&) noexcept = default;
    Subscription& operator=(Subscription&& other) noexcept;
    ~Subscription() { End(); }

    /// Ends the subscription now. A second call does nothing.
    void End();

    /// Whether the subscription was ended, or its source has ended by itself.
    bool IsOver() const { return !m_link || m_link->IsOver(); }

    /// Hands the subscription over to an owner. It ends when the owner is destroyed, or with the group.
    void AddTo(Object* owner) &&;
    void AddTo(SubscriptionGroup& group) &&;

private:
    std::shared_ptr<Link> m_link;
};

/// Several subscriptions that end together: with the group, or at `Clear`.
class SubscriptionGroup {
public:
    void Add(Subscription subscription);
    void Clear();

private:
    std::vector<Subscription> m_subscriptions;
    std::size_t m_sweepAt = 16;
};

}  // namespace Host
