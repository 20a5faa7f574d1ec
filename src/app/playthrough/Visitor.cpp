/*
 * Plays by handing mouse and key events to the running input devices, then waiting about as long
 * as a person would take. Both kinds of looking and turning end in TurnHead, which converts
 * degrees into mouse movement. LookAtAsync, PressAsync and ReleaseAsync send their event during
 * the call itself, and the task they return is only the wait after it.
 */
#include "app/playthrough/Visitor.h"

#include "host/frame/Clock.h"
#include "host/frame/Waits.h"
#include "host/input/InputDevices.h"
#include "platform/VRPlatformManager.h"
#include "platform/laser/LaserController.h"
#include "platform/tracking/HandTracker.h"

#include <cmath>

namespace Fennic::Solvane::Visitor {
namespace {

using Platform::VRPlatformManager;

constexpr float DegreesPerPixel = 0.5f;  // of the mouse's way
constexpr double Glance = 0.1;           // seconds
constexpr double Click = 0.2;

void Do(const Host::DeviceEvent& event) {
    Host::InputDevices::Running().Receive(event);
}

void TurnHead(float degreesRight, float degreesUp) {
    Do(Host::MouseMoveEvent{.delta = glm::vec2(degreesRight, degreesUp) / DegreesPerPixel});
}

const Host::Transform& Head() {
    return *VRPlatformManager::Instance()->HeadObject()->Place();
}

}  // namespace

Host::Task<> LookAtAsync(glm::vec3 point) {
    const glm::vec3 way = Head().Parent()->PointToLocal(point) - Head().LocalPosition();
    const glm::vec3 now = Head().LocalEulerAngles();
    // The angle x grows downwards, so adding it subtracts the present upward tilt. At x = 350 the
    // remainder is -10, and a point 30 degrees up needs 30 - 10 = 20 more.
    TurnHead(glm::degrees(std::atan2(way.x, way.z)) - now.y,
             glm::degrees(std::atan2(way.y, std::hypot(way.x, way.z))) + std::remainder(now.x, 360.0f));
    return Host::Delay(Glance);
}

Host::Task<> PointAtAsync(glm::vec3 point) {
    co_await LookAtAsync(point);
    const glm::vec3 laser = VRPlatformManager::Instance()->RightHandObject()->Laser()->Place()->Position();
    // Measured after the first look, since turning moves the laser too. Shifting the target by
    // head minus laser makes his gaze parallel to the line from laser to point.
    co_await LookAtAsync(point + Head().Position() - laser);
}

Host::Task<> TurnAsync(float degrees, float seconds) {
    for (float left = 1; left > 0;) {
        // The last share is whatever is left, so the shares add up to the full turn. With zero
        // seconds it all happens in one frame.
        const float share = seconds > 0 ? std::min(left, Host::Clock::FrameTime() / seconds) : left;
        TurnHead(degrees * share, 0);
        left -= share;
        co_await Host::NextFrame();
    }
}

Host::Task<> WalkAsync(float seconds) {
    constexpr std::uint16_t KeyW = 26;
    Do(Host::KeyEvent{.key = KeyW, .character = 'w', .isDown = true});
    co_await Host::Delay(seconds);
    Do(Host::KeyEvent{.key = KeyW, .character = 'w', .isDown = false});
    co_await Host::Delay(Glance);
}

Host::Task<> PressAsync(Host::MouseButton button) {
    Do(Host::MouseButtonEvent{.button = button, .isDown = true});
    return Host::Delay(Click);
}

Host::Task<> ReleaseAsync(Host::MouseButton button) {
    Do(Host::MouseButtonEvent{.button = button, .isDown = false});
    return Host::Delay(Click);
}

}  // namespace Fennic::Solvane::Visitor
