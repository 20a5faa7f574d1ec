/*
 * Translates mask names into bits, turns authored feeds into plain values for one simulation step,
 * and keeps global feeds registered with the manager while they are enabled.
 */
#include "effects/boids/Feed.h"

#include "effects/boids/BoidsManager.h"

#include <algorithm>
#include <ranges>

namespace Fennic::Solvane::Boids {
namespace {

// Both lookups below read this table, so a new mask needs an entry here before content can name
// it.
constexpr std::pair<std::string_view, std::uint32_t> NamedMasks[] = {
    {"Layer_Basic", FeedMask::Layer_Basic},
    {"Layer_Hand", FeedMask::Layer_Hand},
    {"Layer_BigFish", FeedMask::Layer_BigFish},
    {"Layer_InDoorFish", FeedMask::Layer_InDoorFish},
    {"Layer_InDoorFish_Hand", FeedMask::Layer_InDoorFish_Hand},
    {"Layer_InDoorSwimFish", FeedMask::Layer_InDoorSwimFish},
    {"Layer_InDoorSwimFish_Hand", FeedMask::Layer_InDoorSwimFish_Hand},
    {"Category_Self", FeedMask::Category_Self},
    {"Category_Global", FeedMask::Category_Global},
    {"Layer_All", FeedMask::Layer_All},
};

}  // namespace

std::optional<std::uint32_t> FeedMask::Named(std::string_view name) {
    const auto* const found = std::ranges::find(NamedMasks, name, &std::pair<std::string_view, std::uint32_t>::first);
    return found == std::end(NamedMasks) ? std::nullopt : std::optional(found->second);
}

std::vector<std::string_view> FeedMask::Names() {
    // The views point to string literals, so they stay valid after the return.
    const auto names = NamedMasks | std::views::keys;
    return {names.begin(), names.end()};
}

Feed FeedSetting::CreateFeed(const Host::Transform& parent) const {
    const glm::vec3 position = Target ? Target->Place()->Position() : parent.Position();
    // The values follow the member order of `Feed`; swapping two of the floats would still
    // compile.
    return {position, Distance, MinDistance, Power, PowerPower, VectorType, FeedShape};
}

void GlobalBoidsFeed::OnEnabled() {
    BoidsManager::AddFeeds(this);
}

void GlobalBoidsFeed::OnDisabled() {
    BoidsManager::RemoveFeeds(this);
}

}  // namespace Fennic::Solvane::Boids
