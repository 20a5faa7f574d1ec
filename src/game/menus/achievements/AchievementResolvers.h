// The two kinds of rule that take several rows. `SolvaneAchievementController` makes one resolver for each such
// achievement, which then unlocks itself.
#pragma once

#include "game/menus/achievements/AchievementTables.h"
#include "host/frame/Subscription.h"

#include <set>

namespace Fennic::Solvane::Achievement::Game {

class AchievementResolver : public Host::Object, public IAchievementElement {
public:
    explicit AchievementResolver(int achievementId) : m_achievementId(achievementId) {}

    int Id() const override { return m_achievementId; }

    /// Begins to listen. Call it after the last row was added.
    void CreateSubscribe() { m_listening = Listen(); }
    void Dispose() { m_listening.End(); }

protected:
    virtual Host::Subscription Listen() = 0;
    /// Does nothing once the resolver is disposed of.
    void Unlock();

private:
    int m_achievementId;
    Host::Subscription m_listening;
};

/// Unlocks when a switch of its set is turned on, and all the others are on.
class AchievementSwitchCountResolver final : public AchievementResolver {
public:
    AchievementSwitchCountResolver(int achievementId, SetterType valueType)
        : AchievementResolver(achievementId), m_valueType(valueType) {}

    SetterType ValueType() const { return m_valueType; }
    /// Returns false when the set has that switch already.
    bool AddSwitchIndex(int index) { return m_hashSetSwitchIndex.insert(index).second; }

private:
    Host::Subscription Listen() override;

    SetterType m_valueType;
    std::set<int> m_hashSetSwitchIndex;
};

/// Asks for all its targets after each attempt to unlock one of them, and unlocks when none is missing.
class AchievementBulkUnlockedCheckResolver final : public AchievementResolver {
public:
    using AchievementResolver::AchievementResolver;

    /// Returns false for the resolver's own achievement, and for a target that it has already.
    bool AddTargetAchievement(int targetId);

private:
    Host::Subscription Listen() override;
    bool IsTarget(int id) const;
    Host::Task<> CheckAsync();

    Elements m_targets;
    bool m_isInProgress = false;
    bool m_isCheckDue = false;  // a target has come since the last question, whose answer may not know of it
};

}  // namespace Fennic::Solvane::Achievement::Game
