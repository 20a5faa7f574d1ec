// What sources and tokens share. Only their own sources include this.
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

    /// Keeps a subscription until the cancellation, and ends it then.
    void Keep(Subscription subscription);

    /// Ends them without a cancellation.
    void EndKept();

    void Cancel();

    /// Cancelled as soon as `token` is.
    void Follow(const CancellationToken& token);

private:
    struct Entry;
    using Entries = std::list<std::shared_ptr<Entry>>;

    void Add(std::shared_ptr<Entry> entry);
    void SweepEnded();

    // A linked source that nobody holds stops following its own tokens, so this one holds those that it follows.
    std::vector<std::shared_ptr<State>> m_linksBetween;
    bool m_isLinked = false;

    SubscriptionGroup m_followed;  // on the tokens that cancel this one; empty for most
    Entries m_entries;             // in the order of registration
    std::size_t m_keptCount = 0;
    std::size_t m_sweepAt = 16;
    std::atomic<bool> m_isCancelled = false;
    bool m_isCancelling = false;
};

}  // namespace Host
