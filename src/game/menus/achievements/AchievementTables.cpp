#include "game/menus/achievements/AchievementTables.h"

#include "host/base/TypeText.h"

#include <fmt/format.h>

namespace Fennic::Solvane::Achievement::Game {
namespace {

std::string Describe(const BaseTableElementAchievement& row, std::string_view details) {
    return fmt::format("{} (ID: {}{})", Host::ShortTypeText(typeid(row)), row.Id(), details);
}

std::string TargetText(SetterType scope, int index) {
    return fmt::format(", Target: {}-{}", Host::EnumText(scope), index);
}

}  // namespace

std::string TableElementAchievement::ToString() const {
    return Describe(*this, "");
}

std::string TableElementAchievementSequenceIndex::ToString() const {
    return Describe(*this, fmt::format(", SQID: {}, Event: {}", SequenceIndex, Host::EnumText(EventMode)));
}

std::string TableElementAchievementSwitch::ToString() const {
    return Describe(*this, TargetText(ValueType, Index));
}

std::string TableElementAchievementSwitchCount::ToString() const {
    return Describe(*this, TargetText(ValueType, Index));
}

std::string TableElementAchievementVariable::ToString() const {
    return Describe(*this, fmt::format("{} >= {}", TargetText(ValueType, Index), AchieveValue));
}

std::string TableElementAchievementBulkUnlockedCheck::ToString() const {
    return Describe(*this, fmt::format(", Target: {}", TargetAchievement));
}

}  // namespace Fennic::Solvane::Achievement::Game
