#include "game/menus/achievements/AchievementEvent.h"

#include "game/menus/achievements/AchievementManager.h"

#include <fmt/format.h>

namespace Fennic::Solvane::Achievement {

void AchievementEvent::Run() {
    RequireElement();
    if (!std::exchange(m_hasRun, true) || !m_once) {
        AchievementManager::Instance()->UnlockAsync(m_achievementElement).Forget();
    }
}

void AchievementEvent::RequireElement() const {
    if (!m_achievementElement) {
        throw Host::EmptyReferenceException(
            fmt::format("\"{0}\"のAchievementEventのAchievementElementが指定されていません "
                        "(the AchievementElement of \"{0}\" is not set)",
                        ObjectName()));
    }
}

}  // namespace Fennic::Solvane::Achievement
