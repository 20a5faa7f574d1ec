/*
 * Turns the gauge's state changes into tweens and events, with at most one tween kept at a time.
 */
#include "game/devices/scene/gauges/TweenFillableIndicator.h"

namespace Fennic::Solvane::Indicator {

void TweenFillableIndicator::OnPlay() {
    KillTween();
    m_onStart.Invoke();
    m_tween = StartFilling(*this);
}

void TweenFillableIndicator::OnCancel() {
    KillTween();
    m_onCancel.Invoke();
    m_tween = StartRetracting(*this);
}

void TweenFillableIndicator::OnResetCompletion() {
    m_currentTime = MIN_TIME;
    m_onResetCompletion.Invoke();
}

void TweenFillableIndicator::OnComplete() {
    // Without a tween, `CheckCompletable` cannot report the same filling again.
    m_tween.reset();
    m_currentTime = MAX_TIME;
    m_onComplete.Invoke();
}

bool TweenFillableIndicator::CheckCompletable() const {
    // A retraction that has run out leaves a dead tween too, so the state has to be checked as
    // well.
    return CurrentState() == State::Playing && m_tween && !m_tween->IsAlive();
}

void TweenFillableIndicator::KillTween() {
    if (m_tween) {
        m_tween->Kill();
    }
}

}  // namespace Fennic::Solvane::Indicator
