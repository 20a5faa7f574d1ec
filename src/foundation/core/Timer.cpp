/*
 * Moves the elapsed time forward by hand or frame by frame, and clamps each result so that no step
 * carries it past either end.
 */
#include "foundation/core/Timer.h"

#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/frame/Waits.h"

#include <algorithm>

namespace Fennic {

float Timer::RemainingTime() const {
    return std::max(0.0f, _duration - _currentTime);
}

float Timer::Rate() const {
    // The end is tested first, so a duration of 0 never becomes a divisor.
    return IsTimeUp() ? 1 : _currentTime / _duration;
}

void Timer::SetRate(float rate) {
    _currentTime = Host::Clamp(rate * _duration, 0.0f, _duration);
}

void Timer::Update(float delta) {
    _currentTime = Host::Clamp(_currentTime + delta, 0.0f, _duration);
}

Host::Task<> Timer::DoAsync(Host::FramePoint timing, Host::CancellationToken ct) {
    while (!IsTimeUp()) {
        // The wait comes before the step, so a timer that is already up ends without waiting for a
        // frame.
        co_await Host::NextFrame(timing, ct);
        Update(Host::Clock::FrameTime());
    }
}

}  // namespace Fennic
