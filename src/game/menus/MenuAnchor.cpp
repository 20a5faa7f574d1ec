#include "game/menus/MenuAnchor.h"

#include "engine/player/locomotion/CharacterMovement.h"
#include "game/menus/RoomForMenu.h"
#include "host/base/Math.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/BaseTracker.h"

#include <algorithm>

namespace Fennic::Solvane {

std::optional<Host::ScaledPose> MenuAnchor::InternalGetFetchTarget() const {
    const auto& hub = Platform::VRPlatformManager::Instance();
    if (!hub || !hub->HeadObject()) {
        return std::nullopt;
    }
    const Host::Transform& head = *hub->HeadObject()->Place();
    const glm::vec3 eyes = head.Position();
    const glm::vec3 gaze = head.Forward();
    const float pitch = -glm::degrees(std::asin(std::clamp(gaze.y, -1.0f, 1.0f)));
    const float lean = pitch - std::clamp(pitch, -m_steepestUpright, m_steepestUpright);
    const glm::quat rotation = Host::EulerRotation({lean, Host::EulerAngles(head.Rotation()).y, 0});
    const float share = FreeShare({eyes + gaze * m_distance, rotation, m_size}, Velin::EnvironmentLayers());
    return Host::ScaledPose{eyes + share * m_distance * (gaze - rotation * Host::Axis::Forward), rotation,
                            glm::vec3(share)};
}

}  // namespace Fennic::Solvane
