/*
 * Moves the intensity of each indicator towards the manager's shared flag and passes it on in
 * three forms. At full intensity the inverse value also swings with a cosine. The intensity has to
 * move before `Breathe` runs, which starts and ends the swing by it.
 */
#include "game/interaction/indication/InteractableIndicator.h"

#include "host/base/Math.h"
#include "host/frame/Clock.h"

namespace Fennic::Solvane::Interaction {

void Indicator::InteractableIndicator::OnLateFrame() {
    const bool isActive = InteractableIndicatorManager::Instance().IsActive();
    const float step = Host::Clock::FrameTime() / InteractableIndicatorManager::ChangeTime();
    // Stops exactly at 1, the value that `Breathe` tests for.
    m_intensity = Host::MoveTowards(m_intensity, isActive ? 1 : 0, step);
    const float breath = Breathe();

    if (std::exchange(m_isActive, isActive) != isActive) {
        (isActive ? m_activateEvent : m_deactivateEvent).Invoke();
    }
    m_updateEvent.Invoke(m_intensity);
    m_updateEventInv.Invoke(1 - m_intensity + breath);
    m_updateLerpEvent.Invoke(m_intensity * 0.5f + 0.5f);
}

float Indicator::InteractableIndicator::Breathe() {
    // The frame that first reaches 1 only resets the time, so the breath starts from 0 without a
    // jump.
    const bool wasLooping = std::exchange(m_isLoop, m_intensity >= 1);
    if (!wasLooping) {
        m_loopAccumulationTime = 0;
        return 0;
    }
    if (m_isLoop) {
        m_loopAccumulationTime += Host::Clock::FrameTime();
    }
    // With the defaults the phase is π after 0.3π seconds, where the breath peaks at 0.2 * 0.5 * 2
    // = 0.2. A loop time of 0 turns breathing off.
    const float phase = m_loopTime != 0 ? m_loopAccumulationTime / m_loopTime : 0;
    const float breath = m_amplitude * 0.5f * (1 - std::cos(phase));
    if (!m_isLoop) {
        m_intensity -= breath;  // so that the inverse value fades from where the breath has left it
    }
    return breath;
}

void Infrastructures::InteractableIndicatorManagerInstaller::InstallBindings() {
    Bind<Indicator::InteractableIndicatorManager>().ToInstance(
        std::make_shared<Indicator::InteractableIndicatorManager>());
}

}  // namespace Fennic::Solvane::Interaction
