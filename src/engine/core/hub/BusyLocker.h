// Tells whether the engine is busy: loading scenes, preparing a step of the story, or saving the game. Code that does
// such work holds a busy level meanwhile, and the highest level held is the current one:
//
//     co_await VelinManager::Busy()->ProcessBusyAsync(LoadAsync(), BusyPriorityType::MinorRoutine, this);
//     const ReserveScope busy(VelinManager::Busy()->CreateToken(BusyPriorityType::MinorRoutine, this));
//
// Any level keeps the player where he is, because there may be no floor below him. If it takes long, the loading screen
// comes up. Other code stays idle meanwhile, or waits until the work is over:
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

    /// Emits the current level at once, and then each change from inside the call that takes or releases a level.
    Host::Observable<BusyPriorityType> BusyPriorityChangedAsObservable() const;

    /// Holds a level until the returned token is disposed. `context` is the holder that `DumpBusy` names.
    Token CreateToken(BusyPriorityType priorityType, const Host::Identity& context);

    /// Holds a level from the call until `busyTask` ends, also when it fails or is cancelled.
    Host::Task<> ProcessBusyAsync(Host::Task<> busyTask, BusyPriorityType priorityType, Host::Identity context);
    void ProcessBusyForget(Host::Task<> busyTask, BusyPriorityType priorityType, const Host::Identity& context);

    /// Waits until the current level is below `minimumPriority`.
    Host::Task<> WaitBusyAsync(BusyPriorityType minimumPriority, Host::CancellationToken token = {}) const;

    /// Waits until no level is held.
    Host::Task<> WaitBusyAnyAsync(Host::CancellationToken token = {}) const;

    /// Lists the holders of each level, for debugging.
    std::string DumpBusy() const { return m_reservesBusy.DumpReserve(); }

    /// Releases all levels, and completes the stream of changes.
    void Dispose() { m_reservesBusy.Dispose(); }

private:
    ReservePriorityList m_reservesBusy{static_cast<int>(BusyPriorityType::COUNT)};
};

}  // namespace Fennic::Velin
