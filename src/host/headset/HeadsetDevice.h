// The base of the devices behind `Headset`: a real one (`openxr/OpenXrHeadset.h`), or one that code controls
// (`SimulatedHeadset.h`). A device sets the public fields. `Headset` reads them at the beginning of the next frame and
// converts them to tracking space.
#pragma once

#include "host/frame/Subscription.h"
#include "host/headset/Headset.h"

#include <cstdint>
#include <optional>
#include <string>

namespace Host {

class HeadsetDevice {
public:
    struct Controller {
        bool isTracked = true;
        Pose grip;
        float trigger = 0.0f;
        float gripValue = 0.0f;
        glm::vec2 stick{0, 0};

        void Press(HandControl button) { pressed |= Bit(button); }
        void Release(HandControl button) { pressed &= ~Bit(button); }
        void Touch(HandControl control) { touched |= Bit(control); }
        void Leave(HandControl control) { touched &= ~Bit(control); }

        std::uint32_t pressed = 0;  // one bit for each control
        std::uint32_t touched = 0;

        static std::uint32_t Bit(HandControl control) { return 1u << static_cast<int>(control); }
    };

    /// Frequency and amplitude range from 0 to 1. An amplitude of 0 stops the vibration.
    struct Vibration {
        Hand hand;
        float frequency;
        float amplitude;

        friend bool operator==(const Vibration&, const Vibration&) = default;
    };

    HeadsetDevice(const HeadsetDevice&) = delete;
    HeadsetDevice& operator=(const HeadsetDevice&) = delete;
    virtual ~HeadsetDevice();

    // ---- The state for the next frame. Poses are relative to the room, with heights above the floor ----

    Pose head{{0, 1.6f, 0}, {1, 0, 0, 0}};
    Controller left;
    Controller right;
    bool isRunning = true;
    bool isReady = true;
    std::string soundOutput;
    std::string deviceName;  // the game detects the kind of device by this name
    int modelCode = 0;
    ControllerKind controllers = ControllerKind::Touch;

    /// Call this when the player has recentred by the headset's own means. Takes effect in the next frame.
    void RecentreByUser() { m_wasRecentredByUser = true; }

    // ---- Called by `Headset` ----

    /// Vibrates one hand for `seconds`, which may be infinite.
    virtual void Vibrate(const Vibration& vibration, double seconds) = 0;
    virtual void ShowQuitDialog() = 0;

    /// See `Headset::WaitForFrame`. Where frames have a fixed length, as in tests, nobody calls it, and a device that
    /// needs the wait does it in `Update`.
    virtual std::optional<double> WaitForFrame() { return {}; }

protected:
    HeadsetDevice() = default;

    /// Makes this the player's headset for as long as it exists. Does nothing if there is another one.
    void Connect();

    /// Called at the beginning of each frame, just before the fields are read.
    virtual void Update() {}

private:
    Subscription m_reading;
    bool m_wasRecentredByUser = false;
};

}  // namespace Host
