// Several want a mode at once, and the highest priority that anybody holds wins:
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

/// What lists and dictionaries of priorities have in common.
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

    /// A priority out of range is an `IndexOutOfRangeException`. After disposal the token holds nothing.
    std::shared_ptr<ReserveContainer::ScopeToken> CreateReserveToken(int priority, const Host::Identity& context = {});

    /// Lets go of all holders, and ends the stream.
    void Dispose();

    /// How many hold each priority: "Reserves[0, 2, 0]"
    std::string ToString() const;

    /// Who holds them; "NULL" for a priority that nobody ever held.
    std::string DumpReserve() const;

protected:
    struct Level {
        int priority;
        std::unique_ptr<ReserveContainer> container;  // empty until the first reservation
    };

    BaseReservePriority() = default;

    /// The place of a priority in `m_levels`.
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

    /// Reserves `priority` for `o` in place of the reservation that it had, which goes first: also when the priority
    /// is out of range. Ends with `o`, if that is a host object. Does nothing for nobody.
    void AddReserve(int priority, const Host::Identity& o);

    /// Does nothing when `o` has no reservation.
    void RemoveReserve(const Host::Identity& o);

    /// Releases all owners but the first `startIndex`. They stand in the order in which they came, except that a new
    /// one takes the place of whoever left last.
    void ForceRemoveFromIndex(int startIndex);

private:
    Level& LevelOf(int priority) override;

    struct Reservation {
        std::shared_ptr<ReserveContainer::ScopeToken> token;
        Host::Subscription ownerEnding;
    };

    SlotTable<Host::Identity, Reservation> m_owners;
};

/// Any priorities from 0 on, in the order of their first use.
class ReservePriorityDictionary final : public BaseReservePriority {
public:
    explicit ReservePriorityDictionary(int capacity = 0);

private:
    Level& LevelOf(int priority) override;
};

}  // namespace Fennic
