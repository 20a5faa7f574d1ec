// Cancelling work that takes time. Whoever may cancel holds the source, the work gets a token:
//
//     Host::CancellationSource source;
//     auto walk = guard.WalkAsync(source.Token());
//     source.Cancel();                                // the walk ends with CancelledException
#pragma once

#include "host/frame/Subscription.h"

#include <functional>
#include <memory>

namespace Host {

class CancellationToken {
public:
    /// A token that never fires.
    CancellationToken() = default;

    /// Any thread may ask.
    bool IsCancelled() const noexcept;

    /// Throws `CancelledException` once the token has fired.
    void ThrowIfCancelled() const;

    /// False for a token that can never fire.
    bool CanFire() const noexcept { return m_state != nullptr; }

    /// Runs `function` inside `Cancel()`, or at once if that was already. Ending the subscription takes it back.
    Subscription Register(std::move_only_function<void()> function) const;

    friend bool operator==(const CancellationToken&, const CancellationToken&) = default;

private:
    friend class CancellationSource;
    friend class Subscription;  // AddTo(owner) keeps subscriptions on the owner's token
    friend class Object;        // and ends them, should the owner go without a cancellation
    class State;
    explicit CancellationToken(std::shared_ptr<State> state) : m_state(std::move(state)) {}

    std::shared_ptr<State> m_state;
};

/// Copies share one state. When the last copy is dropped without `Cancel()`, its tokens stay silent for good.
class CancellationSource {
public:
    CancellationSource();

    /// A source that is also cancelled as soon as one of `tokens` is, for as long as anybody holds it or its token.
    template <class... Tokens>
    static CancellationSource Linked(const Tokens&... tokens) {
        CancellationSource source;
        (source.LinkTo(tokens), ...);
        return source;
    }

    CancellationToken Token() const { return CancellationToken(m_state); }
    bool IsCancelled() const noexcept { return Token().IsCancelled(); }

    /// Runs the callbacks in the order in which they were registered. All of them run; the first exception leaves the
    /// call afterwards. A second call does nothing.
    void Cancel() const;

    /// True inside `Cancel()`.
    bool IsCancelling() const noexcept;

private:
    void LinkTo(const CancellationToken& token);

    std::shared_ptr<CancellationToken::State> m_state;
};

}  // namespace Host
