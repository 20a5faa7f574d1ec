#include "host/headset/HeadsetDevice.h"

#include "host/frame/FrameLoop.h"
#include "host/headset/HeadsetState.h"

namespace Host {

HeadsetDevice::~HeadsetDevice() {
    if (HeadsetState::Current().device == this) {
        HeadsetState::Current().Remove();
    }
}

void HeadsetDevice::Connect() {
    if (HeadsetState::Current().device) {
        return;
    }
    HeadsetState::Current().device = this;
    // Before the input actions, which read the controllers in the same slot.
    m_reading = FrameLoop::Running().AddBefore(FrameSlot::Devices, [this] {
        Update();
        HeadsetState::Current().Read(std::exchange(m_wasRecentredByUser, false));
    });
}

}  // namespace Host
