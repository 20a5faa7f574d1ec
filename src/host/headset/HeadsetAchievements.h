// The achievement service of the headset's manufacturer. Replies arrive some frames later. A reply can be an error, can
// contain no data, or can be missing:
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

/// A reply of the service. `data` is empty if there is an error, and sometimes even without one.
template <class T>
struct ServiceReply {
    std::string error;
    std::optional<T> data;
};

struct AchievementUpdate {
    bool isJustUnlocked = false;  // whether this request has unlocked it
    std::string name;
};

struct AchievementProgress {
    std::uint64_t count = 0;
    bool isUnlocked = false;
    std::string name;
};

/// All functions return nothing if there is no headset, or if it has no such service.
class HeadsetAchievements {
public:
    static Task<std::optional<ServiceReply<AchievementUpdate>>> UnlockAsync(std::string name);

    /// Returns one record for each name, in the same order.
    static Task<std::optional<ServiceReply<std::vector<AchievementProgress>>>> ProgressAsync(
        std::vector<std::string> names);

    /// Adds to the count of an achievement that unlocks at a certain count.
    static Task<std::optional<ServiceReply<AchievementUpdate>>> AddCountAsync(std::string name, std::uint64_t amount);
};

}  // namespace Host
