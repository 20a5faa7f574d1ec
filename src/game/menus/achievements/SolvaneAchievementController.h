// Follows the story by the rules of its tables (AchievementTables.h), and unlocks the achievement of each rule that
// fires. The permanent scene has one. It begins once the engine is ready.
#pragma once

#include "game/menus/achievements/AchievementResolvers.h"
#include "host/objects/Component.h"
#include "host/streams/Stream.h"

#include <map>

namespace Fennic::Solvane::Achievement::Game {

class SolvaneAchievementController final : public Host::Component {
    HOST_TYPE(SolvaneAchievementController, Host::Component, HOST_FIELD(m_tablesAchievement))

public:
    /// Starts the unlock, and does not wait for it.
    static void Unlock(const Element& element);

protected:
    void OnStarted() override;
    void OnDestroyed() override;

private:
    void AddRules();
    /// Adds the rows of the table if it is of that kind.
    template <class Table>
    void AddRows(const Host::Ref<ExcelDataTable::AnyDataTable>& table);
    void Add(const TableElementAchievementSequenceIndex& row);
    void Add(const TableElementAchievementSwitch& row);
    void Add(const TableElementAchievementSwitchCount& row);
    void Add(const TableElementAchievementVariable& row);
    void Add(const TableElementAchievementBulkUnlockedCheck& row);
    template <class Event, class Row>
    void UnlockAt(const Host::Observable<Event>& events, const Row& row);

    std::vector<Host::Ref<ExcelDataTable::AnyDataTable>> m_tablesAchievement;  // others than rule tables are ignored
    std::map<int, std::shared_ptr<AchievementSwitchCountResolver>> m_switchCountResolvers;  // by achievement
    std::map<int, std::shared_ptr<AchievementBulkUnlockedCheckResolver>> m_bulkUnlockedCheckResolvers;
};

}  // namespace Fennic::Solvane::Achievement::Game
