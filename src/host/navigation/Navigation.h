// Finds points on walkable ground.
//
// This folder lets characters find their way. Mark the ground with a `WalkableGround`, and give characters a
// `PathWalker`, whose header shows both. `PathObstacle`s block the way.
#pragma once

#include <glm/vec3.hpp>

#include <cstdint>
#include <optional>

namespace Host::Navigation {

/// The mask of all areas: one bit for each, 0 to 15.
inline constexpr std::uint32_t AllAreas = 0xffff;

/// Returns the nearest point on walkable ground, at most `radius` metres away, on one of the areas. Empty if there is
/// none.
std::optional<glm::vec3> Nearest(const glm::vec3& point, float radius, std::uint32_t areaMask = AllAreas);

}  // namespace Host::Navigation
