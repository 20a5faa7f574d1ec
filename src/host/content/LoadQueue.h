// Loads go on in the frame's update step, before the started hooks, one after the other and within a budget. Reading
// is done on workers; what is read becomes objects when its turn has come.
#pragma once

#include "host/frame/Subscription.h"
#include "host/frame/Task.h"
#include "host/frame/Worker.h"

#include <deque>
#include <optional>

namespace Host {

class LoadQueue {
public:
    LoadQueue();

    /// Real time per frame for what has been read, at least one each.
    void RequestBudget(double milliseconds) {
        if (!m_isBudgetFixed) {
            m_budget = milliseconds;
        }
    }

    /// The same, whatever is requested. Without a limit, reading is done in place, too: then everything ends in the
    /// frame after it was asked for.
    void SetBudget(std::optional<double> milliseconds) {
        m_budget = milliseconds;
        m_isBudgetFixed = true;
    }

    /// Runs `read` on a worker. Whoever awaits it goes on when its turn comes.
    template <class Function>
    Task<std::invoke_result_t<Function&>> ReadAsync(Function read) {
        if (!m_isInPlace && !m_budget) {
            co_await TurnAsync();
        }
        if (m_isInPlace || !m_budget) {
            co_return read();
        }
        auto result = co_await OnWorker(std::move(read));
        co_await TurnAsync();
        co_return result;
    }

    Task<> TurnAsync();

    /// While true, reading is done within the call.
    void SetInPlace(bool isInPlace) { m_isInPlace = isInPlace; }

private:
    void Run();

    std::deque<TaskSource<>> m_waiting;
    std::optional<double> m_budget = 6;
    bool m_isBudgetFixed = false;
    Subscription m_hooked;
    bool m_isInPlace = false;
};

}  // namespace Host
