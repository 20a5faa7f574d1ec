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
    m_secondsLost = m_secondsToFollow > 0 && IsLost() ? m_secondsLost + Host::Clock::UnscaledFrameTime() : 0;
    if (m_secondsLost > m_secondsToFollow) {
        FetchAnew();
    }
}

/// Whether the menu is out of his sight. A menu that is far away, or that he sees at a slant, is lost as soon as he
/// looks past it: it has opened where the headset lay, and he has put that on elsewhere. While he looks down at his
/// hands, no menu is lost.
bool MenuAnchor::IsLost() const {
    constexpr float EdgeOfSight = 60;  // degrees from the middle of his view to the middle of the menu
    constexpr float EdgeOfGaze = 30;
    const auto& hub = Platform::VRPlatformManager::Instance();
    if (!hub || !hub->HeadObject()) {
        return false;
    }
    const Host::Transform& head = *hub->HeadObject()->Place();
    const float degreesDown = Host::Angle(head.Forward(), Host::Axis::Up) - 90;
    const glm::vec3 way = Place()->PointToWorld({0, 0, m_distance}) - head.Position();
    const bool isLegible =
        glm::length(way) < 2 * m_distance && Host::Angle(way, Place()->Forward()) < m_steepestUpright;
    return degreesDown < m_steepestUpright && Host::Angle(way, head.Forward()) > (isLegible ? EdgeOfSight : EdgeOfGaze);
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
