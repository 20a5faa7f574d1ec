// The unlocker that asks the headset's achievement service, and the one that stands in where there is no service at
// all.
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

/// A reply that is missing, an error or without data reads as false, or as no answer.
class MetaQuestAchievementUnlocker final : public IAchievementUnlocker {
public:
    Host::Task<bool> UnlockAsync(Element element) override;
    /// Never lowers a count.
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
