#include "game/menus/achievements/AchievementManager.h"

namespace Fennic::Solvane::Achievement {

AchievementManager::AchievementManager(Host::Ref<IAchievementUnlocker> unlocker) : m_unlocker(std::move(unlocker)) {
    if (s_instance) {
        throw AchievementManagerException("AchievementManager has already been generated");
    }
    s_instance = this;
}

Host::Task<bool> AchievementManager::UnlockAsync(Element element) {
    const bool isSuccess = co_await m_unlocker->UnlockAsync(element);
    m_subjectOnAchievementUnlocked.Publish({element, isSuccess});
    co_return isSuccess;
}

Host::Task<bool> AchievementManager::SubmitProgressAsync(Element element, int progress) {
    const bool isUnlocked = co_await m_unlocker->SetProgressAsync(element, progress);
    if (isUnlocked) {
        m_subjectOnAchievementUnlocked.Publish({element, true});
    }
    co_return isUnlocked;
}

Host::Task<UnlockedFlags> AchievementManager::TryCheckAllUnlockedAsync(Elements elements) const {
    return m_unlocker->TryCheckAllUnlockedAsync(std::move(elements));
}

}  // namespace Fennic::Solvane::Achievement
