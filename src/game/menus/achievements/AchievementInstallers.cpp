#include "game/menus/achievements/AchievementInstallers.h"

#include "game/menus/achievements/AchievementManager.h"
#include "game/menus/achievements/AchievementUnlockers.h"
#include "game/menus/achievements/DebugAchievementUnlocker.h"
#include "host/services/Setting.h"

namespace Fennic::Solvane::Achievement {

void DebugAchievementInstaller::InstallBindings() {
    if (Host::Setting("achievements.debug") == "true") {
        Bind<IAchievementUnlocker, Host::EntryPoint, Host::Disposable>().To<DebugAchievementUnlocker>();
    }
}

void MetaQuestAchievementInstaller::InstallBindings() {
    Bind<IAchievementUnlocker>().To<MetaQuestAchievementUnlocker>().IfUnbound();
}

void AchievementInstaller::InstallBindings() {
    Bind<IAchievementUnlocker>().To<DummyAchievementUnlocker>().IfUnbound();
    Bind<AchievementManager, Host::Disposable>().To<AchievementManager>();
}

}  // namespace Fennic::Solvane::Achievement
