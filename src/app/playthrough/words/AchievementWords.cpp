// What the player has achieved.
#include "app/playthrough/Words.h"
#include "game/menus/achievements/AchievementManager.h"

namespace Fennic::Solvane {
namespace {

struct AskedAchievement final : Achievement::IAchievementElement {
    explicit AskedAchievement(int achievementId) : id(achievementId) {}
    int Id() const override { return id; }

    int id;
};

/// Only a service that answers inside the call can be asked this way, as the file store does.
Truths Unlocked(Arguments arguments) {
    const int id = ReadArgument<int>(arguments);
    const auto check =
        Achievement::AchievementManager::Instance()->TryCheckAllUnlockedAsync({std::make_shared<AskedAchievement>(id)});
    return check.IsDone() && check.Result() == std::vector{true} ? Truths{std::to_string(id)} : Truths{};
}

}  // namespace

void AddAchievementWords(Words& words) {
    words.AddFinding("achievement", Unlocked);
}

}  // namespace Fennic::Solvane
