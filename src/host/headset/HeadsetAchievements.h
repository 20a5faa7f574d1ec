// The achievement service of the headset's maker. Its replies come a little later, and may be an error, carry no data,
// or not come at all:
//
//     const auto reply = co_await Host::HeadsetAchievements::UnlockAsync("achievement_000012");
//     return reply && reply->data && reply->data->isJustUnlocked;
#pragma once

#include "host/frame/Task.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace Host {

/// `data` is empty with every error, and sometimes without one.
template <class T>
struct ServiceReply {
    std::string error;
    std::optional<T> data;
};

struct AchievementUpdate {
    bool isJustUnlocked = false;  // by this very request
    std::string name;
};

struct AchievementProgress {
    std::uint64_t count = 0;
    bool isUnlocked = false;
    std::string name;
};

/// Without a headset, or with one that has no such service, no reply comes.
class HeadsetAchievements {
public:
    static Task<std::optional<ServiceReply<AchievementUpdate>>> UnlockAsync(std::string name);

    /// One record for each name, in their order.
    static Task<std::optional<ServiceReply<std::vector<AchievementProgress>>>> ProgressAsync(
        std::vector<std::string> names);

    /// For achievements that count up to a number, at which they unlock.
    static Task<std::optional<ServiceReply<AchievementUpdate>>> AddCountAsync(std::string name, std::uint64_t amount);
};

}  // namespace Host
