#include "game/menus/MenuAnchor.h"

#include "engine/player/locomotion/CharacterMovement.h"
#include "game/menus/RoomForMenu.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/BaseTracker.h"

#include <algorithm>

namespace Fennic::Solvane {

void MenuAnchor::OnLateFrame() {
    BaseFetcherWithOffset::OnLateFrame();
    m_secondsLost = m_followsGaze && IsLost() ? m_secondsLost + Host::Clock::UnscaledFrameTime() : 0;
    if (m_secondsLost > m_secondsToFollow) {
        FetchAnew();
    }
}

/// Whether the player sees nothing of the menu, or only its edge, and aslant: it has opened where the headset lay, and
/// he has put that on elsewhere.
bool MenuAnchor::IsLost() const {
    constexpr float EdgeOfSight = 60;  // degrees; less for a menu that he sees aslant
    const auto& hub = Platform::VRPlatformManager::Instance();
    if (!hub || !hub->HeadObject()) {
        return false;
    }
    const Host::Transform& head = *hub->HeadObject()->Place();
    const glm::vec3 toMenu = Host::Normalised(Place()->PointToWorld({0, 0, m_distance}) - head.Position());
    glm::vec3 gaze = head.Forward();
    gaze.y = std::max(gaze.y, toMenu.y);  // he may look down at his hands
    return Host::Angle(toMenu, gaze) + Host::Angle(toMenu, Place()->Forward()) > EdgeOfSight;
}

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
