/*
 * Turns a lever's arm towards the hand or the rest angle and reports the zones it passes. Grab
 * events only set or clear m_isGrabbed, while the frame step does the turning. It works in a fixed
 * order: a hand too far away is dropped, the arm turns, a free handle goes back to its pivot, and
 * the zone is compared with that of the last frame. Depending on the rest mode, a zone change or
 * the release picks the new rest position, which is the arm's next target once it is free.
 */
#include "game/devices/facility/LeverObject.h"

#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/interaction/InteractionManager.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane::Lever {

void LeverObject::OnCreated() {
    // The lever starts at its rest angle, so a smooth one does not swing there from 0.
    m_currentAngle = RestAngle();
    m_grabInteractable->SelectEntered().Add([this] { m_isGrabbed = true; }).AddTo(this);
    m_grabInteractable->SelectExited()
        .Add([this] {
            if (!m_grabInteractable->IsSelected()) {  // another hand may still hold it
                Release();
            }
        })
        .AddTo(this);
    if (Host::SceneObject& handle = *m_grabInteractable->Self(); !handle.Get<LeverHandle>()) {
        handle.Add<LeverHandle>();
    }
}

// ---- Each frame ----

void LeverObject::OnFrame() {
    if (m_isPaused) {
        return;
    }
    LoseHandThatLeaves();
    TurnArm();
    if (!m_isGrabbed) {
        m_grabInteractable->Place()->SetPosition(m_distancePivot->Position());
    }
    UpdateZone();
}

void LeverObject::LoseHandThatLeaves() {
    constexpr float Reach = 1.5f;  // in metres
    if (m_isGrabbed && glm::distance(m_grabInteractable->Place()->Position(), m_distancePivot->Position()) > Reach) {
        m_grabInteractable->Manager()->CancelSelection(m_grabInteractable);
    }
}

void LeverObject::TurnArm() {
    const float target = m_isGrabbed ? HandAngle() : RestAngle();
    // With a speed of 10 and a frame of 0.02 s the share is 0.2, so an arm at 10 degrees with its
    // target at 170 turns to 42. An instant lever takes the whole way in one frame.
    const float share = m_smoothMode == SmoothModeType::Smooth ? Host::Clock::FrameTime() * m_smoothSpeed : 1;
    m_currentAngle = Host::Clamp(Host::Lerp(m_currentAngle, target, share), m_angleLimitUp, m_angleLimitDown);
    m_leverTransform->SetLocalRotation(Host::AxisRotation(m_currentAngle, m_leverAxis));
}

float LeverObject::RestAngle() const {
    if (m_leverRestPos == LeverPosType::Middle) {
        return m_angleRestMiddle;
    }
    return m_leverRestPos == LeverPosType::Down ? m_angleRestDown : m_angleRestUp;
}

// With limits of 0 and 180 the middle is 90. A measured angle of -170 then counts as 190, which
// TurnArm clamps to 180, while -20 stays -20 and is clamped to 0.
float LeverObject::HandAngle() const {
    const glm::vec3 toOrigin = Place()->DirectionToLocal(Place()->Position() - m_grabInteractable->Place()->Position());
    const float angle = Host::SignedAngle(m_leverLookVector, Host::ProjectOnPlane(toOrigin, m_leverAxis), m_leverAxis);
    // Counted from the middle of the swing, an angle outside it lies beyond the limit that is nearer round the circle.
    const float middle = (m_angleLimitUp + m_angleLimitDown) / 2;
    return middle + Host::AngleDifference(middle, angle);
}

int LeverObject::ThreshouldLevel() const {
    if (m_currentAngle <= m_angleThreshouldUp) {
        return -1;
    }
    return m_currentAngle >= m_angleThreshouldDown ? 1 : 0;
}

void LeverObject::UpdateZone() {
    // A free lever counts as level 0, so letting go inside an end zone raises that zone's exit
    // event on the next unpaused frame.
    const int level = m_isGrabbed ? ThreshouldLevel() : 0;
    const int before = std::exchange(m_currentThreshouldLevel, level);
    if (level == before) {
        return;
    }
    // The exit comes before the enter, so an arm that jumps from the upper zone to the lower one
    // in a single frame raises both events in that order.
    if (before != 0) {
        (before > 0 ? m_eventGrabThreshouldDownExit : m_eventGrabThreshouldUpExit).Invoke();
    }
    if (level != 0) {
        (level > 0 ? m_eventGrabThreshouldDownEnter : m_eventGrabThreshouldUpEnter).Invoke();
    }
    if (m_restMode == RestModeType::InstantChange) {
        SetRestForEventValue(level);
    }
}

// ---- Letting go, and coming to rest ----

void LeverObject::Release() {
    // The exchange lets only the first call after a grab change the rest position. A repeated
    // release finds the flag cleared and does nothing.
    if (std::exchange(m_isGrabbed, false) && m_restMode == RestModeType::DropToChange) {
        SetRestForEventValue(ThreshouldLevel());
    }
}

void LeverObject::SetInteractable(bool flag) {
    if (!flag) {
        Release();
    }
    m_grabInteractable->SetEnabled(flag);
}

void LeverObject::SetRest(LeverPosType restPos) {
    // The new position is stored before its event is raised, so a listener that reads RestPos
    // already sees it.
    if (std::exchange(m_leverRestPos, restPos) == restPos) {
        return;
    }
    switch (restPos) {
        case LeverPosType::Up:
            return m_eventRestChangedToUp.Invoke();
        case LeverPosType::Middle:
            return m_eventRestChangedToModdle.Invoke();
        case LeverPosType::Down:
            return m_eventRestChangedToDown.Invoke();
    }
}

void LeverObject::SetRestForEventValue(int value) {
    if (value == 0) {
        SetRest(LeverPosType::Middle);
    } else if (value == -1 || value == 1) {
        SetRestForEventFlag(value == 1);
    }
}

}  // namespace Fennic::Solvane::Lever
