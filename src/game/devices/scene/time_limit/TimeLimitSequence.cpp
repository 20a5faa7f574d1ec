#include "game/devices/scene/time_limit/TimeLimitSequence.h"

#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "host/frame/Clock.h"
#include "host/objects/SceneObject.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane::MonitorInteraction {

void TimeLimitSequence::StartTimer() {
    m_EnableTime = Host::Clock::Time();
}

void TimeLimitSequence::CancelTimer() {
    m_EnableTime.reset();
    if (m_CancelSE) {
        m_CancelSE->PlaySound();
    }
}

void TimeLimitSequence::OnFrame() {
    if (!m_EnableTime || Host::Clock::Time() - *m_EnableTime < m_timeLimit) {
        return;
    }
    m_EnableTime.reset();
    m_sequenceOnTimeup->Play();
    for (const auto& object : m_DisableWhenTimeup) {
        if (object) {
            object->SetActive(false);
        }
    }
}

}  // namespace Fennic::Solvane::MonitorInteraction
