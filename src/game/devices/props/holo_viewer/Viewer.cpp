/*
 * Asks the hub for the head on every call and stores nothing, so code that follows the player must
 * call again.
 */
#include "game/devices/props/holo_viewer/Viewer.h"

#include "platform/VRPlatformManager.h"
#include "platform/tracking/BaseTracker.h"

namespace Fennic::Solvane::SphereHoloViewer::Viewer {

std::optional<glm::vec3> HeadPosition() {
    const auto& hub = Platform::VRPlatformManager::Instance();
    return hub ? std::optional(hub->HeadObject()->Place()->Position()) : std::nullopt;
}

}  // namespace Fennic::Solvane::SphereHoloViewer::Viewer
