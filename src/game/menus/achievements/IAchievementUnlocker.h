// What an achievement is to the game, and the service that keeps them. `AchievementManager` is the door to it.
#pragma once

#include "host/frame/Task.h"
#include "host/objects/Ref.h"

#include <optional>
#include <vector>

namespace Fennic::Solvane::Achievement {

/// Anything that names an achievement: an asset, a row of a rule table, a command.
class IAchievementElement {
public:
    virtual ~IAchievementElement() = default;

    virtual int Id() const = 0;
};

using Element = Host::Ref<IAchievementElement>;
using Elements = std::vector<Element>;

/// Whether each of several achievements is unlocked; empty when the service gave no answer.
using UnlockedFlags = std::optional<std::vector<bool>>;

class IAchievementUnlocker {
public:
    virtual ~IAchievementUnlocker() = default;

    /// Gives true only when this very call has unlocked the achievement.
    virtual Host::Task<bool> UnlockAsync(Element element) = 0;
    /// Raises the count of an achievement that counts. Gives true when that has unlocked it.
    virtual Host::Task<bool> SetProgressAsync(Element element, int targetCount) = 0;
    virtual Host::Task<UnlockedFlags> TryCheckAllUnlockedAsync(Elements elements) = 0;
};

}  // namespace Fennic::Solvane::Achievement
