#pragma once

#include <glm/geometric.hpp>

#include <algorithm>
#include <ranges>

namespace Fennic::Solvane::Stealth {

/// Returns the index of the item whose `positionOf` is nearest to the point: the first of equals, and -1 for none.
int IndexOfNearest(const std::ranges::random_access_range auto& items, const glm::vec3& point, auto positionOf) {
    const auto nearest = std::ranges::min_element(items, {}, [&](const auto& item) {
        const glm::vec3 way = positionOf(item) - point;
        return glm::dot(way, way);
    });
    return nearest == items.end() ? -1 : static_cast<int>(nearest - items.begin());
}

}  // namespace Fennic::Solvane::Stealth
