#include "game/menus/achievements/AchievementResolvers.h"

#include "engine/core/values/VelinValueWriters.h"
#include "engine/state/LocalStates.h"
#include "game/menus/achievements/AchievementManager.h"
#include "host/frame/Finally.h"

#include <algorithm>

namespace Fennic::Solvane::Achievement::Game {
namespace {

struct AchievementElementBulkUnlockedCheck final : IAchievementElement {
    explicit AchievementElementBulkUnlockedCheck(int id) : achievementId(id) {}
    int Id() const override { return achievementId; }

    int achievementId;
};

}  // namespace

void AchievementResolver::Unlock() {
    if (!m_listening.IsOver()) {
        AchievementManager::Instance()->UnlockAsync(this).Forget();
    }
}

// ---- All switches of a set ----

Host::Subscription AchievementSwitchCountResolver::Listen() {
    const auto isOn = [this](int index) { return Velin::VelinSwitchWriter::GetValue(nullptr, m_valueType, index); };
    return Velin::VelinSwitchWriter::ValueChangedObservable(nullptr, m_valueType)
        .Where([this](const Velin::SwitchChange& change) {
            return change.Flag && m_hashSetSwitchIndex.contains(change.Index);
        })
        .Where([this, isOn] { return std::ranges::all_of(m_hashSetSwitchIndex, isOn); })
        .Subscribe([this] { Unlock(); });
}

// ---- All of several achievements ----

bool AchievementBulkUnlockedCheckResolver::AddTargetAchievement(int targetId) {
    if (targetId == Id() || IsTarget(targetId)) {
        return false;
    }
    m_targets.emplace_back(std::make_shared<AchievementElementBulkUnlockedCheck>(targetId));
    return true;
}

bool AchievementBulkUnlockedCheckResolver::IsTarget(int id) const {
    return std::ranges::any_of(m_targets, [id](const Element& target) { return target->Id() == id; });
}

Host::Subscription AchievementBulkUnlockedCheckResolver::Listen() {
    return AchievementManager::Instance()
        ->OnAchievementUnlockedAsObservable()
        .Where([this](const UnlockAttempt& attempt) { return attempt.element && IsTarget(attempt.element->Id()); })
        .Subscribe([this] { CheckAsync().Forget(); });
}

Host::Task<> AchievementBulkUnlockedCheckResolver::CheckAsync() {
    m_isCheckDue = true;
    if (std::exchange(m_isInProgress, true)) {
        co_return;
    }
    const Host::Finally ended([this] { m_isInProgress = false; });
    while (std::exchange(m_isCheckDue, false)) {
        const UnlockedFlags flags = co_await AchievementManager::Instance()->TryCheckAllUnlockedAsync(m_targets);
        if (flags && std::ranges::count(*flags, true) >= std::ssize(m_targets)) {
            Unlock();
            co_return;
        }
    }
}

}  // namespace Fennic::Solvane::Achievement::Game
