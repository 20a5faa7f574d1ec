// Decides between owners that want different modes at once. The highest priority that is held is the current one:
//
//     ReservePriorityList m_modes{3};                 // priorities 0 to 2
//     m_modes.ReactiveCurrentPriority().Subscribe([this](int priority) { Show(priority); }).AddTo(this);
//
// An owner has one reservation at a time, or takes tokens, as many as it likes:
//
//     m_modes.AddReserve(2, this);                    // in place of the one before
//     m_modes.RemoveReserve(this);                    // also while `this` is being destroyed
//     const auto token = m_modes.CreateReserveToken(1, this);
#pragma once

#include "foundation/core/ReserveContainer.h"

#include <vector>

namespace Fennic {

/// Base class of `ReservePriorityList` and `ReservePriorityDictionary`.
class BaseReservePriority {
public:
    /// The current priority when nobody holds one.
    static constexpr int DEFAULT_PRIORITY_VALUE = -1;

    BaseReservePriority(const BaseReservePriority&) = delete;
    BaseReservePriority& operator=(const BaseReservePriority&) = delete;
    virtual ~BaseReservePriority() = default;

    /// The highest priority that has a holder.
    int CurrentPriority() const { return m_reactiveCurrentPriority.Value(); }
    Host::ReadOnlyValue<int> ReactiveCurrentPriority() const { return m_reactiveCurrentPriority.ReadOnly(); }
    bool IsDisposed() const { return m_isDisposed; }

    /// Creates a token that holds a priority. Throws an `IndexOutOfRangeException` for a priority out of range. If the
    /// container is disposed, the token holds nothing.
    std::shared_ptr<ReserveContainer::ScopeToken> CreateReserveToken(int priority, const Host::Identity& context = {});

    /// Releases all holders, and completes the stream.
    void Dispose();

    /// Returns the number of holders of each priority: "Reserves[0, 2, 0]"
    std::string ToString() const;

    /// Returns the holders of each priority; "NULL" for one that nobody ever held.
    std::string DumpReserve() const;

protected:
    struct Level {
        int priority;
        std::unique_ptr<ReserveContainer> container;  // empty until the first reservation
    };

    BaseReservePriority() = default;

    /// Returns the entry for a priority in `m_levels`.
    virtual Level& LevelOf(int priority) = 0;

    /// Expires when this is destroyed, as a listener may do inside any change.
    std::weak_ptr<void> Life() const { return m_life; }

    std::vector<Level> m_levels;

private:
    ReserveContainer& GetOrInstantiateReserveContainer(int priority);
    std::unique_ptr<ReserveContainer> InstantiateReserveContainer(int priority);
    void SetMaxPriority(int priority);
    void RecalculateMaxPriority();

    std::shared_ptr<void> m_life = std::make_shared<Host::Unit>();
    bool m_isDisposed = false;
    Host::ReactiveValue<int> m_reactiveCurrentPriority{DEFAULT_PRIORITY_VALUE};
    Host::SubscriptionGroup m_listening;  // to the containers
};

/// Priorities from 0 to a fixed number.
class ReservePriorityList final : public BaseReservePriority {
public:
    explicit ReservePriorityList(int maxCnt);

    /// Reserves `priority` for `o`. Its previous reservation is removed first, even if the new priority is out of
    /// range. If `o` is a host object, the reservation ends when it is destroyed. An empty `o` is ignored.
    void AddReserve(int priority, const Host::Identity& o);

    /// Removes the reservation of `o`, if it has one.
    void RemoveReserve(const Host::Identity& o);

    /// Releases all owners except the first `startIndex`. Owners are in the order in which they were added, except that
    /// a new one takes the place of the one removed last.
    void ForceRemoveFromIndex(int startIndex);

private:
    Level& LevelOf(int priority) override;

    struct Reservation {
        std::shared_ptr<ReserveContainer::ScopeToken> token;
        Host::Subscription ownerEnding;
    };

    SlotTable<Host::Identity, Reservation> m_owners;
};

/// Takes any priority from 0 on. Its texts list them in the order of their first use.
class ReservePriorityDictionary final : public BaseReservePriority {
public:
    explicit ReservePriorityDictionary(int capacity = 0);

private:
    Level& LevelOf(int priority) override;
};

}  // namespace Fennic
