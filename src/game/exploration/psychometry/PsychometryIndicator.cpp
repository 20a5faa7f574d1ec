/*
 * Moves one progress value up or down with a single tween, and invokes the authored events for
 * resuming, cancelling, completing and resetting.
 */
#include "game/exploration/psychometry/PsychometryIndicator.h"

namespace Fennic::Solvane::Psychometry::Impl {

void PsychometryIndicator::Play() {
    if (m_isCompleted) {
        return;
    }
    const Host::Pin pinned = Host::PinOf(*this);  // the event may destroy the indicator
    m_onResume.Invoke();
    if (TurnTo(true)) {
        m_tween = StartFilling(*this).OnComplete([this] { Complete(); });
    }
}

void PsychometryIndicator::Cancel() {
    if (m_isCompleted) {
        return;
    }
    const Host::Pin pinned = Host::PinOf(*this);
    m_onCancel.Invoke();
    if (TurnTo(false)) {
        m_tween = StartRetracting(*this).OnComplete([this] { m_onReset.Invoke(); });
    }
}

bool PsychometryIndicator::TurnTo(bool isFilling) {
    // A repeated call in the same direction keeps the live tween and returns false. After a turn,
    // or once the tween has ended, the result is true and the caller starts a new one.
    if (std::exchange(m_isFilling, isFilling) != isFilling) {
        m_tween.Kill();
    }
    return !m_tween.IsAlive();
}

void PsychometryIndicator::Complete() {
    m_tween = {};  // the event may start the next one
    m_currentTime = MAX_TIME;
    m_isCompleted = true;
    m_onCompletion.Invoke();
}

void PsychometryIndicator::ResetCompletion() {
    m_currentTime = MIN_TIME;
    m_isCompleted = false;
    m_onReset.Invoke();
}

}  // namespace Fennic::Solvane::Psychometry::Impl
