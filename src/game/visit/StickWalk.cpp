/*
 * Moves the player's body once per frame, by the stick's level velocity plus a fall speed that is
 * carried from frame to frame. Before that, the capsule is put under the head, so that steps taken
 * in the real room count for collisions too.
 */
#include "game/visit/StickWalk.h"

#include "host/frame/Clock.h"
#include "host/objects/SceneObject.h"
#include "host/physics/CapsuleMover.h"
#include "host/physics/Queries.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"
#include "platform/tracking/HandTracker.h"

namespace Fennic::Solvane::Visit {

using Platform::VRPlatformManager;

void StickWalk::OnFrame() {
    const auto& hub = VRPlatformManager::Instance();
    if (!hub->IsInitialized()) {
        return;
    }
    const auto body = Self()->Get<Host::CapsuleMover>();
    const glm::vec3 head = Place()->PointToLocal(hub->HeadObject()->Place()->Position());
    body->SetCentre({head.x, body->Centre().y, head.z});

    const auto seconds = static_cast<float>(Host::Clock::FrameTime());
    // On the ground the speed restarts at 0 but still gets one frame of gravity, so the body keeps
    // pressing down. With a gravity of -10 and frames of 0.02 s, it falls at -0.2, -0.4, -0.6.
    // With no ground below, it hangs still.
    m_fallSpeed = IsOverGround() ? (body->IsGrounded() ? 0 : m_fallSpeed) + Host::Physics::Gravity.y * seconds : 0;
    body->Move((WantedVelocity() + glm::vec3(0, m_fallSpeed, 0)) * seconds);
}

bool StickWalk::IsOverGround() const {
    constexpr float Deepest = 100;
    const auto body = Self()->Get<Host::CapsuleMover>();
    return Host::Physics::Cast({Place()->PointToWorld(body->Centre()), {0, -1, 0}}, Deepest,
                               {.triggers = Host::Physics::Triggers::Ignore})
        .has_value();
}

glm::vec3 StickWalk::WantedVelocity() const {
    const glm::vec2 stick = VRPlatformManager::Platform()->GetAxisStick2D(Platform::VRDefine::HandType::Left);
    constexpr glm::vec3 Up{0, 1, 0};
    // The head's right side stays level when it nods, whereas its forward vector has no level part
    // when it points straight down.
    const glm::vec3 right = VRPlatformManager::Instance()->HeadObject()->Place()->Right();
    const glm::vec3 ahead = glm::normalize(glm::cross(right, Up));  // also for who looks at his feet
    return (glm::cross(Up, ahead) * stick.x + ahead * stick.y) * m_speed;
}

}  // namespace Fennic::Solvane::Visit
