/*
 * Looks up achievement entries by number and passes achievement requests on to the platform
 * object, which does the actual work.
 */
#include "platform/AchievementController.h"

#include "platform/devices/BaseVRPlatform.h"

#include <algorithm>

namespace Fennic::Platform {

std::optional<DataAchivement::Param> DataAchivement::FindData(int id) const {
    // The result is a copy, so it stays valid if `Params` changes later.
    const auto found = std::ranges::find(Params, id, &Param::ID);
    return found == Params.end() ? std::nullopt : std::optional(*found);
}

void AchievementController::PrepareAchievement(int id) {
    m_platform->PrepareAchievement(id);
}

void AchievementController::UnlockAchievement(int id) {
    m_platform->UnlockAchievement(id);
}

void AchievementController::ClearAllAchievements() {
    m_platform->ClearAllAchievements();
}

}  // namespace Fennic::Platform
