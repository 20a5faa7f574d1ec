/*
 * Runs a countdown panel that feeds a gauge and a two-digit number, both optional. Opening sets
 * the timer up once and begins counting; each frame then advances the timer, refreshes the
 * displays and checks for the end. Counting stands still during a pause.
 */
#include "game/devices/scene/time_limit/UITimeLimitDisplay.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "game/devices/scene/time_limit/UITimerGauge.h"
#include "game/menus/pause/PauseSystem.h"
#include "host/animation/states/StateAnimator.h"
#include "host/frame/Clock.h"
#include "host/objects/SceneObject.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Solvane::UI::TimeLimit {

void UITimeLimitCountdown::SetNumber(int number) {
    // Numbers above 99 show as 99. For 47, the first digit gets sprite 7 and the second sprite 4,
    // so the list has to hold the sprites for 0 to 9 in order.
    const auto shown = static_cast<std::size_t>(std::clamp(number, 0, 99));
    m_numberDigitOne->SetSprite(m_numberSprites.at(shown % 10));
    m_numberDigitTwo->SetSprite(m_numberSprites.at(shown / 10));
}

void UITimeLimitDisplay::Open() {
    // This has to come before the activation, since `OnStarted` takes a timer that is set up as
    // the sign that the panel was opened.
    SetupTimer();
    m_isCounting = true;
    Self()->SetActive(true);
    PlayAnimation(AnimationType::StartCountdown);
}

void UITimeLimitDisplay::PlayAnimation(AnimationType type) {
    m_animator->Set(m_paramTransition, std::to_underlying(type));
}

// A panel that was authored inactive is opened before it starts, and must then neither hide nor begin anew.
void UITimeLimitDisplay::OnStarted() {
    const bool wasOpened = m_isSetUp;
    SetupTimer();
    if (m_isDeactivateOnStart && !wasOpened) {
        Self()->SetActive(false);
    }
}

void UITimeLimitDisplay::SetupTimer() {
    // The timer starts only once, so opening again goes on from the time that is left.
    if (!std::exchange(m_isSetUp, true)) {
        m_timer.StartTimer(std::max(m_timeLimitDuration, 0.0f));
    }
}

void UITimeLimitDisplay::OnFrame() {
    const auto& pause = Pause::PauseSystem::Instance();
    if (!m_isCounting || (pause && pause->CurrentPauseType() != Pause::PauseType::None)) {
        return;
    }
    m_timer.Update(Host::Clock::FrameTime());
    if (m_timerGauge) {
        m_timerGauge->SetRate(1 - m_timer.CurrentRate());
    }
    if (m_countDown) {
        // The fraction is cut off, so the number shows 0 during the last second.
        m_countDown->SetNumber(static_cast<int>(m_timer.RemainingTime()));
    }
    if (m_timer.IsTimeUp()) {
        OnTimeUp();
    }
}

void UITimeLimitDisplay::OnTimeUp() {
    using Velin::VelinManager;
    m_isCounting = false;
    // If a sequence is playing normally, the countdown ends without animation or event.
    if (!VelinManager::IsExistAndInitialized() || !VelinManager::Sequence()->IsNormalPlaying()) {
        PlayAnimation(AnimationType::End);
        m_onTimeup.Invoke();
    }
}

}  // namespace Fennic::Solvane::UI::TimeLimit
