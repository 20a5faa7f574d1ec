/*
 * Ends tasks and lets whoever awaits them go on. A state that ends gives its ring of waiters to
 * GoOnInTurn, which resumes them in order, and coroutines that finish meanwhile add their waiters
 * to that turn. Running coroutines stay in s_running until their frames are destroyed, which is
 * how DestroyAll finds them. WhenAll and WhenAny join the same rings with one waiter for each
 * unfinished task they meet.
 */
#include "host/frame/Task.h"

#include "host/base/Errors.h"
#include "host/base/FailureKind.h"
#include "host/base/Log.h"
#include "host/frame/MainThread.h"
#include "host/objects/Object.h"

namespace Host {
namespace Tasks {
namespace {

// All running coroutines, the newest last.
constinit Link s_running;
bool s_isDestroyingAll = false;

// Those of them that have an owner without a pin.
std::vector<Coroutine*> s_unpinned;

// Who goes on next inside the innermost `GoOnInTurn`. A coroutine that ends puts those who waited for it here instead
// of calling them, so that a chain of tasks needs no stack, however long it is.
Link* s_next = nullptr;

void GoOnInTurn(Link& waiters) {
    if (waiters.IsAlone() || s_isDestroyingAll) {
        return;
    }
    Link next;
    next.TakeOthersOf(waiters);  // whose state may be gone after the first of them
    Link* const outer = std::exchange(s_next, &next);
    while (!next.IsAlone()) {
        auto& first = static_cast<Waiter&>(next.Next());
        // It leaves the ring before it goes on, since GoOn may destroy the waiter together with
        // its frame.
        first.Leave();
        first.GoOn();
    }
    s_next = outer;
}

}  // namespace

void Link::Leave() {
    m_previous->m_next = m_next;
    m_next->m_previous = m_previous;
    m_previous = m_next = this;
}

void Link::JoinBefore(Link& other) {
    m_previous = other.m_previous;
    m_next = &other;
    m_previous->m_next = this;
    other.m_previous = this;
}

void Link::TakeOthersOf(Link& ring) {
    if (ring.IsAlone()) {
        return;
    }
    Link& first = ring.Next();
    Link& last = ring.Previous();
    // This closes the other nodes into a circle of their own, which the next lines cut open. With
    // C behind this node and A, B in `ring`, the order becomes A, B, C.
    ring.Leave();
    last.m_next = m_next;
    m_next->m_previous = &last;
    first.m_previous = this;
    m_next = &first;
}

State::~State() {
    if (m_failure && !m_isFailureKnown && !IsFailure<CancelledException>(m_failure)) {
        Log::Exception(m_failure, nullptr, m_forgottenAt);
    }
}

void State::End() {
    AssertMainThread();
    if (!m_isDone) {
        // Set first, so that a waiter that calls End again changes nothing. The state itself may
        // be gone once the waiters have gone on.
        m_isDone = true;
        GoOnInTurn(m_waiters);
    }
}

void State::Fail(std::exception_ptr failure) {
    if (!m_isDone) {
        m_failure = std::move(failure);
        End();
    }
}

void State::Cancel() {
    Fail(std::make_exception_ptr(CancelledException()));
}

void State::ThrowIfFailed() {
    if (!m_isDone) {
        throw InvalidOperationException("The task is not done yet.");
    }
    if (m_failure) {
        m_isFailureKnown = true;
        std::rethrow_exception(m_failure);
    }
}

void ThrowNoTask() {
    throw InvalidOperationException("There is no task that could have a result.");
}

void CancellableAwaiter::await_suspend(std::coroutine_handle<> waiting) {
    m_waiting = waiting;
    m_state->AddWaiter(*this);
    // When the token fires, this waiter alone moves to a ring of its own and goes on. Having left
    // the state's ring, it is not resumed again when the state ends.
    m_registration = m_token.Register([this] {
        Link alone;
        Leave();
        JoinBefore(alone);
        GoOnInTurn(alone);
    });
}

void Coroutine::Begin(const Object* owner) {
    AssertMainThread();
    JoinBefore(s_running);
    if (!owner) {
        return;
    }
    m_pin = PinOf(*owner);
    if (!m_pin) {
        m_unpinned = owner;
        s_unpinned.push_back(this);
    }
}

Coroutine::~Coroutine() {
    if (m_unpinned) {
        std::erase(s_unpinned, this);
    }
}

void Coroutine::Finish() noexcept {
    // The frame takes this object along, but the owner's memory has to outlast what the frame holds.
    const std::shared_ptr<const Object> pin = std::move(m_pin);
    const StateRef state = std::move(m_state);
    m_frame.destroy();
    // Set directly, because End would resume the waiters on top of this call. The task counts as
    // done only after the coroutine's parameters are destroyed too.
    state->m_isDone = true;
    // Only a coroutine that has suspended can have waiters, so it must have been resumed from
    // GoOnInTurn, which sets s_next.
    if (!state->m_waiters.IsAlone()) {
        s_next->TakeOthersOf(state->m_waiters);
    }
}

void Coroutine::Destroy() noexcept {
    const std::shared_ptr<const Object> pin = std::move(m_pin);
    const StateRef state = std::move(m_state);
    m_frame.destroy();
    state->Cancel();
}

void PinTasksOf(const Object& object) {
    std::erase_if(s_unpinned, [&](Coroutine* coroutine) {
        if (coroutine->m_unpinned != &object) {
            return false;
        }
        coroutine->m_pin = PinOf(object);
        coroutine->m_unpinned = nullptr;
        return true;
    });
}

void DestroyAll() {
    s_isDestroyingAll = true;
    // The newest is looked up afresh each time, because a scope guard may begin or end other
    // coroutines. Destroying a frame takes its node out of the ring.
    while (!s_running.IsAlone()) {
        static_cast<Coroutine&>(s_running.Previous()).Destroy();
    }
    s_isDestroyingAll = false;
}

}  // namespace Tasks

namespace {

/// Tells one coroutine which of several tasks have ended, one after the other. Throws when one has failed.
class Watch {
public:
    explicit Watch(const std::vector<AnyTask>& tasks) : m_tasks(tasks), m_entries(tasks.size()) {}

    // Looks at each task once and joins the ring of an unfinished one. If only the second of three
    // is done, the first await returns 1, and the next joins the third and suspends. Nothing else
    // may be awaited in between, since an entry resumes the coroutine whenever its task ends.
    bool await_ready() {
        while (m_looked < m_tasks.size()) {
            m_ended = m_looked++;
            if (m_tasks[m_ended].IsDone()) {
                return true;
            }
            m_entries[m_ended].watch = this;
            m_tasks[m_ended].State()->AddWaiter(m_entries[m_ended]);
        }
        return false;
    }
    void await_suspend(std::coroutine_handle<> waiting) { m_waiting = waiting; }
    std::size_t await_resume() const {
        if (const auto& state = m_tasks[m_ended].State()) {
            state->ThrowIfFailed();
        }
        return m_ended;
    }

private:
    struct Entry final : Tasks::Waiter {
        Watch* watch = nullptr;

        void GoOn() override {
            watch->m_ended = static_cast<std::size_t>(this - watch->m_entries.data());
            watch->m_waiting.resume();
        }
    };

    const std::vector<AnyTask>& m_tasks;
    std::vector<Entry> m_entries;
    std::size_t m_looked = 0;
    std::size_t m_ended = 0;
    std::coroutine_handle<> m_waiting;
};

Task<> HandOverFailure(Tasks::StateRef state, std::move_only_function<void(const std::exception_ptr&)> onFailure) {
    try {
        // Rethrowing the failure here marks it as known, so the state does not log it as well.
        co_await Tasks::Awaiter<void>(std::move(state));
    } catch (const CancelledException&) {
        // Being cancelled is no failure.
    } catch (...) {
        onFailure(std::current_exception());
    }
}

}  // namespace

void AnyTask::Forget(const std::source_location& place) && {
    if (m_state) {
        // The place has to be stored before the reference goes, because dropping the last one may
        // log the failure.
        m_state->ForgetAt(place);
        m_state = {};
    }
}

void AnyTask::Forget(std::move_only_function<void(const std::exception_ptr&)> onFailure) && {
    HandOverFailure(std::move(m_state), std::move(onFailure)).Forget();
}

Task<> WhenAll(std::vector<AnyTask> tasks) {
    Watch watch(tasks);
    for (std::size_t left = tasks.size(); left > 0; --left) {
        co_await watch;
    }
}

Task<std::size_t> WhenAny(std::vector<AnyTask> tasks) {
    // Nothing would ever resume a wait for no tasks. In a coroutine this exception ends up in the
    // returned task.
    if (tasks.empty()) {
        throw EmptyArgumentException("tasks");
    }
    co_return co_await Watch(tasks);
}

}  // namespace Host
