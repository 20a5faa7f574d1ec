// The two kinds of unlock rule that consist of several table rows; see AchievementTables.h.
// `SolvaneAchievementController` creates one resolver for each such achievement, and the resolver unlocks it.
#pragma once

#include "game/menus/achievements/AchievementTables.h"
#include "host/frame/Subscription.h"

#include <set>

namespace Fennic::Solvane::Achievement::Game {

class AchievementResolver : public Host::Object, public IAchievementElement {
public:
    explicit AchievementResolver(int achievementId) : m_achievementId(achievementId) {}

    int Id() const override { return m_achievementId; }

    /// Starts listening for the events of the rule. Call it after adding the last row.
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

/// Unlocks its achievement when the last switch of its set is turned on.
class AchievementSwitchCountResolver final : public AchievementResolver {
public:
    AchievementSwitchCountResolver(int achievementId, SetterType valueType)
        : AchievementResolver(achievementId), m_valueType(valueType) {}

    SetterType ValueType() const { return m_valueType; }
    /// Returns false if the set already has this switch.
    bool AddSwitchIndex(int index) { return m_hashSetSwitchIndex.insert(index).second; }

private:
    Host::Subscription Listen() override;

    SetterType m_valueType;
    std::set<int> m_hashSetSwitchIndex;
};

/// Unlocks its achievement when all its target achievements are unlocked. It asks the service for them after each
/// attempt to unlock one of them.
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
    bool m_isCheckDue = false;  // a target was unlocked after the running check began, so check again
};

}  // namespace Fennic::Solvane::Achievement::Game
