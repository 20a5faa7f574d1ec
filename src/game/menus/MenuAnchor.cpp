#include "game/menus/MenuAnchor.h"

#include "engine/player/locomotion/CharacterMovement.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "game/menus/RoomForMenu.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"
#include "platform/tracking/BaseTracker.h"

#include <algorithm>
#include <utility>

namespace Fennic::Solvane {
namespace {

/// Whether he pushes a stick, and neither walks nor turns.
bool PushesStickInVain() {
    constexpr float Push = 0.5f;
    using Platform::VRDefine::HandType;
    const auto locomotion = Velin::LocomotionController::Find();
    const auto& device = Platform::VRPlatformManager::Platform();
    return locomotion && !locomotion->IsAllowMove() &&
           std::max(glm::length(device->GetAxisStick2D(HandType::Left)),
                    glm::length(device->GetAxisStick2D(HandType::Right))) > Push;
}

}  // namespace

void MenuAnchor::OnEnabled() {
    m_formerPlace.reset();
    BaseFetcherWithOffset::OnEnabled();
}

void MenuAnchor::OnLateFrame() {
    BaseFetcherWithOffset::OnLateFrame();
    const auto& hub = Platform::VRPlatformManager::Instance();
    if (!hub || !hub->HeadObject()) {
        return;
    }
    const Host::ScaledPose here{Place()->Position(), Place()->Rotation(), Place()->LocalScale()};
    if (m_followsGaze) {
        FollowGaze(here);
    } else if (PushesStickInVain() && !IsInSight(here)) {
        FetchAnew();
    }
}

void MenuAnchor::FollowGaze(const Host::ScaledPose& here) {
    constexpr float Patience = 1;  // seconds
    if (IsInSight(here)) {
        m_secondsLost = 0;
    } else if (m_formerPlace && IsInSight(*m_formerPlace)) {
        Pin(*std::exchange(m_formerPlace, here));
    } else if ((m_secondsLost += Host::Clock::UnscaledFrameTime()) > Patience) {
        m_formerPlace = here;
        FetchAnew();
    }
}

/// Whether the player sees the menu when it is in this place, from near enough to read it and not too much aslant.
bool MenuAnchor::IsInSight(const Host::ScaledPose& place) const {
    constexpr float EdgeOfSight = 45;  // degrees; less for a menu that he sees aslant
    const Host::Transform& head = *Platform::VRPlatformManager::Instance()->HeadObject()->Place();
    // What counts is the part that is nearest to him: he may have stepped up to its side.
    const glm::vec3 eyes = glm::inverse(place.rotation) * (head.Position() - place.position) / place.scale;
    const glm::vec3 part{std::clamp(eyes.x, -m_size.x / 2, m_size.x / 2), 0, m_distance};
    const glm::vec3 toMenu = Host::Normalised(place.rotation * (part - eyes));
    glm::vec3 gaze = head.Forward();
    gaze.y = std::max(gaze.y, std::min(toMenu.y, 0.0f));  // he may look down at his hands
    const float aslant = Host::Angle(toMenu, place.rotation * Host::Axis::Forward);
    return glm::distance(part, eyes) < 2 * m_distance && Host::Angle(toMenu, gaze) + aslant / 2 < EdgeOfSight;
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
    const glm::vec3 facing = Host::EulerRotation({lean, Host::EulerAngles(head.Rotation()).y, 0}) * Host::Axis::Forward;
    const bool isLying = head.Up().y < 0.5f;  // or he looks at his feet
    const glm::quat rotation = Host::LookRotation(facing, isLying ? head.Up() : Host::Axis::Up);
    const float share = FreeShare({eyes + gaze * m_distance, rotation, m_size}, Velin::EnvironmentLayers());
    return Host::ScaledPose{eyes + share * m_distance * (gaze - rotation * Host::Axis::Forward), rotation,
                            glm::vec3(share)};
}

}  // namespace Fennic::Solvane
