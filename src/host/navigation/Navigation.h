// Where one can stand. For ways from there to elsewhere see `PathWalker`.
#pragma once

#include <glm/vec3.hpp>

#include <cstdint>
#include <optional>

namespace Host::Navigation {

/// All areas, from 0 to 15, one bit for each.
inline constexpr std::uint32_t AllAreas = 0xffff;

/// The nearest point of any ground, on one of the areas, at most `radius` away.
std::optional<glm::vec3> Nearest(const glm::vec3& point, float radius, std::uint32_t areaMask = AllAreas);

}  // namespace Host::Navigation
