#include "game/devices/scene/gauges/IndicatorBase.h"

#include "game/devices/scene/gauges/IndicatorMediatorBase.h"
#include "game/interaction/hands/LongArm.h"
#include "host/frame/Clock.h"
#include "host/frame/Finally.h"
#include "platform/VRPlatformManager.h"
#include "platform/devices/BaseVRPlatform.h"
#include "platform/tracking/HandTracker.h"

namespace Fennic::Solvane::Indicator {

void IndicatorBase::OnEnabled() {
    IndicatorMediatorBase::AddIndicator(this);
}

void IndicatorBase::OnDisabled() {
    IndicatorMediatorBase::RemoveIndicator(this);
}

void IndicatorBase::ResetCompletion() {
    m_state = State::Idle;
    OnResetCompletion();
}

void IndicatorBase::CancelPlayRequest() {
    m_playRequested = false;
    m_timer = 0;
}

void IndicatorBase::Complete() {
    m_state = State::Complete;
    OnComplete();
}

void IndicatorBase::UpdateIndicator() {
    UpdatePlayRequest();
    UpdateCancelRequest();
    UpdateComplete();
}

void IndicatorBase::UpdatePlayRequest() {
    if (IsWaitingForClick() || !m_playRequested || !UpdatePlayStartable()) {
        return;
    }
    // This also drops what the gauge's own event has requested. A pointer stays where it is, and may click again.
    const Host::Finally handled([this] {
        m_playRequested = StartsByClick();
        m_clickedIn = -1;
    });
    if (!IsCompleted()) {
        m_state = State::Playing;
        OnPlay();
    }
}

bool IndicatorBase::StartsByClick() const {
    const auto& hub = Platform::VRPlatformManager::Instance();
    return m_startsByClick && hub && !hub->IsVRLoaded();
}

bool IndicatorBase::IsWaitingForClick() {
    constexpr int FramesToArrive = 3;    // which the hand may need when he points and clicks at once
    constexpr float MeantHold = 0.4f;    // seconds; nobody holds the button that long to click a text away
    constexpr float LongestStep = 0.1f;  // seconds; he has held it for only a part of a longer frame
    using namespace Platform::VRDefine;
    if (!StartsByClick()) {
        return false;
    }
    const auto& mediator = IndicatorMediatorBase::Instance();
    const auto& platform = Platform::VRPlatformManager::Platform();
    const std::int64_t frame = Host::Clock::FrameCount();
    if (!mediator || !mediator->CheckPlayable(this)) {
        m_closedIn = frame;
        m_timer = 0;
    } else if (platform->GetButtonPressed(HandType::Right, Buttons::TriggerAction)) {
        m_clickedIn = frame;
    }
    const bool isHeld = m_clickedIn > m_closedIn && platform->GetButton(HandType::Right, Buttons::TriggerAction);
    m_secondsHeld = isHeld ? m_secondsHeld + std::min(Host::Clock::FrameTime(), LongestStep) : 0;
    const bool isClicked = m_clickedIn >= 0 && frame - m_clickedIn <= FramesToArrive && HasPointerComeSince(m_closedIn);
    const bool isDelayed = m_timer > 0 && m_timer < m_delayTime;  // since his last click
    const bool isFilling = m_state == State::Playing;             // by his last click
    return !m_playRequested || isFilling || !(isClicked || isDelayed || m_secondsHeld >= MeantHold);
}

/// Whether the pointer has come to its present thing later than in this frame.
bool IndicatorBase::HasPointerComeSince(std::int64_t frame) {
    const auto arm = Platform::VRPlatformManager::Instance()->RightHandObject()->Self()->Get<Interaction::LongArm>();
    return !arm || arm->FrameOfArrival() > frame;
}

bool IndicatorBase::UpdatePlayStartable() {
    const auto& mediator = IndicatorMediatorBase::Instance();
    if (!mediator || !mediator->CheckPlayable(this)) {
        return false;
    }
    if (m_delayTime < 0) {
        return true;
    }
    m_timer += Host::Clock::FrameTime();
    return m_timer >= m_delayTime;
}

void IndicatorBase::UpdateCancelRequest() {
    if (!m_cancelRequested && !m_forceCancelRequested) {
        return;
    }
    const Host::Finally handled([this] { m_cancelRequested = m_forceCancelRequested = false; });
    CancelPlayRequest();
    if (m_forceCancelRequested || !IsCompleted()) {
        m_state = State::Idle;
        OnCancel();
    }
}

void IndicatorBase::UpdateComplete() {
    const auto& mediator = IndicatorMediatorBase::Instance();
    if (!IsCompleted() && CheckCompletable() && mediator && mediator->CheckCompletable(this)) {
        mediator->RegisterComplete(this);
    }
}

}  // namespace Fennic::Solvane::Indicator
