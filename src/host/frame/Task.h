// Work that takes time, as a coroutine. It starts in the call and runs to its first real wait:
//
//     Host::Task<int> Shop::SellAsync(Host::CancellationToken token) {
//         co_await Host::Delay(0.5f, token);          // Waits.h
//         co_return m_price;
//     }
//     const int price = co_await m_shop->SellAsync(token);
//     m_shop->SellAsync(token).Forget();              // nobody waits; a failure is logged
//
// A task can be copied, kept and awaited by several callers, before or after its end. They continue in the order in
// which they began to wait. Awaiting a finished task costs neither a frame nor stack. Dropping the last copy does not
// stop the work.
//
// A running member coroutine keeps the memory of its host object alive. Never call a lambda with captures as a
// coroutine directly; use `Start`.
#pragma once

#include "host/frame/Cancellation.h"
#include "host/frame/TaskState.h"

#include <functional>
#include <variant>
#include <vector>

namespace Host {

/// What all tasks have in common, whatever their result.
class [[nodiscard]] AnyTask {
public:
    /// Creates an empty task, which counts as done.
    AnyTask() = default;
    explicit AnyTask(Tasks::StateRef state) : m_state(std::move(state)) {}

    bool IsDone() const { return m_state.IsDone(); }

    /// Lets the task run on with nobody waiting for it. A failure other than a cancellation is logged, or passed to
    /// `onFailure`.
    void Forget(const std::source_location& place = std::source_location::current()) &&;
    void Forget(std::move_only_function<void(const std::exception_ptr&)> onFailure) &&;

    const Tasks::StateRef& State() const { return m_state; }

protected:
    Tasks::StateRef m_state;
};

template <class T = void>
class [[nodiscard]] Task : public AnyTask {
public:
    using promise_type = Tasks::Promise<T>;
    using AnyTask::AnyTask;

    /// Returns the result of a finished task, or throws its failure. A result that cannot be copied can be taken only
    /// once.
    T Result() const { return Tasks::ResultOf<T>(Tasks::StateRef(m_state)); }

    auto operator co_await() const& { return Tasks::Awaiter<T>(m_state); }
    auto operator co_await() && { return Tasks::Awaiter<T>(std::move(m_state)); }
};

/// Calls a function that returns a task, and keeps the function with its captures for as long as the task runs:
///
///     Host::Start([door, token]() -> Host::Task<> { ... }).Forget();
template <class Function, class... Arguments>
std::invoke_result_t<Function&, Arguments...> Start(Function function, Arguments... arguments) {
    co_return co_await std::invoke(function, std::move(arguments)...);
}

/// The same for a function that captures the `this` of a host object: also keeps the object's memory while the task
/// runs.
template <class Function>
std::invoke_result_t<Function&> Start([[maybe_unused]] const Object* owner, Function function) {
    co_return co_await function();
}

/// Ends when all tasks have ended, or fails at the first failure while the others run on. The results are in the tasks.
Task<> WhenAll(std::vector<AnyTask> tasks);

template <class T>
Task<> WhenAll(const std::vector<Task<T>>& tasks) {
    return WhenAll(std::vector<AnyTask>(tasks.begin(), tasks.end()));
}
template <class... T>
Task<> WhenAll(const Task<T>&... tasks) {
    return WhenAll(std::vector<AnyTask>{tasks...});
}

/// Returns the index of the task that ends first, or the lowest index if several have already ended. Fails if that task
/// failed. The others run on until their token is cancelled.
Task<std::size_t> WhenAny(std::vector<AnyTask> tasks);

/// The index and result of the first task to end, of several with the same type of result:
///
///     const auto [index, answer] = co_await Host::WhenAny(m_yes.Async(token), m_no.Async(token));
template <class T>
struct FirstResult {
    std::size_t index;
    T result;
};

template <class T>
    requires(!std::is_void_v<T>)
Task<FirstResult<T>> WhenAny(std::vector<Task<T>> tasks) {
    const std::size_t index = co_await WhenAny(std::vector<AnyTask>(tasks.begin(), tasks.end()));
    co_return {index, tasks[index].Result()};
}
template <class First, class... Others>
auto WhenAny(const Task<First>& first, const Task<Others>&... others) {
    if constexpr (!std::is_void_v<First> && (std::same_as<First, Others> && ...)) {
        return WhenAny(std::vector<Task<First>>{first, others...});
    } else {
        return WhenAny(std::vector<AnyTask>{first, others...});
    }
}

/// A task that code ends by hand. Copies share it; setting a result or failure after its end does nothing:
///
///     const int choice = co_await m_choice.Async(token);
///     m_choice.SetResult(2);                          // whoever waits continues inside this call
template <class T = void>
class TaskSource {
    using Result = std::conditional_t<std::is_void_v<T>, std::monostate, T>;

public:
    bool IsDone() const { return m_state.IsDone(); }

    /// Returns a task that waits for the result. If `token` fires first, it ends with `CancelledException` inside
    /// `Cancel()`.
    Task<T> Async(CancellationToken token = {}) const {
        token.ThrowIfCancelled();
        return token.CanFire() ? WaitAsync(m_state, std::move(token)) : Task<T>(m_state);
    }

    void SetResult(Result result) const {
        if (!IsDone()) {
            m_state.As<Tasks::ResultState<T>>().result.emplace(std::move(result));
            m_state->End();
        }
    }
    void SetResult() const
        requires std::is_void_v<T>
    {
        m_state->End();
    }
    void SetError(std::exception_ptr failure) const { m_state->Fail(std::move(failure)); }
    void SetCancelled() const { m_state->Cancel(); }

private:
    static Task<T> WaitAsync(Tasks::StateRef state, CancellationToken token) {
        co_await Tasks::CancellableAwaiter(state, std::move(token));
        co_return Tasks::ResultOf<T>(state);
    }

    Tasks::StateRef m_state = Tasks::MakeState<T>();
};

}  // namespace Host
