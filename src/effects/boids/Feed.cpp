#include "effects/boids/Feed.h"

#include "effects/boids/BoidsManager.h"

#include <algorithm>

namespace Fennic::Solvane::Boids {

int FeedMask::BitNamed(std::string_view name) {
    static constexpr std::string_view Names[] = {"Layer_Basic",
                                                 "Layer_Hand",
                                                 "Layer_BigFish",
                                                 "Layer_InDoorFish",
                                                 "Layer_InDoorFish_Hand",
                                                 "Layer_InDoorSwimFish",
                                                 "Layer_InDoorSwimFish_Hand",
                                                 "Category_Self",
                                                 "Category_Global"};
    const auto* const found = std::ranges::find(Names, name);
    return found == std::end(Names) ? -1 : static_cast<int>(found - std::begin(Names));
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
