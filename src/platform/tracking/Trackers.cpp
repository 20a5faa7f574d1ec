/*
 * Implements the head and hand parts of the player's rig. When created, a hand finds the collider
 * below it, tells it which hand it belongs to, and attaches itself to its laser if it has one.
 * Later, three flags decide whether that laser is enabled.
 */
#include "host/objects/SceneObject.h"
#include "host/physics/Collider.h"
#include "host/streams/TimeStreams.h"
#include "platform/laser/LaserController.h"
#include "platform/tracking/HandObjectCollider.h"
#include "platform/tracking/HandTracker.h"

#include <fmt/format.h>

namespace Fennic::Platform {

Host::Ref<Host::Transform> HeadTracker::NeckAnchor() const {
    return _neckAnchor ? _neckAnchor : Place();
}

Host::Ref<Host::Transform> HandObjectCollider::PivotGrab() const {
    return m_pivotOverrideGrab ? m_pivotOverrideGrab : Place();
}

const Host::Ref<Host::Collider>& HandObjectCollider::Collider() {
    // Looked up on the first call and then kept; while none is found, each call searches again.
    if (!m_collider) {
        m_collider = Self()->Get<Host::Collider>();
    }
    return m_collider;
}

void HandTracker::OnCreated() {
    m_handCollider = Self()->GetBelow<HandObjectCollider>();
    m_handCollider->SetHandType(_handType);
    m_handCollider->SetObjectName(fmt::format("Collider-{}Hand", Host::EnumText(_handType)));
    if (_laser) {
        _laser->AttachTracker(this);
    }
}

void HandTracker::OnStarted() {
    // The flags start as false, and setting them to false again updates nothing, so this applies
    // the initial state to the laser.
    Host::Timer(0).Subscribe([this] { UpdateLaserEnable(); }).AddTo(this);
}

float HandTracker::CurrentLaserLength() const {
    return _laser->CurrentLength();
}

void HandTracker::SetFlagPrimaryHand(bool flag) {
    SetFlag(m_isPrimaryHand, flag);
}

void HandTracker::SetFlagTracked(bool flag) {
    SetFlag(m_isTracked, flag);
}

void HandTracker::SetFlagDisabledLaser(bool flag) {
    SetFlag(m_isDisabledLaser, flag);
}

void HandTracker::SetFlag(bool& stored, bool flag) {
    // `std::exchange` stores the new flag and returns the old one, so the laser is updated only on
    // a change.
    if (std::exchange(stored, flag) != flag) {
        UpdateLaserEnable();
    }
}

void HandTracker::UpdateLaserEnable() {
    if (_laser) {
        _laser->SetEnabled(!m_isDisabledLaser && m_isTracked && m_isPrimaryHand);
    }
}

}  // namespace Fennic::Platform
