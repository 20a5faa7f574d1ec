// The state that a cancellation source shares with its tokens. Only the host's own sources include this.
#pragma once

#include "host/frame/Cancellation.h"

#include <atomic>
#include <list>
#include <vector>

namespace Host {

class CancellationToken::State : public std::enable_shared_from_this<State> {
public:
    State() = default;
    State(const State&) = delete;
    State& operator=(const State&) = delete;
    ~State();

    bool IsCancelled() const noexcept { return m_isCancelled.load(std::memory_order_acquire); }
    bool IsCancelling() const noexcept { return m_isCancelling; }

    Subscription Register(std::move_only_function<void()> function);

    /// Keeps a subscription until the token fires, and ends it then.
    void Keep(Subscription subscription);

    /// Ends the kept subscriptions without a cancellation.
    void EndKept();

    void Cancel();

    /// Cancels this state as soon as `token` fires.
    void Follow(const CancellationToken& token);

private:
    struct Entry;
    using Entries = std::list<std::shared_ptr<Entry>>;

    void Add(std::shared_ptr<Entry> entry);
    void SweepEnded();

    // A linked state follows its tokens only while somebody holds it. So this one holds the linked states that it
    // follows.
    std::vector<std::shared_ptr<State>> m_linksBetween;
    bool m_isLinked = false;

    SubscriptionGroup m_followed;  // callbacks on the tokens that cancel this one; empty for most
    Entries m_entries;             // in the order of registration
    std::size_t m_keptCount = 0;
    std::size_t m_sweepAt = 16;
    std::atomic<bool> m_isCancelled = false;
    bool m_isCancelling = false;
};

}  // namespace Host
