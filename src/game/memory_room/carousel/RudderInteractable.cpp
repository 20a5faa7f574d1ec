/*
 * Turns a hand's movement about an axis into a smoothed angle, which a visible wheel and a sound
 * follow. The processor is fed by the select callbacks and by OnFrame, and hands its result to
 * m_targetDegree; OnFrame then moves the published angle toward that target. The presenter
 * subscribes to the angle, while the sound player polls it in its late frame.
 */
#include "game/memory_room/carousel/RudderInteractable.h"

#include "foundation/core/Required.h"
#include "game/interaction/controls/StartControl.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/objects/Transform.h"
#include "sound/placed/FNSSource.h"

namespace Fennic::Solvane::MemoryRoom {

using namespace Interaction;

// ---- The rudder ----

void RudderInteractable::OnCreated() {
    CarryInteractable::OnCreated();
    StartControl(*this, [this] {
        const auto aimAt = [this](int degree) { m_targetDegree = static_cast<float>(degree); };
        m_processor = TurnAbout(m_axis, {m_division, m_allowedDeltaHalf, m_initDegree}, aimAt, aimAt);
    });
}

void RudderInteractable::OnEnabled() {
    CarryInteractable::OnEnabled();
    if (m_processor) {
        m_processor->OnEnable();
    }
}

void RudderInteractable::OnFrame() {
    if (m_processor) {
        m_processor->Update();
        m_rotatorReactiveProperty.Set(Host::SmoothDampAngle(CurrentDegree(), m_targetDegree, m_currentVelocity,
                                                            m_smoothTime, Host::Clock::FrameTime()));
    }
}

void RudderInteractable::OnSelectEntered(const Host::SelectEnterArgs& args) {
    if (m_processor) {
        m_processor->OnSelectEntered(args.interactor);
    }
    CarryInteractable::OnSelectEntered(args);
}

void RudderInteractable::OnSelectExited(const Host::SelectExitArgs& args) {
    if (m_processor) {
        m_processor->OnSelectExited(args.interactor);
        if (!m_processor->Interactor()) {
            // Publishes the target, not the smoothed angle, which may still lag behind: at 27.4 on
            // the way to 30, listeners get 30.
            m_letGoSubject.Publish(m_targetDegree);
        }
    }
    CarryInteractable::OnSelectExited(args);
}

void RudderInteractable::ForceSetRotation(float angle) {
    if (m_processor) {
        m_processor->ForceReset(Host::Round(angle));
        // Without this, the speed left from an earlier turn would carry the wheel past the angle
        // to which it jumps.
        m_currentVelocity = 0;
        m_rotatorReactiveProperty.Set(m_targetDegree);
    }
}

void RudderInteractable::TurnTo(float angle) {
    if (m_processor) {
        m_processor->ForceReset(Host::Round(angle));
        // Written after ForceReset, so that the exact angle wins over the rounded one: for 29.6
        // the processor gets 30, but the wheel comes to rest at 29.6.
        m_targetDegree = angle;
    }
}

Reach RudderInteractable::ReachOf(const Host::Interactable& /*interactable*/) const {
    return m_processor ? Reach{ReachKind::Turn, m_axis->Position(), m_axis->Forward()} : Reach();
}

// ---- The visible wheel ----

void RudderInteractableRotationPresenter::OnCreated() {
    m_rudderInteractable->OnRotationChangedAsObservable().Subscribe([this](float angle) { TurnTo(angle); }).AddTo(this);
}

void RudderInteractableRotationPresenter::TurnTo(float angle) const {
    Place()->SetLocalRotation(Host::AxisRotation(angle, Host::Axis::Forward));
}

// ---- Its sound ----

void MemoryRoomRudderSoundPlayer::OnCreated() {
    if (!m_rudderInteractable || !m_sourceStart) {
        SetEnabled(false);
        throw Host::EmptyReferenceException(
            NotSetText(m_rudderInteractable ? "\"m_sourceStart\"" : "\"m_rudderInteractable\""));
    }
}

void MemoryRoomRudderSoundPlayer::OnEnabled() {
    Stop();
    m_wasHeld = false;
    m_lastAngle = WholeDegrees();
}

void MemoryRoomRudderSoundPlayer::OnLateFrame() {
    const double now = Host::Clock::Time();
    m_wasHeld |= m_rudderInteractable->IsSelected();
    // Whole degrees drop the fraction, so 12.2 to 12.9 is no change, but 12.9 to 13.1 is one. The
    // exchange runs even before a hand has held the wheel, so that earlier turning is not taken
    // for a change later.
    if (std::exchange(m_lastAngle, WholeDegrees()) != WholeDegrees() && m_wasHeld) {
        if (!IsRotating()) {
            m_sourceStart->PlaySound();
        }
        m_lastRotationTime = now;
    } else if (IsRotating() && now - *m_lastRotationTime >= m_continuousSeconds) {
        Stop();
    }
}

void MemoryRoomRudderSoundPlayer::Stop() {
    // Clearing the time in the test makes a repeated call do nothing, so both enabling and
    // disabling may call this.
    if (std::exchange(m_lastRotationTime, std::nullopt) && m_sourceStart) {
        m_sourceStart->StopSound();
    }
}

}  // namespace Fennic::Solvane::MemoryRoom
