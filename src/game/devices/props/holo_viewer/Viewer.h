// Where the player is, for all parts of the holo viewer.
#pragma once

#include <glm/vec3.hpp>

#include <optional>

namespace Fennic::Solvane::SphereHoloViewer::Viewer {

/// Returns the world position of the player's head. Absent without the platform hub.
std::optional<glm::vec3> HeadPosition();

}  // namespace Fennic::Solvane::SphereHoloViewer::Viewer
