/*
 * Passes an achievement's index from a sequence to one of two services: the prepare command tells
 * the platform, the unlock command hands a shared element to the achievement manager. If the
 * service is absent, the command is passed over.
 */
#include "game/commands/AchievementCommands.h"

#include "game/commands/MissingService.h"
#include "game/menus/achievements/AchievementManager.h"
#include "platform/AchievementController.h"
#include "platform/VRPlatformManager.h"

namespace Fennic::Velin {

auto BaseCommandAchievement::GetCachedOrCreateAchievementElement()
    -> const std::shared_ptr<AchievementElementCommand>& {
    // The index is copied into the element on the first call, at preload or at play, so it must be
    // final by then.
    if (!m_cachedAchievementElement) {
        m_cachedAchievementElement = std::make_shared<AchievementElementCommand>(TargetAchievementIndex);
    }
    return m_cachedAchievementElement;
}

void BaseCommandAchievement::InternalPasteParameters(const BaseCommand& source) {
    const auto* const achievement = dynamic_cast<const BaseCommandAchievement*>(&source);
    if (!achievement) {
        throw CommandPasteNotSupportedException(source, *this);
    }
    TargetAchievementIndex = achievement->TargetAchievementIndex;
}

Host::Task<> CommandAchievementPrepare::PlayAsync(SequenceProcessor&, Host::CancellationToken) {
    const auto achievements = Platform::VRPlatformManager::Achievement();
    if (!achievements) {
        return PassOver(*this, "platform");
    }
    achievements->PrepareAchievement(TargetAchievementIndex);
    return {};
}

Host::Task<> CommandAchievementUnlock::PlayAsync(SequenceProcessor&, Host::CancellationToken) {
    const auto& manager = Solvane::Achievement::AchievementManager::Instance();
    if (!manager) {
        return PassOver(*this, "achievement manager");
    }
    // The task is not awaited, so the manager receives shared ownership of the element.
    manager->UnlockAsync(GetCachedOrCreateAchievementElement()).Forget();
    return {};
}

}  // namespace Fennic::Velin
