// The unlocker that uses the headset's achievement service, and a dummy for games without any service.
#pragma once

#include "game/menus/achievements/IAchievementUnlocker.h"

#include <string>
#include <string_view>

namespace Fennic::Solvane::Achievement {

namespace MetaQuestAchievementNaming {

inline constexpr std::string_view PREFIX = "achievement_";

/// The name by which the headset's service knows an achievement: "achievement_000012".
std::string CreateAPIName(int achievementId);

}  // namespace MetaQuestAchievementNaming

/// Unlocks achievements through the headset's service. If its reply is missing, an error or without data, the
/// operations return false, or no flags.
class MetaQuestAchievementUnlocker final : public IAchievementUnlocker {
public:
    Host::Task<bool> UnlockAsync(Element element) override;
    /// Never lowers the count that the service has stored.
    Host::Task<bool> SetProgressAsync(Element element, int targetCount) override;
    Host::Task<UnlockedFlags> TryCheckAllUnlockedAsync(Elements elements) override;
};

/// Unlocks nothing.
class DummyAchievementUnlocker final : public IAchievementUnlocker {
public:
    Host::Task<bool> UnlockAsync(Element /*element*/) override { co_return false; }
    Host::Task<bool> SetProgressAsync(Element /*element*/, int /*targetCount*/) override { co_return false; }
    Host::Task<UnlockedFlags> TryCheckAllUnlockedAsync(Elements elements) override {
        co_return std::vector<bool>(elements.size(), false);
    }
};

}  // namespace Fennic::Solvane::Achievement
