// Finds room for a menu between the player's eyes and the things around him:
//
//     MakeRoomForMenu();  // before the menu opens
//     const float share = FreeShare({middle, rotation, {0.9f, 0.8f}}, Velin::EnvironmentLayers());
//     menu->SetPosition(Host::Lerp(eyes, middle, share));
//     menu->SetLocalScale(glm::vec3(share));
#pragma once

#include "host/physics/Queries.h"

#include <glm/vec2.hpp>

namespace Fennic::Solvane {

/// A flat rectangle in the world, with its width and height in metres.
struct PanelFace {
    glm::vec3 middle{0};
    glm::quat rotation{1, 0, 0, 0};
    glm::vec2 size{0};
};

/// Returns the nearest solid collider on `layers` between the player's eyes and a point, both in the world. `radius` is
/// how far it may lie beside the line, in metres. What he holds in a hand does not count.
std::optional<Host::RayHit> ThingBefore(const glm::vec3& point, std::uint32_t layers, float radius = 0);

/// Returns how much of the way from the player's eyes to a panel is free of such things, from 0.25
/// to 1. A panel that comes nearer by this share, and shrinks as much, looks the same to him and is hidden by nothing.
float FreeShare(const PanelFace& panel, std::uint32_t layers);

/// Moves the player straight back until no wall or thing is within his arm's reach, or until something behind him is in
/// the way. A short darkness hides the jump. His body then faces where he looks. A leap that has begun ends first.
void MakeRoomForMenu();

}  // namespace Fennic::Solvane
