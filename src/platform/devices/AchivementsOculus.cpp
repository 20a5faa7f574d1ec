/*
 * Finds an achievement's service name in the manager's data and hands it to the overload that
 * sends it and awaits the reply.
 */
#include "platform/devices/AchivementsOculus.h"

#include "host/headset/HeadsetAchievements.h"
#include "platform/AchievementController.h"
#include "platform/VRPlatformManager.h"

#include <fmt/format.h>

namespace Fennic::Platform {

Host::Task<bool> AchivementsOculus::UnlockAchivement(int id) {
    // Needs a manager with achievement data, as neither is checked here.
    const auto row = VRPlatformManager::Instance()->AchivementData()->FindData(id);
    if (!row) {
        throw Host::MissingKeyException(fmt::format("There is no achievement {}.", id));
    }
    co_return co_await UnlockAchivement(row->ApiName);
}

Host::Task<bool> AchivementsOculus::UnlockAchivement(std::string name) {
    const auto reply = co_await Host::HeadsetAchievements::UnlockAsync(std::move(name));
    // A missing reply counts as a refusal, like one with an error text.
    co_return reply && reply->error.empty();
}

}  // namespace Fennic::Platform
