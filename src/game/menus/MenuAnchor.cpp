#include "game/menus/MenuAnchor.h"

#include "engine/player/locomotion/CharacterMovement.h"
#include "host/base/Math.h"
#include "host/physics/Queries.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/BaseTracker.h"

#include <algorithm>

namespace Fennic::Solvane {
namespace {

constexpr float Distance = 1.2f;  // metres from the eyes to the panels

/// Returns how much of the way from the eyes to the panels is free, as a share from 0 to 1. `rotation` is that of the
/// panels, and `middle` the middle of the largest.
float FreeShare(const glm::vec3& eyes, const glm::vec3& middle, const glm::quat& rotation) {
    constexpr float HalfWidth = 0.45f;  // metres
    constexpr float HalfHeight = 0.4f;
    constexpr float Gap = 0.05f;
    constexpr float Nearest = 0.25f;
    const Host::Physics::Filter things{Velin::EnvironmentLayers(), Host::Physics::Triggers::Ignore};
    float free = 1;
    for (const float x : {-HalfWidth, 0.0f, HalfWidth}) {
        for (const float y : {-HalfHeight, 0.0f, HalfHeight}) {
            const glm::vec3 way = middle + rotation * glm::vec3(x, y, 0) - eyes;
            const float length = glm::length(way);
            if (const auto thing = Host::Physics::Cast({eyes, way / length}, length + Gap, things)) {
                free = std::min(free, (thing->distance - Gap) / length);
            }
        }
    }
    return std::max(free, Nearest);
}

}  // namespace

std::optional<Host::ScaledPose> MenuAnchor::InternalGetFetchTarget() const {
    constexpr float SteepestUpright = 30;  // degrees of his gaze
    const auto& hub = Platform::VRPlatformManager::Instance();
    if (!hub || !hub->HeadObject()) {
        return std::nullopt;
    }
    const Host::Transform& head = *hub->HeadObject()->Place();
    const glm::vec3 eyes = head.Position();
    const glm::vec3 gaze = head.Forward();
    const float pitch = -glm::degrees(std::asin(std::clamp(gaze.y, -1.0f, 1.0f)));
    const float lean = pitch - std::clamp(pitch, -SteepestUpright, SteepestUpright);
    const glm::quat rotation = Host::EulerRotation({lean, Host::EulerAngles(head.Rotation()).y, 0});
    const float scale = FreeShare(eyes, eyes + gaze * Distance, rotation);
    return Host::ScaledPose{eyes + scale * Distance * (gaze - rotation * Host::Axis::Forward), rotation,
                            glm::vec3(scale)};
}

}  // namespace Fennic::Solvane
