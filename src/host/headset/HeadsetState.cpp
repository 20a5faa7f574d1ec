/*
 * Keeps the one state behind `Headset` and refreshes it from the device in `Read`. The device
 * gives poses relative to the room; they are converted with `m_originInRoom`, which `Recentre` and
 * `SetOrigin` move, so a new origin shows in the poses only at a reading. Vibration commands go
 * the other way, to the device, and each reading checks whether their time is up.
 */
#include "host/headset/HeadsetState.h"

#include "host/base/Math.h"
#include "host/frame/Clock.h"

namespace Host {
namespace {

constexpr float HeldFrom = 0.5f;

std::uint32_t HeldControls(const HeadsetDevice::Controller& told) {
    std::uint32_t held = told.pressed;
    const auto add = [&held](HandControl control, float value) {
        if (value >= HeldFrom) {
            held |= HeadsetDevice::Controller::Bit(control);
        }
    };
    add(HandControl::Trigger, told.trigger);
    add(HandControl::Grip, told.gripValue);
    add(HandControl::StickRight, told.stick.x);
    add(HandControl::StickLeft, -told.stick.x);
    add(HandControl::StickUp, told.stick.y);
    add(HandControl::StickDown, -told.stick.y);
    return held;
}

}  // namespace

HeadsetState& HeadsetState::Current() {
    static HeadsetState state;
    return state;
}

void HeadsetState::Read(bool wasRecentredByUser) {
    isRunning = device->isRunning;

    // Stored first because `SetOrigin` and `Recentre` take the head's place from it. The poses are
    // converted after both, so they already use the new origin.
    m_headInRoom = device->head;
    if (!std::exchange(isReady, device->isReady)) {
        SetOrigin(origin);  // until now the height of the eyes was not known
    }
    if (wasRecentredByUser) {
        Recentre();
        ++recentreCount;
    }
    const Pose newHead = InTrackingSpace(device->head);
    head.position = isPositionTracked ? newHead.position : head.position;
    head.rotation = isRotationTracked ? newHead.rotation : head.rotation;

    ReadController(controllers[0], device->left);
    ReadController(controllers[1], device->right);
    soundOutput.Set(device->soundOutput);
}

void HeadsetState::ReadController(Controller& shown, const HeadsetDevice::Controller& told) {
    shown.isTracked = told.isTracked;
    if (told.isTracked) {
        shown.grip = InTrackingSpace(told.grip);
    }
    // Must come before `held` gets its new value: `WentDown` and `WentUp` compare the two.
    shown.heldBefore = shown.held;
    shown.held = HeldControls(told);
    shown.touched = told.touched;
    shown.trigger = told.trigger;
    shown.gripValue = told.gripValue;
    shown.stick = told.stick;
    if (shown.vibrationEnd <= Clock::UnscaledTime() + Clock::Tolerance) {
        // The infinite time puts the next end out of reach, so the stop is sent once and not at
        // every reading.
        Vibrate(shown.vibration.hand, 0, 0, std::numeric_limits<double>::infinity());
    }
}

// The picture settings and the sound output object are carried over; the rest, `recentreCount`
// included, starts anew.
void HeadsetState::Remove() {
    HeadsetState none;
    none.picture = picture;
    none.soundOutput = std::move(soundOutput);
    *this = std::move(none);
    soundOutput.Set({});
}

void HeadsetState::Recentre() {
    const glm::vec3 forward = m_headInRoom.rotation * Axis::Forward;
    // Only the turn about the vertical axis is used, so looking up or down while recentring does
    // not tilt the space. A forward of (1, 0, 0) gives 90 degrees.
    const float yaw = glm::degrees(std::atan2(forward.x, forward.z));
    m_originInRoom.position = {m_headInRoom.position.x, 0, m_headInRoom.position.z};
    m_originInRoom.rotation = EulerRotation({0, yaw, 0});
    // The height was just set to 0; for `Eye`, this puts the eyes' height back.
    SetOrigin(origin);
}

void HeadsetState::SetOrigin(TrackingOrigin newOrigin) {
    origin = newOrigin;
    m_originInRoom.position.y = origin == TrackingOrigin::Eye ? m_headInRoom.position.y : 0.0f;
}

Pose HeadsetState::InTrackingSpace(const Pose& pose) const {
    const glm::quat back = glm::conjugate(m_originInRoom.rotation);
    // With an unrotated origin at (1, 0, 2), a pose at (1, 1.6, 3) comes out at (0, 1.6, 1).
    return {back * (pose.position - m_originInRoom.position), back * pose.rotation};
}

void HeadsetState::Vibrate(Hand hand, float frequency, float amplitude, double seconds) {
    for (Controller& controller : controllers) {
        if (device && (hand == Hand::Both || hand == controller.vibration.hand)) {
            controller.vibration.frequency = std::clamp(frequency, 0.0f, 1.0f);
            controller.vibration.amplitude = std::clamp(amplitude, 0.0f, 1.0f);
            controller.vibrationEnd = Clock::UnscaledTime() + seconds;
            device->Vibrate(controller.vibration, seconds);
        }
    }
}

}  // namespace Host
