#include "game/devices/scene/gauges/TweenFillableIndicator.h"

namespace Fennic::Solvane::Indicator {

void TweenFillableIndicator::OnPlay() {
    KillTween();
    m_onStart.Invoke();
    StartTween(MAX_TIME, RemainingDuration());
}

void TweenFillableIndicator::OnCancel() {
    KillTween();
    m_onCancel.Invoke();
    StartTween(MIN_TIME, RemainingRetractDuration());
}

void TweenFillableIndicator::OnResetCompletion() {
    m_currentTime = MIN_TIME;
    m_onResetCompletion.Invoke();
}

void TweenFillableIndicator::OnComplete() {
    m_tween.reset();
    m_currentTime = MAX_TIME;
    m_onComplete.Invoke();
}

bool TweenFillableIndicator::CheckCompletable() const {
    return CurrentState() == State::Playing && m_tween && !m_tween->IsAlive();
}

void TweenFillableIndicator::KillTween() {
    if (m_tween) {
        m_tween->Kill();
    }
}

void TweenFillableIndicator::StartTween(float fill, float seconds) {
    m_tween = Host::Tween::To([this] { return m_currentTime; }, [this](float value) { OnUpdateInternal(value); }, fill,
                              seconds)
                  .Ease(Host::Ease::Linear)
                  .Step(m_updateType)
                  .Unscaled(m_ignoreTimeScale)
                  .LinkTo(this);
}

void TweenFillableIndicator::OnUpdateInternal(float fill) {
    const Host::Pin pinned = Host::PinOf(*this);  // the first event may destroy the gauge
    m_currentTime = fill;
    m_onUpdate.Invoke(fill);
    m_onEasedUpdate.Invoke(Host::EaseValue(m_ease, fill));
}

}  // namespace Fennic::Solvane::Indicator
