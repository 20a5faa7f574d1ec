// A headset that code moves, for tests. It is there as long as this object:
//
//     Host::SimulatedHeadset headset;
//     headset.right.grip.position = {0.2f, 1.2f, 0.4f};
//     headset.right.trigger = 1.0f;                   // shows from the next frame on
#pragma once

#include "host/frame/Subscription.h"
#include "host/headset/Headset.h"

#include <map>
#include <string>
#include <vector>

namespace Host {

class SimulatedHeadset {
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

    SimulatedHeadset();
    SimulatedHeadset(const SimulatedHeadset&) = delete;
    SimulatedHeadset& operator=(const SimulatedHeadset&) = delete;
    ~SimulatedHeadset();

    /// The one that the player wears; null when there is none.
    static SimulatedHeadset* Current();

    // ---- What the next frame will see. Poses are those in the room, with heights above its floor ----

    Pose head{{0, 1.6f, 0}, {1, 0, 0, 0}};
    Controller left;
    Controller right;
    bool isRunning = true;
    bool isReady = true;
    std::string soundOutput = "headset";
    std::string deviceName = "oculus simulation";  // programs know their device by the first word

    /// What the achievement service answers. The achievements themselves are kept in memory.
    enum class Replies { Good, Missing, Error, WithoutData };
    Replies replies = Replies::Good;
    std::map<std::string, std::uint64_t> achievementGoals;  // counts at which achievements unlock

    /// The player holds down the headset's own recentre button.
    void RecentreByUser();

    // ---- What it was told to do ----

    struct Vibration {
        Hand hand;
        float frequency;
        float amplitude;

        friend bool operator==(const Vibration&, const Vibration&) = default;
    };

    /// That of one hand.
    const Vibration& VibrationNow(Hand hand) const;

    /// Every change, one entry for each hand.
    const std::vector<Vibration>& VibrationLog() const;

    int QuitDialogCount() const;

private:
    Subscription m_reading;
};

}  // namespace Host
