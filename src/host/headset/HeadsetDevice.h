// What feeds `Headset`: a real one (`openxr/OpenXrHeadset.h`), or one that code moves (`SimulatedHeadset.h`). A device
// fills in its public fields, and `Headset` shows them from the next early step on, in tracking space.
#pragma once

#include "host/frame/Subscription.h"
#include "host/headset/Headset.h"

#include <cstdint>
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

    /// Frequency and amplitude are from 0 to 1. An amplitude of 0 stops the vibration.
    struct Vibration {
        Hand hand;
        float frequency;
        float amplitude;

        friend bool operator==(const Vibration&, const Vibration&) = default;
    };

    HeadsetDevice(const HeadsetDevice&) = delete;
    HeadsetDevice& operator=(const HeadsetDevice&) = delete;
    virtual ~HeadsetDevice();

    // ---- What the next frame will see. Poses are those in the room, with heights above its floor ----

    Pose head{{0, 1.6f, 0}, {1, 0, 0, 0}};
    Controller left;
    Controller right;
    bool isRunning = true;
    bool isReady = true;
    std::string soundOutput;
    std::string deviceName;  // programs know their device by the first word
    int modelCode = 0;

    /// The player has used the headset's own means of recentring. It counts in the next early step.
    void RecentreByUser() { m_wasRecentredByUser = true; }

    // ---- What `Headset` asks of it ----

    /// Vibrates one hand for `seconds`, which may be infinite.
    virtual void Vibrate(const Vibration& vibration, double seconds) = 0;
    virtual void ShowQuitDialog() = 0;

    /// Whether `Update` waits for the display, so that nobody else has to limit the frame rate.
    virtual bool IsPacingFrames() const { return false; }

protected:
    HeadsetDevice() = default;

    /// Makes this the player's headset for as long as it exists. Does nothing while he wears another.
    void Connect();

    /// Called in each early step, just before the fields are read.
    virtual void Update() {}

private:
    Subscription m_reading;
    bool m_wasRecentredByUser = false;
};

}  // namespace Host
