// The engine is busy: scenes load, a step of the story is being prepared, the game is saved. Whoever does such work
// holds a level meanwhile, and the highest level held counts:
//
//     co_await VelinManager::Busy()->ProcessBusyAsync(LoadAsync(), BusyPriorityType::MinorRoutine, this);
//
// Everybody else keeps still, or waits until it is over:
//
//     co_await VelinManager::Busy()->WaitBusyAnyAsync(token);
#pragma once

#include "foundation/core/ReservePriorityList.h"
#include "host/frame/Task.h"
#include "host/objects/types/Enum.h"

#include <memory>
#include <string>

namespace Fennic::Velin {

/// `Nothing` and `COUNT` cannot be held.
HOST_ENUM(BusyPriorityType, Nothing = -1, NoBlackout, LoadingScreen, BaseRoutine, MinorRoutine, COUNT)

class BusyLocker final : public Host::Object {
public:
    using Token = std::shared_ptr<ReserveContainer::ScopeToken>;

    BusyPriorityType CurrentBusyPriority() const;
    bool IsAnyBusy() const { return IsBusyPriorityGreaterOrEqual(BusyPriorityType::NoBlackout); }
    bool IsBusyPriorityGreaterOrEqual(BusyPriorityType minimumPriority) const;

    /// The current level, and its changes, inside the call that takes or releases a level.
    Host::Observable<BusyPriorityType> BusyPriorityChangedAsObservable() const;

    /// Holds a level until the token is disposed. `context` shows in dumps.
    Token CreateToken(BusyPriorityType priorityType, const Host::Identity& context);

    /// Holds a level from the call to the task's end, whatever that is.
    Host::Task<> ProcessBusyAsync(Host::Task<> busyTask, BusyPriorityType priorityType, Host::Identity context);
    void ProcessBusyForget(Host::Task<> busyTask, BusyPriorityType priorityType, const Host::Identity& context);

    /// Waits for a level below `minimumPriority`.
    Host::Task<> WaitBusyAsync(BusyPriorityType minimumPriority, Host::CancellationToken token = {}) const;

    /// Waits until no level is held.
    Host::Task<> WaitBusyAnyAsync(Host::CancellationToken token = {}) const;

    /// Who holds each level.
    std::string DumpBusy() const { return m_reservesBusy.DumpReserve(); }

    /// Lets go of all levels, and ends the stream.
    void Dispose() { m_reservesBusy.Dispose(); }

private:
    ReservePriorityList m_reservesBusy{static_cast<int>(BusyPriorityType::COUNT)};
};

}  // namespace Fennic::Velin
