// Spreads the loading of content over several frames. Files are read on workers. The objects are then made on the main
// thread, one load after the other and within a time budget, in the update step before the started hooks.
#pragma once

#include "host/frame/Finally.h"
#include "host/frame/Subscription.h"
#include "host/frame/Task.h"
#include "host/jobs/Jobs.h"

#include <cstdint>
#include <deque>
#include <functional>
#include <optional>

namespace Host {

class AssetEntry;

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

    /// Runs `read` on a worker, then waits for the turn of this load. `asset` is what it loads, if that is an asset.
    template <class Function>
    Task<std::invoke_result_t<Function&>> ReadAsync(Function read, const AssetEntry* asset = nullptr) {
        if (!m_isInPlace && !m_budget) {
            co_await WaitAsync(asset);
        }
        if (m_isInPlace || !m_budget) {
            co_return read();
        }
        std::optional<std::invoke_result_t<Function&>> result;
        const JobHandle job = Jobs::RunAside([&] { result.emplace(read()); });
        const Finally finished([&] { job.Finish(); });  // it uses what ends with this task
        co_await WaitAsync(asset, job);
        job.Complete();
        co_return std::move(*result);
    }

    /// Waits until it is this load's turn to continue on the main thread.
    Task<> TurnAsync() { return WaitAsync(nullptr); }

    /// Lets a load that has had its turn go on: at once while there is time left in this frame, otherwise as the first
    /// in the next. No other load comes between.
    Task<> GoOnAsync() { return m_waiting.emplace_front(nullptr).turn.Async(); }

    /// Lets the first load of a wanted asset continue inside the call. Returns false if none waits.
    bool ContinueNow(const std::function<bool(const AssetEntry&)>& isWanted);

    /// Whether loading may take several frames, and use workers.
    bool IsSpread() const { return m_budget.has_value(); }

    /// While true, files are read inside the call. Returns the value before.
    bool SetInPlace(bool isInPlace) { return std::exchange(m_isInPlace, isInPlace); }

    /// For playthroughs: simulates a slow disk, whatever the budget. Only in every `frames`-th frame do loads continue,
    /// and only `loads` of them. A `frames` of 0 turns this off.
    static void SetPace(int frames, int loads = 0);

    /// Returns how many turns all loads have had since the program began.
    static std::int64_t TurnCount();

private:
    struct Load {
        const AssetEntry* asset;  // null for what is no asset
        JobHandle job;            // its turn comes only after this
        TaskSource<> turn;
    };

    Task<> WaitAsync(const AssetEntry* asset, const JobHandle& job = {}) {
        return m_waiting.emplace_back(asset, job).turn.Async();
    }
    void Continue(std::deque<Load>::iterator load);
    void Run();

    std::deque<Load> m_waiting;
    std::optional<double> m_budget = 6;
    bool m_isBudgetFixed = false;
    Subscription m_hooked;
    bool m_isInPlace = false;
};

}  // namespace Host
