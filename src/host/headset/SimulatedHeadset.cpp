/*
 * Connects itself on construction and becomes the newest simulated headset; VibrationNow searches
 * the command log that Vibrate fills.
 */
#include "host/headset/SimulatedHeadset.h"

#include <ranges>

namespace Host {

SimulatedHeadset::SimulatedHeadset() {
    soundOutput = "headset";
    deviceName = "oculus simulation";
    modelCode = 9;
    s_current = this;
    Connect();
}

SimulatedHeadset::~SimulatedHeadset() {
    // Destroying an older headset leaves the newer one in place.
    s_current = s_current == this ? nullptr : s_current;
}

SimulatedHeadset::Vibration SimulatedHeadset::VibrationNow(Hand hand) const {
    hand = hand == Hand::Right ? Hand::Right : Hand::Left;
    const auto newestFirst = m_vibrationLog | std::views::reverse;
    const auto last = std::ranges::find(newestFirst, hand, &Vibration::hand);
    // A hand without commands gives zeros.
    return last == newestFirst.end() ? Vibration{hand, 0, 0} : *last;
}

}  // namespace Host
