/*
 * Keeps a stack of earlier foveation levels and writes the current level to the headset's picture
 * whenever the reactive value reports a change.
 */
#include "platform/FFRStateController.h"

#include "host/headset/Headset.h"

namespace Fennic::Platform {

FFRStateController::FFRStateController(Mode defualtFFRLevel)
    : m_currentMode(defualtFFRLevel),
      m_modeStacks{defualtFFRLevel},
      m_following(m_currentMode.SkipCurrent().Subscribe([this](Mode mode) { SetFFR(mode); })) {}

void FFRStateController::Reserve(Mode mode, const Host::Identity& /*source*/) {
    // Starting from `Low`, the stack holds `Low`. Reserving `Off` pushes a second `Low`, which
    // `Dispose` restores.
    m_modeStacks.push_back(m_currentMode.Value());
    m_currentMode.Set(mode);
}

void FFRStateController::Dispose(const Host::Identity& /*source*/) {
    if (m_modeStacks.empty()) {
        return;
    }
    const Mode before = m_modeStacks.back();
    m_modeStacks.pop_back();
    m_currentMode.Set(before);
}

void FFRStateController::SetFFR(Mode mode) {
    Host::HeadsetPicture& picture = Host::Headset::Picture();
    picture.isFoveationDynamic = mode != Mode::Off;
    // `Off` leaves the stored level untouched and only clears the dynamic flag.
    if (mode != Mode::Off) {
        picture.foveationLevel = static_cast<int>(mode);
    }
}

}  // namespace Fennic::Platform
