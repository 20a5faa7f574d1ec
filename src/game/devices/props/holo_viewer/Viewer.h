// What all parts of the holo viewer ask about the player.
#pragma once

#include <glm/vec3.hpp>

#include <optional>

namespace Fennic::Solvane::SphereHoloViewer::Viewer {

/// Where the player's head is, in the world. None without the platform hub.
std::optional<glm::vec3> HeadPosition();

}  // namespace Fennic::Solvane::SphereHoloViewer::Viewer
