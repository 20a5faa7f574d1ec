// Spreads the loading of content over several frames. Files are read on workers. The objects are then made on the main
// thread, one load after the other and within a time budget, in the update step before the started hooks.
#pragma once

#include "host/frame/Subscription.h"
#include "host/frame/Task.h"
#include "host/frame/Worker.h"

#include <cstdint>
#include <deque>
#include <optional>

namespace Host {

class LoadQueue {
public:
    LoadQueue();

    /// Sets the real time in milliseconds that making objects may take in each frame. At least one load continues in
    /// each.
    void RequestBudget(double milliseconds) {
        if (!m_isBudgetFixed) {
            m_budget = milliseconds;
        }
    }

    /// Fixes the budget, whatever is requested later. Without a value there is no limit, and files are read on the main
    /// thread too: then every load ends in the frame after it was requested.
    void SetBudget(std::optional<double> milliseconds) {
        m_budget = milliseconds;
        m_isBudgetFixed = true;
    }

    /// Runs `read` on a worker, then waits for the turn of this load.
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

    /// Waits until it is this load's turn to continue on the main thread.
    Task<> TurnAsync();

    /// While true, files are read inside the call.
    void SetInPlace(bool isInPlace) { m_isInPlace = isInPlace; }

    /// For playthroughs: simulates a slow disk, whatever the budget. Only in every `frames`-th frame do loads continue,
    /// and only `loads` of them. A `frames` of 0 turns this off.
    static void SetPace(int frames, int loads = 0);

    /// Returns how many turns all loads have had since the program began.
    static std::int64_t TurnCount();

private:
    void Run();

    std::deque<TaskSource<>> m_waiting;
    std::optional<double> m_budget = 6;
    bool m_isBudgetFixed = false;
    Subscription m_hooked;
    bool m_isInPlace = false;
};

}  // namespace Host
