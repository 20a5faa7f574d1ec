#include "effects/boids/Feed.h"

#include "effects/boids/BoidsManager.h"

#include <algorithm>

namespace Fennic::Solvane::Boids {

std::optional<std::uint32_t> FeedMask::Named(std::string_view name) {
    static constexpr std::pair<std::string_view, std::uint32_t> Names[] = {
        {"Layer_Basic", Layer_Basic},
        {"Layer_Hand", Layer_Hand},
        {"Layer_BigFish", Layer_BigFish},
        {"Layer_InDoorFish", Layer_InDoorFish},
        {"Layer_InDoorFish_Hand", Layer_InDoorFish_Hand},
        {"Layer_InDoorSwimFish", Layer_InDoorSwimFish},
        {"Layer_InDoorSwimFish_Hand", Layer_InDoorSwimFish_Hand},
        {"Category_Self", Category_Self},
        {"Category_Global", Category_Global},
        {"Layer_All", Layer_All},
    };
    const auto* const found = std::ranges::find(Names, name, &std::pair<std::string_view, std::uint32_t>::first);
    return found == std::end(Names) ? std::nullopt : std::optional(found->second);
}

Feed FeedSetting::CreateFeed(const Host::Transform& parent) const {
    const glm::vec3 position = Target ? Target->Place()->Position() : parent.Position();
    return {position, Distance, MinDistance, Power, PowerPower, VectorType, FeedShape};
}

void GlobalBoidsFeed::OnEnabled() {
    BoidsManager::AddFeeds(this);
}

void GlobalBoidsFeed::OnDisabled() {
    BoidsManager::RemoveFeeds(this);
}

}  // namespace Fennic::Solvane::Boids
