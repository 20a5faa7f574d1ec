/*
 * Counts down play time in an optional that is absent while idle, so starting, cancelling and
 * running out only set or clear it.
 */
#include "game/devices/scene/time_limit/TimeLimitSequence.h"

#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "host/objects/SceneObject.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane::MonitorInteraction {

void TimeLimitSequence::StartTimer() {
    m_remaining = m_timeLimit;
}

void TimeLimitSequence::CancelTimer() {
    m_remaining.reset();
    if (m_CancelSE) {
        m_CancelSE->PlaySound();
    }
}

void TimeLimitSequence::OnFrame() {
    // Reaching exactly 0 counts as run out, so a limit of 0 ends in the next frame.
    if (!m_remaining || (*m_remaining -= m_playTime.FrameTime()) > 0) {
        return;
    }
    // Cleared first, so that the end comes only once.
    m_remaining.reset();
    m_sequenceOnTimeup->Play();
    for (const auto& object : m_DisableWhenTimeup) {
        if (object) {
            object->SetActive(false);
        }
    }
}

}  // namespace Fennic::Solvane::MonitorInteraction
