// The machinery behind Task.h, where its use is explained.
//
// A task's `State` holds whether it is done, its result or failure, and the coroutines that wait for it. Most states
// belong to a coroutine, others to a wait of the frame loop or to a `TaskSource`. Main thread only.
#pragma once

#include "host/frame/Cancellation.h"

#include <concepts>
#include <coroutine>
#include <cstdint>
#include <exception>
#include <memory>
#include <optional>
#include <source_location>
#include <type_traits>
#include <utility>

namespace Host {

class Object;
template <class T>
class Task;

namespace Tasks {

/// A node of a circular list. It can leave the list without knowing the other nodes.
class Link {
public:
    constexpr Link() = default;
    Link(const Link&) = delete;
    Link& operator=(const Link&) = delete;
    ~Link() { Leave(); }

    bool IsAlone() const { return m_next == this; }
    Link& Next() const { return *m_next; }
    Link& Previous() const { return *m_previous; }

    void Leave();
    void JoinBefore(Link& other);

    /// Moves all other nodes of a list right behind this one, in their order.
    void TakeOthersOf(Link& ring);

private:
    Link* m_previous = this;
    Link* m_next = this;
};

/// Something that continues when a task has ended. Lives in the frame of the waiting coroutine.
class Waiter : public Link {
public:
    virtual void GoOn() = 0;

protected:
    ~Waiter() = default;
};

class State {
public:
    State() = default;
    State(const State&) = delete;
    State& operator=(const State&) = delete;
    virtual ~State();

    bool IsDone() const { return m_isDone; }
    void AddWaiter(Waiter& waiter) { waiter.JoinBefore(m_waiters); }

    /// Each of these ends the task. Its waiters continue inside the call, one after the other. On a finished task they
    /// do nothing.
    void End();
    void Fail(std::exception_ptr failure);
    void Cancel();

    /// Throws the failure of a finished task, if it has one. A failure that was never thrown from here is logged when
    /// the state is destroyed, with the place where the task was forgotten or else that of its coroutine.
    void ThrowIfFailed();
    void ForgetAt(const std::source_location& place) { m_forgottenAt = place; }

private:
    friend class Coroutine;
    friend class StateRef;

    Link m_waiters;
    std::exception_ptr m_failure;
    std::source_location m_forgottenAt = std::source_location::current();
    std::uint32_t m_refCount = 0;
    bool m_isDone = false;
    bool m_isFailureKnown = false;
};

/// A counted reference to a state. An empty one stands for a finished task without a result.
class StateRef {
public:
    StateRef() = default;
    template <std::derived_from<State> S>
    StateRef(std::unique_ptr<S> state) : StateRef(state.release()) {}
    StateRef(const StateRef& other) : StateRef(other.m_state) {}
    StateRef(StateRef&& other) noexcept : m_state(std::exchange(other.m_state, nullptr)) {}
    StateRef& operator=(StateRef other) noexcept {
        std::swap(m_state, other.m_state);
        return *this;
    }
    ~StateRef() {
        if (m_state && --m_state->m_refCount == 0) {
            const std::unique_ptr<State> last(m_state);
        }
    }

    State* operator->() const { return m_state; }
    explicit operator bool() const { return m_state != nullptr; }
    bool IsDone() const { return !m_state || m_state->IsDone(); }
    bool IsLast() const { return m_state->m_refCount == 1; }

    template <class S>
    S& As() const {
        return static_cast<S&>(*m_state);
    }

private:
    explicit StateRef(State* state) : m_state(state) {
        if (m_state) {
            ++m_state->m_refCount;
        }
    }

    State* m_state = nullptr;
};

/// A state with room for a result.
template <class T>
struct ResultState final : State {
    std::optional<T> result;
};

template <class T>
StateRef MakeState() {
    if constexpr (std::is_void_v<T>) {
        return std::make_unique<State>();
    } else {
        return std::make_unique<ResultState<T>>();
    }
}

[[noreturn]] void ThrowNoTask();

/// Returns the result of a finished task, or throws its failure. The last reference receives the result itself, others
/// a copy.
template <class T>
T ResultOf(const StateRef& state) {
    if (state) {
        state->ThrowIfFailed();
    }
    if constexpr (!std::is_void_v<T>) {
        if (!state) {
            ThrowNoTask();
        }
        auto& result = state.As<ResultState<T>>().result;
        if constexpr (std::copy_constructible<T>) {
            if (!state.IsLast()) {
                return *result;
            }
        }
        return std::move(*result);
    }
}

/// Implements `co_await task`.
template <class T>
class Awaiter final : public Waiter {
public:
    explicit Awaiter(StateRef state) : m_state(std::move(state)) {}

    bool await_ready() const { return m_state.IsDone(); }
    void await_suspend(std::coroutine_handle<> waiting) {
        m_waiting = waiting;
        m_state->AddWaiter(*this);
    }
    T await_resume() const { return ResultOf<T>(m_state); }
    void GoOn() override { m_waiting.resume(); }

private:
    StateRef m_state;
    std::coroutine_handle<> m_waiting;
};

/// Waits until a state ends. If the token fires first, the waiting coroutine continues inside `Cancel()` with a
/// `CancelledException`.
class CancellableAwaiter final : public Waiter {
public:
    CancellableAwaiter(StateRef state, CancellationToken token)
        : m_state(std::move(state)), m_token(std::move(token)) {}

    bool await_ready() const { return m_state.IsDone(); }
    void await_suspend(std::coroutine_handle<> waiting);
    void await_resume() const { m_token.ThrowIfCancelled(); }
    void GoOn() override { m_waiting.resume(); }

private:
    StateRef m_state;
    CancellationToken m_token;
    Subscription m_registration;
    std::coroutine_handle<> m_waiting;
};

/// The part of a coroutine's promise that does not depend on the type of its result.
class Coroutine : public Link {
public:
    /// The compiler passes the coroutine's parameters. For a member function, the first is the object that it belongs
    /// to.
    explicit Coroutine(const Object* owner = nullptr, const auto&...) { Begin(owner); }
    template <class Owner>
        requires std::convertible_to<const Owner*, const Object*>
    explicit Coroutine(const Owner& owner, const auto&...) {
        Begin(&owner);
    }

    /// Destroys the coroutine where it waits, so that its scope guards run.
    void Destroy() noexcept;

    struct Ending {
        Coroutine& coroutine;

        bool await_ready() const noexcept { return false; }
        void await_suspend(std::coroutine_handle<>) const noexcept { coroutine.Finish(); }
        void await_resume() const noexcept {}
    };

    std::suspend_never initial_suspend() const noexcept { return {}; }
    Ending final_suspend() noexcept { return {*this}; }
    void unhandled_exception() noexcept { m_state->m_failure = std::current_exception(); }

protected:
    ~Coroutine();

    StateRef m_state;
    std::coroutine_handle<> m_frame;

private:
    friend void PinTasksOf(const Object& object);

    void Begin(const Object* owner);
    void Finish() noexcept;

    std::shared_ptr<const Object> m_pin;
    const Object* m_unpinned = nullptr;  // the owner, as long as it has no pin yet
};

template <class T>
class PromiseOf : public Coroutine {
public:
    using Coroutine::Coroutine;

    template <class U = T>
        requires std::constructible_from<T, U>
    void return_value(U&& result) {
        m_state.As<ResultState<T>>().result.emplace(std::forward<U>(result));
    }
};

template <>
class PromiseOf<void> : public Coroutine {
public:
    using Coroutine::Coroutine;
    void return_void() const noexcept {}
};

template <class T>
class Promise final : public PromiseOf<T> {
public:
    using PromiseOf<T>::PromiseOf;

    /// The compiler calls this inside the coroutine, so `place` lies in the coroutine's own source.
    Task<T> get_return_object(const std::source_location& place = std::source_location::current()) {
        this->m_frame = std::coroutine_handle<Promise>::from_promise(*this);
        this->m_state = MakeState<T>();
        this->m_state->ForgetAt(place);
        return Task<T>(this->m_state);
    }
};

/// Keeps the object's memory for the tasks that it began in its constructor, when that was not yet possible. Called
/// before the object's life ends.
void PinTasksOf(const Object& object);

/// Destroys all running coroutines where they wait, the newest first.
void DestroyAll();

}  // namespace Tasks
}  // namespace Host
