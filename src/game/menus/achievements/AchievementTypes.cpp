#include "game/menus/achievements/AchievementTypes.h"

#include "game/menus/achievements/AchievementEvent.h"
#include "game/menus/achievements/AchievementInstallers.h"
#include "game/menus/achievements/DebugAchievementUnlocker.h"
#include "game/menus/achievements/SolvaneAchievementController.h"
#include "host/objects/types/TypeRegistry.h"

namespace Fennic::Solvane {

void RegisterAchievementTypes(Host::TypeRegistry& types) {
    using namespace Achievement;
    using namespace Achievement::Game;
    types.Add<DebugAchievementInstaller, MetaQuestAchievementInstaller, AchievementInstaller>();
    types.Add<DataAchievementElement, DataAchievementElementList, AchievementEvent, SolvaneAchievementController>();
    types.Add<AchievementTableSequenceIndex, AchievementTableSwitch, AchievementTableSwitchCount,
              AchievementTableVariable, AchievementTableBulkUnlockedCheck>();
    types.Add<AchievementTable, AchievementNameIDTable, AchievementTableOld>();
    types.Add<DebugAchievementUnlocker::SaveDataAchievements>();
}

}  // namespace Fennic::Solvane
