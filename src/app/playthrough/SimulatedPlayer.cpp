#include "app/playthrough/SimulatedPlayer.h"

#include "app/playthrough/Body.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/player/TrackingSpace.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/text/loading/LoadingScreenManager.h"
#include "foundation/math/Flat.h"
#include "host/base/Errors.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/frame/Waits.h"
#include "host/input/InputDevices.h"
#include "host/objects/Layers.h"
#include "host/physics/Collider.h"
#include "host/physics/Queries.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/VRPlatformNone.h"
#include "platform/laser/LaserController.h"
#include "platform/tracking/HandTracker.h"

#include <cmath>

namespace Fennic::Solvane::SimulatedPlayer {
namespace {

using Host::Hand;
using Host::SimulatedHeadset;
using Platform::VRPlatformManager;

constexpr float Reach = 1.0f;   // metres from his head, measured along the floor: he bends and stretches
constexpr float Glance = 0.1f;  // seconds
constexpr float Click = 0.2f;
constexpr float HandSpeed = 1.5f;  // metres in a second

void Do(const Host::DeviceEvent& event) {
    Host::InputDevices::Running().Receive(event);
}

Host::KeyEvent KeyOf(std::string_view name, bool isDown) {
    constexpr std::uint16_t KeyCount = 256;
    for (std::uint16_t key = 0; key < KeyCount && !name.empty(); ++key) {
        if (Host::KeyName(key) == name) {
            const auto character = static_cast<char32_t>(name.size() == 1 ? name.front() : 0);
            return {.key = key, .character = character, .isDown = isDown};
        }
    }
    throw Host::FormatException("There is no such key.");
}

const Host::Transform& Head() {
    return *VRPlatformManager::Instance()->HeadObject()->Place();
}

const Host::Transform& Laser() {
    return *VRPlatformManager::Instance()->RightHandObject()->Laser()->Place();
}

/// Waits until he sees the effect of what he has done, for which the game needs two frames.
Host::Task<> SeeAsync(double seconds) {
    return Host::WhenAll(WaitAsync(seconds), Host::Frames(2));
}

/// Calls `step` in each frame with that frame's share of the whole, just before the game reads the devices: like a real
/// movement, it is as fast in a long frame as in a short one. The shares add up to 1.
Host::Task<> OverTimeAsync(float seconds, std::function<void(float share)> step) {
    for (float left = 1; left > 0;) {
        co_await Host::NextFrame(Host::FramePoint::Time);
        const float share = seconds > 0 ? std::min(left, Host::Clock::UnscaledFrameTime() / seconds) : left;
        step(share);
        left -= share;
    }
}

// ---- The headset, whose poses are those in the player's room ----

SimulatedHeadset& Headset() {
    if (!SimulatedHeadset::Current()) {
        throw Host::InvalidOperationException("That takes a headset: \"start: headset\".");
    }
    return *SimulatedHeadset::Current();
}

std::vector<Hand> Each(Hand hands) {
    return hands == Hand::Both ? std::vector{Hand::Left, Hand::Right} : std::vector{hands};
}

/// Turns a direction of the world into one of the room.
glm::quat WorldToRoom() {
    return Headset().head.rotation * glm::inverse(Head().Rotation());
}

glm::vec3 InRoom(const glm::vec3& point) {
    const float size = Velin::TrackingSpace::Root().WorldScale().y;  // of the player, whose room grows with him
    return Headset().head.position + WorldToRoom() * (point - Head().Position()) / size;
}

/// His hands go round with him.
void TurnInRoom(float degreesRight, float degreesUp) {
    Host::Pose& head = Headset().head;
    const glm::quat turn = Host::AxisRotation(degreesRight, Host::Axis::Up);
    head.rotation = turn * head.rotation * Host::AxisRotation(-degreesUp, Host::Axis::Right);
    for (const Hand hand : Each(Hand::Both)) {
        Host::Pose& grip = ControllerOf(hand).grip;
        grip = {head.position + turn * (grip.position - head.position), turn * grip.rotation};
    }
}

Host::Task<> MoveInRoomAsync(Hand hand, glm::vec3 way) {
    const glm::vec3 goal = ControllerOf(hand).grip.position + way;
    const glm::vec3 arm = goal - Headset().head.position;
    if (goal.y < 0) {
        throw Host::InvalidOperationException(fmt::format("That is {:.2f} m below the floor of his room.", -goal.y));
    }
    if (const float distance = std::hypot(arm.x, arm.z); distance > Reach) {
        throw Host::InvalidOperationException(fmt::format("That is {:.1f} m away, and out of reach.", distance));
    }
    co_await OverTimeAsync(glm::length(way) / HandSpeed,
                           [=](float share) { ControllerOf(hand).grip.position += way * share; });
    co_await SeeAsync(Glance);
}

// ---- Either device ----

void TurnHead(float degreesRight, float degreesUp) {
    if (SimulatedHeadset::Current()) {
        TurnInRoom(degreesRight, degreesUp);
    } else {
        const auto mouse = VRPlatformManager::Platform().As<Platform::VRPlatformNone>();
        Do(Host::MouseMoveEvent{.delta = glm::vec2(degreesRight, -degreesUp) / mouse->MouseLookMult()});
    }
}

/// How far a direction points to the right and upwards, in degrees.
glm::vec2 BearingOf(const glm::vec3& way) {
    return glm::degrees(glm::vec2(std::atan2(way.x, way.z), std::atan2(way.y, std::hypot(way.x, way.z))));
}

void TurnHeadAlong(const glm::vec3& direction) {
    const glm::vec2 turn = BearingOf(direction) - BearingOf(Head().Forward());
    TurnHead(std::remainder(turn.x, 360.0f), turn.y);
}

/// The direction in which he has to look for the mouse's laser, which leaves beside his eyes, to meet the point.
glm::vec3 GazeToPointAt(const glm::vec3& point) {
    const glm::vec3 besideEyes = Laser().LocalPosition();
    glm::vec3 gaze = point - Head().Position();
    for (int attempt = 0; attempt < 4; ++attempt) {
        gaze = point - Head().Position() - Host::LookRotation(gaze) * besideEyes;
    }
    return gaze;
}

Host::Task<> SetButtonAsync(Host::MouseButton button, bool isDown) {
    if (SimulatedHeadset::Current()) {
        return (button == Host::MouseButton::Left ? SetTriggerAsync : SetGripAsync)(Hand::Right, isDown);
    }
    Do(Host::MouseButtonEvent{.button = button, .isDown = isDown});
    return SeeAsync(Click);
}

/// Walks at a speed from -1, backwards, to 1. The keyboard knows only its sign.
Host::Task<> SetWalkingAsync(float speed) {
    if (SimulatedHeadset::Current()) {
        return SetStickAsync(Hand::Left, {0, speed});
    }
    Do(KeyOf("w", speed > 0));
    Do(KeyOf("s", speed < 0));
    return SeeAsync(Glance);
}

/// Lets go, and waits until he stands: he slides on for a few frames. What carries him along may do so for longer.
Host::Task<> StopWalkingAsync() {
    constexpr float Slow = 0.01f;  // metres in a frame
    constexpr double LongestSlide = 1;
    co_await SetWalkingAsync(0);
    const double deadline = Host::Clock::UnscaledTime() + LongestSlide;
    co_await Host::WaitUntil([deadline, last = Head().Position()]() mutable {
        const glm::vec3 before = std::exchange(last, Head().Position());
        return glm::length(Flat(last - before)) < Slow || Host::Clock::UnscaledTime() > deadline;
    });
}

/// Walks straight ahead to a point before him. Gives up once something has stopped him for `patience` seconds, and
/// returns how many metres are missing, or 0.
Host::Task<float> WalkAheadAsync(glm::vec3 point, double patience) {
    constexpr float SlideFrames = 3;       // once he has let go, he slides as far as he walks in so many usual frames
    constexpr float Smoothing = 0.1f;      // the weight of each frame in what he takes for usual
    constexpr float Near = 0.1f;           // metres from the point at which a wall may stop him; also the least headway
    constexpr float Standstill = 0.0005f;  // metres in a frame
    const glm::vec3 ahead = Host::Normalised(Flat(point - Head().Position()));
    const auto rest = [&] { return glm::dot(point - Head().Position(), ahead); };
    co_await SetWalkingAsync(1);
    const auto now = Host::Clock::UnscaledTime;
    float missing = rest();
    float slide = Near;
    float frameTime = Host::Clock::UnscaledFrameTime();
    float goal = missing - Near;
    double deadline = now() + patience;
    while (missing > slide && now() <= deadline) {
        co_await Host::NextFrame();
        const float before = missing;
        missing = rest();
        const float step = before - missing;
        frameTime = Host::Lerp(frameTime, Host::Clock::UnscaledFrameTime(), Smoothing);
        slide = step > Standstill ? SlideFrames * step * frameTime / Host::Clock::UnscaledFrameTime() : Near;
        if (missing <= goal) {
            goal = missing - Near;
            deadline = now() + patience;
        }
    }
    co_await StopWalkingAsync();
    if (missing > slide) {
        co_return missing;
    }

    // After a long frame he is some steps beside it.
    constexpr float FarOff = 0.25f;  // metres
    for (int attempt = 0; attempt < 8 && std::abs(rest()) > FarOff; ++attempt) {
        co_await SetWalkingAsync(std::copysign(std::clamp(std::abs(rest()), 0.4f, 1.0f), rest()));
        co_await StopWalkingAsync();
    }
    co_return 0;
}

/// Says why he gets no nearer to the point.
std::string WhatStopsHim(const glm::vec3& point) {
    if (!Velin::VelinManager::Locomotion()->IsAllowMove()) {
        return "The story does not let him move.";
    }
    constexpr float Breast = 0.5f;  // metres below his eyes
    constexpr float Width = 0.2f;
    const glm::vec3 from = Head().Position() - glm::vec3(0, Breast, 0);
    const Host::Physics::Filter solids{Host::Layers::Mask({"Default", "Environment"}), Host::Physics::Triggers::Ignore};
    const auto hit = Host::Physics::CastSphere({from, Host::Normalised(Flat(point - from))}, Width, 1, solids);
    return hit ? fmt::format("{} is in the way.", hit->collider->ObjectName()) : "";
}

}  // namespace

Host::Task<> LookAtAsync(glm::vec3 point) {
    TurnHeadAlong(point - Head().Position());
    return SeeAsync(Glance);
}

// The laser leaves his hand beside his eyes, and moves as he aims.
Host::Task<> PointAtAsync(glm::vec3 point) {
    co_await LookAtAsync(point);
    if (!SimulatedHeadset::Current()) {
        co_return co_await AimAsync(GazeToPointAt(point));
    }
    for (int attempt = 0; attempt < 3; ++attempt) {
        glm::quat& hand = ControllerOf(Hand::Right).grip.rotation;
        const glm::quat toRoom = WorldToRoom();
        hand = Host::RotationBetween(toRoom * Laser().Forward(), toRoom * (point - Laser().Position())) * hand;
        co_await SeeAsync(Glance);
    }
}

Host::Task<> TurnAsync(float degrees, float seconds) {
    return OverTimeAsync(seconds, [degrees](float share) { TurnHead(degrees * share, 0); });
}

Host::Task<> WalkAsync(float metres) {
    if (metres < 0) {
        throw Host::FormatException("He only walks ahead. Turn him round first.");
    }
    constexpr double Patience = 1;
    co_await WalkAheadAsync(Head().Position() + Host::Normalised(Flat(Head().Forward())) * metres, Patience);
}

Host::Task<> WalkToAsync(glm::vec3 point) {
    point.y = Head().Position().y;
    co_await LookAtAsync(point);
    constexpr double Patience = 5;
    if (const float missing = co_await WalkAheadAsync(point, Patience); missing > 0) {
        throw Host::TimeoutException(fmt::format("He is stuck {:.1f} m before it. {}", missing, WhatStopsHim(point)));
    }
}

Host::Task<> AimAsync(glm::vec3 direction) {
    if (!SimulatedHeadset::Current()) {
        return LookAtAsync(Head().Position() + direction);
    }
    ControllerOf(Hand::Right).grip.rotation = WorldToRoom() * Host::LookRotation(direction);
    return SeeAsync(Glance);
}

Host::Task<> CircleAsync(glm::vec3 centre, glm::vec3 axis, glm::vec3 spoke, float degrees) {
    constexpr float DegreesPerSecond = 180;
    float done = 0;
    co_await OverTimeAsync(std::abs(degrees) / DegreesPerSecond, [&](float share) {
        done += degrees * share;
        const glm::vec3 point = centre + Host::AxisRotation(done, axis) * spoke;
        if (SimulatedHeadset::Current()) {
            ControllerOf(Hand::Right).grip.position = InRoom(point);
        } else {
            TurnHeadAlong(GazeToPointAt(point));
        }
    });
    co_await SeeAsync(Click);
}

Host::Task<> SetTeleportingAsync(bool isHeld) {
    if (!SimulatedHeadset::Current()) {
        return SetKeyAsync("t", isHeld);
    }
    return SetStickAsync(Hand::Right, {0, isHeld ? 1 : 0});
}

Host::Task<> ToggleCrouchAsync() {
    constexpr std::uint16_t LeftCtrl = 224;
    for (const bool isDown : {true, false}) {
        if (SimulatedHeadset::Current()) {
            ControllerOf(Hand::Left).pressed = isDown ? SimulatedHeadset::Controller::Bit(Host::HandControl::Stick) : 0;
        } else {
            Do(Host::KeyEvent{.key = LeftCtrl, .isDown = isDown});
        }
        co_await SeeAsync(Click);
    }
}

Host::Task<> PressAsync(Host::MouseButton button) {
    return SetButtonAsync(button, true);
}

Host::Task<> ReleaseAsync(Host::MouseButton button) {
    return SetButtonAsync(button, false);
}

// A real click takes as long at any frame rate. In long frames, the press and the release come together.
Host::Task<> ClickAsync() {
    constexpr float MouseClick = 0.1f;  // seconds
    if (SimulatedHeadset::Current()) {
        co_await PressAsync(Host::MouseButton::Left);
        co_return co_await ReleaseAsync(Host::MouseButton::Left);
    }
    Do(Host::MouseButtonEvent{.button = Host::MouseButton::Left, .isDown = true});
    if (Host::Clock::UnscaledFrameTime() < MouseClick) {
        co_await WaitAsync(MouseClick);
    }
    co_await ReleaseAsync(Host::MouseButton::Left);
}

Host::Task<> WaitAsync(double seconds) {
    do {
        co_await Host::NextFrame();
        seconds -= PatienceSpent();
    } while (seconds > Host::Clock::Tolerance);
}

bool SeesLoadingSign() {
    using Velin::Velface::LoadingScreenManager;
    return LoadingScreenManager::HasInstance() && LoadingScreenManager::Instance()->IsVisible() &&
           Velin::VelinManager::Busy()->IsBusyPriorityGreaterOrEqual(Velin::BusyPriorityType::LoadingScreen);
}

double PatienceSpent() {
    return SeesLoadingSign() ? 0 : Host::Clock::UnscaledFrameTime();
}

Host::Task<> SetKeyAsync(std::string_view name, bool isDown) {
    Do(KeyOf(name, isDown));
    return SeeAsync(Glance);
}

Host::Task<> ChangeBodyAsync(std::string change, float seconds) {
    const Host::Pose head = Headset().head;
    const Host::Pose goal = HeadAfter(change, head);
    const glm::vec3 way = goal.position - head.position;
    const float degrees =
        BearingOf(goal.rotation * Host::Axis::Forward).x - BearingOf(head.rotation * Host::Axis::Forward).x;
    co_await OverTimeAsync(seconds, [=, turn = std::remainder(degrees, 360.0f)](float share) {
        TurnInRoom(turn * share, 0);
        for (Host::Pose* part : {&Headset().head, &Headset().left.grip, &Headset().right.grip}) {
            part->position += way * share;
        }
    });
}

SimulatedHeadset::Controller& ControllerOf(Hand hand) {
    return hand == Hand::Left ? Headset().left : Headset().right;
}

Host::Task<> ReachAsync(Hand hands, glm::vec3 point) {
    const glm::vec3 inRoom = InRoom(point);
    std::vector<Host::Task<>> moves;
    for (const Hand hand : Each(hands)) {
        moves.push_back(MoveInRoomAsync(hand, inRoom - ControllerOf(hand).grip.position));
    }
    return Host::WhenAll(moves);
}

Host::Task<> RestHandsAsync(Hand hands) {
    std::vector<Host::Task<>> moves;
    for (const Hand hand : Each(hands)) {
        const glm::vec3 rest = HandAtRest(hand, Headset().head).position;
        moves.push_back(MoveInRoomAsync(hand, rest - ControllerOf(hand).grip.position));
    }
    return Host::WhenAll(moves);
}

Host::Task<> MoveHandsAsync(Hand hands, glm::vec3 way) {
    const float heading = BearingOf(Headset().head.rotation * Host::Axis::Forward).x;
    std::vector<Host::Task<>> moves;
    for (const Hand hand : Each(hands)) {
        moves.push_back(MoveInRoomAsync(hand, Host::AxisRotation(heading, Host::Axis::Up) * way));
    }
    return Host::WhenAll(moves);
}

Host::Task<> RecentreAsync() {
    Headset().RecentreByUser();
    return SeeAsync(Glance);
}

Host::Task<> SetStickAsync(Hand hands, glm::vec2 tilt) {
    for (const Hand hand : Each(hands)) {
        ControllerOf(hand).stick = tilt;
    }
    return SeeAsync(Glance);
}

Host::Task<> PressControlAsync(Hand hand, Host::HandControl control) {
    ControllerOf(hand).Press(control);
    co_await SeeAsync(Glance);
    ControllerOf(hand).Release(control);
    co_await SeeAsync(Glance);
}

Host::Task<> SetTrackedAsync(Hand hands, bool isTracked) {
    for (const Hand hand : Each(hands)) {
        ControllerOf(hand).isTracked = isTracked;
    }
    return SeeAsync(Glance);
}

Host::Task<> SetGripAsync(Hand hands, bool isClosed) {
    for (const Hand hand : Each(hands)) {
        ControllerOf(hand).gripValue = isClosed ? 1 : 0;
    }
    return SeeAsync(Click);
}

Host::Task<> SetTriggerAsync(Hand hands, bool isPulled) {
    for (const Hand hand : Each(hands)) {
        ControllerOf(hand).trigger = isPulled ? 1 : 0;
    }
    return SeeAsync(Click);
}

}  // namespace Fennic::Solvane::SimulatedPlayer
