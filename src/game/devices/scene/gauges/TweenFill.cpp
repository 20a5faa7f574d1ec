/*
 * Builds the tween behind both filling and retracting, and turns its steps into the two events.
 */
#include "game/devices/scene/gauges/TweenFill.h"

namespace Fennic::Solvane::Indicator {

Host::Tween TweenFill::StartTween(Host::Object& gauge, float end, float seconds) {
    const auto write = [this, &gauge](float fill) {
        const Host::Pin pinned = Host::PinOf(gauge);  // the first event may destroy the gauge
        m_currentTime = fill;
        m_onUpdate.Invoke(fill);
        m_onEasedUpdate.Invoke(Host::EaseValue(m_ease, fill));
    };
    // The level has to move linearly, because the remaining seconds are computed from it: at 0.25
    // with a duration of 2, filling takes 1.5 more seconds.
    return Host::Tween::To([this] { return m_currentTime; }, write, end, seconds)
        .Ease(Host::Ease::Linear)
        .Step(m_updateType)
        .Unscaled(m_ignoreTimeScale)
        .LinkTo(&gauge);
}

}  // namespace Fennic::Solvane::Indicator
