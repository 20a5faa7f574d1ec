// A headset that is controlled by code, for tests. It is connected for as long as this object exists:
//
//     Host::SimulatedHeadset headset;
//     headset.right.grip.position = {0.2f, 1.2f, 0.4f};
//     headset.right.trigger = 1.0f;                   // takes effect in the next frame
//
// If another headset is already connected, this one is not used. It only stores its fields, which other code can read.
#pragma once

#include "host/headset/HeadsetAchievements.h"
#include "host/headset/HeadsetDevice.h"

#include <map>
#include <string>
#include <vector>

namespace Host {

class SimulatedHeadset final : public HeadsetDevice {
public:
    SimulatedHeadset();
    ~SimulatedHeadset() override;

    /// Returns the newest simulated headset, or null.
    static SimulatedHeadset* Current() { return s_current; }

    /// How the simulated achievement service replies. Achievements are kept in memory only.
    enum class Replies { Good, Missing, Error, WithoutData, Empty };
    Replies replies = Replies::Good;
    std::map<std::string, std::uint64_t> achievementGoals;  // counts at which achievements unlock
    std::map<std::string, AchievementProgress> achievements;

    // ---- The commands that it has received ----

    /// Returns the present vibration of one hand.
    Vibration VibrationNow(Hand hand) const;

    /// Returns all vibration commands so far, one entry for each hand.
    const std::vector<Vibration>& VibrationLog() const { return m_vibrationLog; }

    /// The length of the last vibration command, in seconds.
    double LastVibrationLength() const { return m_lastVibrationLength; }

    int QuitDialogCount() const { return m_quitDialogCount; }

    void Vibrate(const Vibration& vibration, double seconds) override {
        m_vibrationLog.push_back(vibration);
        m_lastVibrationLength = seconds;
    }
    void ShowQuitDialog() override { ++m_quitDialogCount; }

private:
    static inline SimulatedHeadset* s_current = nullptr;

    std::vector<Vibration> m_vibrationLog;
    double m_lastVibrationLength = 0;
    int m_quitDialogCount = 0;
};

}  // namespace Host
