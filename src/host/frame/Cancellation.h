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

    /// Whether the token has fired. Can be asked on any thread.
    bool IsCancelled() const noexcept;

    /// Throws `CancelledException` once the token has fired.
    void ThrowIfCancelled() const;

    /// Whether the token has a source. A default token has none and can never fire.
    bool CanFire() const noexcept { return m_state != nullptr; }

    /// Calls `function` inside `Cancel()`, or at once if the token has already fired. Ending the subscription
    /// unregisters it.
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

/// Hands out tokens and fires them. Copies share one state. Dropping the last copy cancels nothing.
class CancellationSource {
public:
    CancellationSource();

    /// Creates a source that is also cancelled as soon as one of `tokens` fires. The link holds for as long as the
    /// source or one of its tokens is held.
    template <class... Tokens>
    static CancellationSource Linked(const Tokens&... tokens) {
        CancellationSource source;
        (source.LinkTo(tokens), ...);
        return source;
    }

    CancellationToken Token() const { return CancellationToken(m_state); }
    bool IsCancelled() const noexcept { return Token().IsCancelled(); }

    /// Fires the tokens: calls the registered functions in the order in which they were registered. All of them are
    /// called, then the first exception is rethrown. A second call does nothing.
    void Cancel() const;

    /// Whether `Cancel()` is running right now.
    bool IsCancelling() const noexcept;

private:
    void LinkTo(const CancellationToken& token);

    std::shared_ptr<CancellationToken::State> m_state;
};

}  // namespace Host
