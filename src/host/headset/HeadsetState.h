// The state of the headset in this frame, and the settings that the game has made. Used only inside this folder.
#pragma once

#include "host/headset/HeadsetDevice.h"

#include <array>
#include <cstdint>
#include <limits>

namespace Host {

struct HeadsetState {
    using Vibration = HeadsetDevice::Vibration;

    struct Controller {
        bool isTracked = false;
        Pose grip;
        std::uint32_t held = 0;  // one bit for each control
        std::uint32_t heldBefore = 0;
        std::uint32_t touched = 0;
        float trigger = 0.0f;
        float gripValue = 0.0f;
        glm::vec2 stick{0, 0};
        Vibration vibration{Hand::Left, 0, 0};
        double vibrationEnd = std::numeric_limits<double>::infinity();  // in real seconds since the start
    };

    HeadsetState() { controllers[1].vibration.hand = Hand::Right; }
    static HeadsetState& Current();

    /// Reads everything that the device reports. Called once per frame.
    void Read(bool wasRecentredByUser);

    /// Returns to the state without a headset. Picture settings and subscriptions are kept.
    void Remove();

    void Recentre();
    void SetOrigin(TrackingOrigin newOrigin);
    void Vibrate(Hand hand, float frequency, float amplitude, double seconds);

    HeadsetDevice* device = nullptr;  // null without a headset
    bool isRunning = false;
    bool isReady = false;

    Pose head;
    std::array<Controller, 2> controllers;
    bool isPositionTracked = true;
    bool isRotationTracked = true;

    TrackingOrigin origin = TrackingOrigin::Floor;
    int recentreCount = 0;

    HeadsetPicture picture;
    ReactiveValue<std::string> soundOutput;

private:
    void ReadController(Controller& shown, const HeadsetDevice::Controller& told);
    Pose InTrackingSpace(const Pose& pose) const;

    Pose m_headInRoom;
    Pose m_originInRoom;
};

}  // namespace Host
