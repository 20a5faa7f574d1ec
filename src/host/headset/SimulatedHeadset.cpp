#include "host/headset/SimulatedHeadset.h"

#include "host/frame/FrameLoop.h"
#include "host/headset/HeadsetState.h"

namespace Host {

SimulatedHeadset::SimulatedHeadset() {
    HeadsetState::Current().device = this;
    // Before the input actions, which read the controllers in the same slot.
    m_reading = FrameLoop::Running().AddBefore(FrameSlot::Devices, [] { HeadsetState::Current().Read(); });
}

SimulatedHeadset::~SimulatedHeadset() {
    HeadsetState::Current().Remove();
}

SimulatedHeadset* SimulatedHeadset::Current() {
    return HeadsetState::Current().device;
}

void SimulatedHeadset::RecentreByUser() {
    HeadsetState::Current().wasRecentredByUser = true;
}

const SimulatedHeadset::Vibration& SimulatedHeadset::VibrationNow(Hand hand) const {
    return HeadsetState::Current().controllers[hand == Hand::Right ? 1 : 0].vibration;
}

const std::vector<SimulatedHeadset::Vibration>& SimulatedHeadset::VibrationLog() const {
    return HeadsetState::Current().vibrationLog;
}

int SimulatedHeadset::QuitDialogCount() const {
    return HeadsetState::Current().quitDialogCount;
}

}  // namespace Host
