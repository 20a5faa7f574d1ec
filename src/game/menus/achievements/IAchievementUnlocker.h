// The interfaces of an achievement and of the service that stores which are unlocked. The game unlocks achievements
// through `AchievementManager`.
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

    /// Returns true only if this call has unlocked the achievement, not if it was unlocked before.
    virtual Host::Task<bool> UnlockAsync(Element element) = 0;
    /// Raises the progress of an achievement that unlocks at a certain count. Returns true if this has unlocked it.
    virtual Host::Task<bool> SetProgressAsync(Element element, int targetCount) = 0;
    virtual Host::Task<UnlockedFlags> TryCheckAllUnlockedAsync(Elements elements) = 0;
};

}  // namespace Fennic::Solvane::Achievement
