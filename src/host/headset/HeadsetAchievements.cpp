/*
 * Plays an achievement service on records kept in the simulated headset. Each public function
 * packs its request into a callable and gives it to `ReplyAsync`, which waits a frame, looks at
 * the headset's reply mode and runs the callable only if that is `Good`. In the other modes a
 * request therefore changes no record.
 */
#include "host/headset/HeadsetAchievements.h"

#include "host/frame/Waits.h"
#include "host/headset/HeadsetState.h"
#include "host/headset/SimulatedHeadset.h"

namespace Host {
namespace {

using Replies = SimulatedHeadset::Replies;

/// Only the simulated headset has an achievement service. Null for any other.
SimulatedHeadset* Service() {
    return dynamic_cast<SimulatedHeadset*>(HeadsetState::Current().device);
}

/// What comes back one frame later, with what `answer` gives when all is well.
template <class Answer>
auto ReplyAsync(Answer answer) -> Task<std::optional<ServiceReply<decltype(answer())>>> {
    co_await NextFrame();
    // Looked up after the wait, since the headset can be gone by then. The callables rely on the
    // check below: they use `Service()` without one of their own.
    const SimulatedHeadset* const headset = Service();
    ServiceReply<decltype(answer())> reply;
    if (!headset || headset->replies == Replies::Missing) {
        co_return std::nullopt;
    }
    if (headset->replies == Replies::Good) {
        reply.data = answer();
    } else if (headset->replies == Replies::Empty) {
        reply.data.emplace();
    } else if (headset->replies == Replies::Error) {
        reply.error = "The service refused the request.";
    }
    co_return reply;
}

/// Unlocks it if it is time.
AchievementUpdate Update(AchievementProgress& progress, bool isDue) {
    // Must be worked out before the next line sets the flag, or it would always be false.
    const bool isJustUnlocked = isDue && !progress.isUnlocked;
    progress.isUnlocked = progress.isUnlocked || isDue;
    return {isJustUnlocked, progress.name};
}

AchievementProgress& ProgressOf(const std::string& name) {
    // The first use of a name creates its record, even if only its progress is asked for.
    AchievementProgress& progress = Service()->achievements[name];
    progress.name = name;
    return progress;
}

}  // namespace

Task<std::optional<ServiceReply<AchievementUpdate>>> HeadsetAchievements::UnlockAsync(std::string name) {
    return ReplyAsync([name = std::move(name)] { return Update(ProgressOf(name), true); });
}

Task<std::optional<ServiceReply<std::vector<AchievementProgress>>>> HeadsetAchievements::ProgressAsync(
    std::vector<std::string> names) {
    return ReplyAsync([names = std::move(names)] {
        std::vector<AchievementProgress> records;
        std::ranges::transform(names, std::back_inserter(records), ProgressOf);
        return records;
    });
}

Task<std::optional<ServiceReply<AchievementUpdate>>> HeadsetAchievements::AddCountAsync(std::string name,
                                                                                        std::uint64_t amount) {
    return ReplyAsync([name = std::move(name), amount] {
        AchievementProgress& progress = ProgressOf(name);
        progress.count += amount;
        const auto& goals = Service()->achievementGoals;
        const auto goal = goals.find(name);
        // A name without a goal only counts. With a goal of 10, a count of 8 plus 3 gives 11 and
        // unlocks; later requests still count but report `isJustUnlocked` as false.
        return Update(progress, goal != goals.end() && progress.count >= goal->second);
    });
}

}  // namespace Host
