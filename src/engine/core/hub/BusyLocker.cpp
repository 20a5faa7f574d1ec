/*
 * Keeps the busy levels as priorities in a reserve list and converts between the two. Holders take
 * a token for a level, and the list's current priority decides what waiting code sees.
 */
#include "engine/core/hub/BusyLocker.h"

#include "foundation/core/ReserveScope.h"

namespace Fennic::Velin {

BusyPriorityType BusyLocker::CurrentBusyPriority() const {
    return static_cast<BusyPriorityType>(m_reservesBusy.CurrentPriority());
}

bool BusyLocker::IsBusyPriorityGreaterOrEqual(BusyPriorityType minimumPriority) const {
    return CurrentBusyPriority() >= minimumPriority;
}

Host::Observable<BusyPriorityType> BusyLocker::BusyPriorityChangedAsObservable() const {
    return m_reservesBusy.ReactiveCurrentPriority().Select(
        [](int priority) { return static_cast<BusyPriorityType>(priority); });
}

BusyLocker::Token BusyLocker::CreateToken(BusyPriorityType priorityType, const Host::Identity& context) {
    return m_reservesBusy.CreateReserveToken(static_cast<int>(priorityType), context);
}

// `context` is taken by value because the coroutine can outlive the caller's argument.
Host::Task<> BusyLocker::ProcessBusyAsync(Host::Task<> busyTask, BusyPriorityType priorityType,
                                          Host::Identity context) {
    // The scope lives as long as the coroutine's body, so a task that throws still gives its level
    // back.
    const ReserveScope busy(CreateToken(priorityType, context));
    co_await std::move(busyTask);
}

void BusyLocker::ProcessBusyForget(Host::Task<> busyTask, BusyPriorityType priorityType,
                                   const Host::Identity& context) {
    ProcessBusyAsync(std::move(busyTask), priorityType, context).Forget();
}

Host::Task<> BusyLocker::WaitBusyAsync(BusyPriorityType minimumPriority, Host::CancellationToken token) const {
    if (IsBusyPriorityGreaterOrEqual(minimumPriority)) {
        // A wait for `LoadingScreen` (1) while `BaseRoutine` (2) is held goes on until the level
        // is `NoBlackout` (0) or `Nothing` (-1).
        co_await BusyPriorityChangedAsObservable()
            .Where([=](BusyPriorityType level) { return level < minimumPriority; })
            .FirstAsync(std::move(token));
    }
}

Host::Task<> BusyLocker::WaitBusyAnyAsync(Host::CancellationToken token) const {
    // `NoBlackout` is the lowest level that can be held, so only `Nothing` lies below it.
    return WaitBusyAsync(BusyPriorityType::NoBlackout, std::move(token));
}

}  // namespace Fennic::Velin
