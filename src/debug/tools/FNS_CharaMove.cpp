/*
 * Turns keyboard axes and key presses into a shift of the object in each frame, and resets an
 * object that has dropped too low.
 */
#include "debug/tools/FNS_CharaMove.h"

#include "host/frame/Clock.h"
#include "host/input/Keys.h"
#include "host/objects/Transform.h"

namespace FNSound {

void FNS_CharaMove::OnFrame() {
    namespace Keys = Host::Keys;
    glm::vec3 velocity = Place()->DirectionToWorld({Keys::Axis("Horizontal"), 0, Keys::Axis("Vertical")}) * m_speed;
    if (Keys::WentDown("Jump") || Keys::WentDown("q")) {
        velocity.y += m_jumpPower;
    }
    if (Keys::WentDown("e")) {
        velocity.y -= m_jumpPower;
    }
    // Frame time scales the jump as well: 15 m/s at 60 frames per second lifts by 0.25 m.
    Place()->Translate(velocity * Host::Clock::FrameTime(), Host::Space::World);
}

void FNSoundLocomotion::OnFrame() {
    constexpr float LowestHeight = -20;
    if (Place()->Position().y < LowestHeight) {
        Place()->SetPose({});
    }
}

}  // namespace FNSound
