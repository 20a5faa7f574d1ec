// A headset that code moves, for tests. It is there as long as this object:
//
//     Host::SimulatedHeadset headset;
//     headset.right.grip.position = {0.2f, 1.2f, 0.4f};
//     headset.right.trigger = 1.0f;                   // shows from the next frame on
//
// One that is made while the player wears another only keeps its fields, for whoever passes them on.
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

    /// The newest one; null when there is none.
    static SimulatedHeadset* Current() { return s_current; }

    /// What the achievement service answers. The achievements themselves are kept in memory.
    enum class Replies { Good, Missing, Error, WithoutData, Empty };
    Replies replies = Replies::Good;
    std::map<std::string, std::uint64_t> achievementGoals;  // counts at which achievements unlock
    std::map<std::string, AchievementProgress> achievements;

    // ---- What it was told to do ----

    /// The vibration that one hand has now.
    Vibration VibrationNow(Hand hand) const;

    /// Every change, one entry for each hand.
    const std::vector<Vibration>& VibrationLog() const { return m_vibrationLog; }

    int QuitDialogCount() const { return m_quitDialogCount; }

    void Vibrate(const Vibration& vibration, double /*seconds*/) override { m_vibrationLog.push_back(vibration); }
    void ShowQuitDialog() override { ++m_quitDialogCount; }

private:
    static inline SimulatedHeadset* s_current = nullptr;

    std::vector<Vibration> m_vibrationLog;
    int m_quitDialogCount = 0;
};

}  // namespace Host
