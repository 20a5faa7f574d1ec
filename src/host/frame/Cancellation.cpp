/*
 * Keeps one list of entries for each source, which its tokens share, and works through it when the
 * source is cancelled. An entry holds either a callback or a kept subscription, and knows its own
 * place so that it can leave the list at any moment. Cancelling raises the flag first and then
 * takes entries from the front until none is left. Only the flag is atomic: the list and its
 * counters have no lock.
 */
#include "host/frame/Cancellation.h"

#include "host/base/Errors.h"
#include "host/base/FirstFailure.h"
#include "host/frame/CancellationState.h"

namespace Host {

struct CancellationToken::State::Entry final : Subscription::Link {
    std::move_only_function<void()> function;  // either a callback
    Subscription kept;                         // or a subscription that ends with the token
    State* state = nullptr;                    // empty once the entry has left the list
    // Valid only while `state` is set.
    Entries::iterator place;

    void Run() {
        if (function) {
            function();
        } else {
            kept.End();
        }
    }

    void End() override {
        // Clearing `state` first makes a second call do nothing. The erase may drop the last
        // reference to this entry, so nothing may touch it afterwards.
        if (State* const list = std::exchange(state, nullptr)) {
            list->m_entries.erase(place);
        }
    }
    bool IsOver() const override { return !state; }
};

// An entry that outlives the list must not erase itself from it; without a state its `End()` does
// nothing.
CancellationToken::State::~State() {
    for (const auto& entry : m_entries) {
        entry->state = nullptr;
    }
}

Subscription CancellationToken::State::Register(std::move_only_function<void()> function) {
    const auto entry = std::make_shared<Entry>();
    entry->function = std::move(function);
    Add(entry);
    return Subscription(entry);
}

void CancellationToken::State::Keep(Subscription subscription) {
    if (IsCancelled()) {
        subscription.End();
        return;
    }
    // The threshold doubles with the survivors, so sweeping stays cheap: 10 left give a threshold
    // of 20, 3 left give the minimum of 16.
    if (m_keptCount >= m_sweepAt) {
        SweepEnded();
    }
    ++m_keptCount;
    const auto entry = std::make_shared<Entry>();
    entry->kept = std::move(subscription);
    Add(entry);
}

void CancellationToken::State::Add(std::shared_ptr<Entry> entry) {
    m_entries.push_back(entry);
    entry->place = std::prev(m_entries.end());
    entry->state = this;
}

// Long-lived owners subscribe again and again; what has ended by itself must not pile up on them.
void CancellationToken::State::SweepEnded() {
    // Swept entries are released only when the function returns, so whatever that sets off finds
    // the walk and the counts finished.
    Entries ended;
    m_keptCount = 0;
    for (auto each = m_entries.begin(); each != m_entries.end();) {
        // Steps on before the splice, which carries the node of `current` into the other list.
        const auto current = each++;
        if ((*current)->function) {
            continue;
        }
        if ((*current)->kept.IsOver()) {
            (*current)->state = nullptr;
            ended.splice(ended.end(), m_entries, current);
        } else {
            ++m_keptCount;
        }
    }
    m_sweepAt = std::max<std::size_t>(16, 2 * m_keptCount);
}

void CancellationToken::State::EndKept() {
    // Works on a copy, because ending a subscription may change the list. An entry that has left
    // it meanwhile has no state and is skipped.
    const Entries entries = m_entries;
    for (const auto& entry : entries) {
        if (!entry->function && entry->state) {
            entry->End();
            entry->kept.End();
        }
    }
}

void CancellationToken::State::Cancel() {
    // Lets only the first call through, so a callback that cancels again returns at once and the
    // outer loop carries on.
    if (m_isCancelled.exchange(true, std::memory_order_acq_rel)) {
        return;
    }
    m_isCancelling = true;
    FirstFailure failure;
    // Looks up the front anew in each round: a callback may end entries that still wait, and those
    // are then not run.
    while (!m_entries.empty()) {
        const auto entry = m_entries.front();
        // Taken out before it runs, so the loop advances even if the callback throws. The local
        // pointer keeps the entry alive meanwhile.
        entry->End();
        failure.Catch([&] { entry->Run(); });
    }
    m_isCancelling = false;
    failure.Rethrow();
}

void CancellationToken::State::Follow(const CancellationToken& token) {
    m_isLinked = true;
    // If B follows A and C follows B, C holds B. Otherwise B could vanish between them, and
    // cancelling A would no longer reach C.
    if (token.m_state && token.m_state->m_isLinked) {
        m_linksBetween.push_back(token.m_state);
    }
    // The callback holds this state weakly, so a long-lived token does not keep it alive. If the
    // token has already fired, the callback runs here and cancels this state at once.
    token
        .Register([state = weak_from_this()] {
            if (const auto living = state.lock()) {
                living->Cancel();
            }
        })
        .AddTo(m_followed);
}

bool CancellationToken::IsCancelled() const noexcept {
    return m_state && m_state->IsCancelled();
}

void CancellationToken::ThrowIfCancelled() const {
    if (IsCancelled()) {
        throw CancelledException();
    }
}

Subscription CancellationToken::Register(std::move_only_function<void()> function) const {
    if (!m_state) {
        return {};
    }
    // Runs in the caller here, so an exception of the function reaches the caller directly.
    if (m_state->IsCancelled()) {
        function();
        return {};
    }
    return m_state->Register(std::move(function));
}

CancellationSource::CancellationSource() : m_state(std::make_shared<CancellationToken::State>()) {}

void CancellationSource::Cancel() const {
    const auto state = m_state;  // a callback may drop this source
    state->Cancel();
}

bool CancellationSource::IsCancelling() const noexcept {
    return m_state->IsCancelling();
}

void CancellationSource::LinkTo(const CancellationToken& token) {
    m_state->Follow(token);
}

}  // namespace Host
