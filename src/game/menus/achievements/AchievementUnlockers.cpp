/*
 * Asks the headset's achievement service to unlock and count, and reduces its nested replies to
 * plain flags. Each operation first turns its elements into the service's names, so a null element
 * throws before a request is made. Progress is read before it is raised, because the service is
 * given an increment and not a total.
 */
#include "game/menus/achievements/AchievementUnlockers.h"

#include "host/base/Errors.h"
#include "host/headset/HeadsetAchievements.h"

#include <fmt/format.h>

namespace Fennic::Solvane::Achievement {
namespace {

using Host::HeadsetAchievements;

std::string NameOf(const Element& element) {
    if (!element) {
        throw Host::EmptyReferenceException("\"element\" must not be null");
    }
    return MetaQuestAchievementNaming::CreateAPIName(element->Id());
}

bool IsJustUnlocked(const std::optional<Host::ServiceReply<Host::AchievementUpdate>>& reply) {
    return reply && reply->data && reply->data->isJustUnlocked;
}

}  // namespace

std::string MetaQuestAchievementNaming::CreateAPIName(int achievementId) {
    // The id is widened before std::abs, since the smallest int has no positive counterpart in an
    // int. The sign stands before the padding: 12 gives "achievement_000012", and -7 gives
    // "achievement_-000007".
    return fmt::format("{}{}{:06}", PREFIX, achievementId < 0 ? "-" : "", std::abs(std::int64_t{achievementId}));
}

Host::Task<bool> MetaQuestAchievementUnlocker::UnlockAsync(Element element) {
    co_return IsJustUnlocked(co_await HeadsetAchievements::UnlockAsync(NameOf(element)));
}

Host::Task<bool> MetaQuestAchievementUnlocker::SetProgressAsync(Element element, int targetCount) {
    const std::string name = NameOf(element);
    const auto reply = co_await HeadsetAchievements::ProgressAsync({name});
    if (!reply || !reply->data || reply->data->empty()) {
        co_return false;
    }
    const std::uint64_t count = reply->data->front().count;
    // Compares by value across signed and unsigned, so a negative target ends here and cannot
    // become a huge increment below. With 3 stored, a target of 10 adds 7; with 10 stored, nothing
    // is sent.
    if (std::cmp_greater_equal(count, targetCount)) {
        co_return false;
    }
    const std::uint64_t missing = static_cast<std::uint64_t>(targetCount) - count;
    co_return IsJustUnlocked(co_await HeadsetAchievements::AddCountAsync(name, missing));
}

Host::Task<UnlockedFlags> MetaQuestAchievementUnlocker::TryCheckAllUnlockedAsync(Elements elements) {
    std::vector<std::string> names;
    for (const Element& element : elements) {
        names.push_back(NameOf(element));
    }
    const auto reply = co_await HeadsetAchievements::ProgressAsync(std::move(names));
    if (!reply || !reply->data) {
        co_return std::nullopt;
    }
    std::vector<bool> flags;
    for (const Host::AchievementProgress& record : *reply->data) {
        flags.push_back(record.isUnlocked);
    }
    co_return flags;
}

}  // namespace Fennic::Solvane::Achievement
