/*
 * Steps a countdown by hand: an update of an active timer publishes the rate, and the one that
 * ends it also publishes the time-up.
 */
#include "game/devices/scene/time_limit/UITimer.h"

namespace Fennic::Solvane::UI::TimeLimit {

void UITimer::StartTimer(float duration) {
    m_isActive = duration > 0;
    m_timer = Timer(duration);
}

void UITimer::Update(float delta) {
    if (!m_isActive) {
        return;
    }
    m_timer.Update(delta);
    m_onUpdated.Publish(CurrentRate());
    // The flag falls before the event, so a subscriber may call `StartTimer` at once and its new
    // countdown stays active.
    if (IsTimeUp() && std::exchange(m_isActive, false)) {
        m_onTimeup.Publish(CurrentRate());
    }
}

void UITimer::Disable(float ratio) {
    m_isActive = false;
    m_timer.SetRate(ratio);
    m_onUpdated.Publish(ratio);
}

}  // namespace Fennic::Solvane::UI::TimeLimit
