// Unlocks achievements, whichever service stores them. The project's container creates the one manager:
//
//     AchievementManager::Instance()->UnlockAsync(m_achievement).Forget();
//
// Most achievements need no code: see the rule tables in AchievementTables.h.
#pragma once

#include "game/menus/achievements/IAchievementUnlocker.h"
#include "host/base/Errors.h"
#include "host/injection/EntryPoint.h"
#include "host/streams/Stream.h"

namespace Fennic::Solvane::Achievement {

class AchievementManagerException : public Host::Exception {
public:
    using Exception::Exception;
};

struct UnlockAttempt {
    Element element;
    bool isSuccess;  // false also for an achievement that was unlocked before
};

class AchievementManager final : public Host::Object, public Host::Disposable {
public:
    /// Throws `AchievementManagerException` while there is another manager.
    explicit AchievementManager(Host::Ref<IAchievementUnlocker> unlocker);

    /// Returns the manager, or an empty `Ref` if there is none.
    static const Host::Ref<AchievementManager>& Instance() { return s_instance; }

    /// Returns true only if this call has unlocked the achievement, not if it was unlocked before. Either result is
    /// published.
    Host::Task<bool> UnlockAsync(Element element);
    /// Sets the progress of an achievement that unlocks at a certain count. Published only if this unlocks it.
    Host::Task<bool> SubmitProgressAsync(Element element, int progress);
    Host::Task<UnlockedFlags> TryCheckAllUnlockedAsync(Elements elements) const;

    Host::Observable<UnlockAttempt> OnAchievementUnlockedAsObservable() const { return m_subjectOnAchievementUnlocked; }

    void Dispose() override { s_instance = nullptr; }

private:
    static inline Host::Ref<AchievementManager> s_instance;

    Host::Ref<IAchievementUnlocker> m_unlocker;
    Host::Subject<UnlockAttempt> m_subjectOnAchievementUnlocked;
};

}  // namespace Fennic::Solvane::Achievement
