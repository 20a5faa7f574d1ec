// The ray that leaves a hand, with which the player points at menus and presses their buttons. `LaserInputModule` finds
// out what it hits; this one shows the beam with a pointer at its end, and remembers what the trigger does.
//
// The beam runs along the forward axis of the laser's object, as far as the last hit.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/streams/Stream.h"
#include "platform/VRDefine.h"

#include <glm/vec3.hpp>

namespace Host {
class LineVisual;
}

namespace Fennic::Platform {

class HandTracker;
class LaserInputModule;

class LaserController final : public Host::Component {
    HOST_TYPE(LaserController, Host::Component, HOST_FIELD(_objectPointer), HOST_FIELD(_laserRenderer),
              HOST_FIELD(_lengthStart), HOST_FIELD(_lengthBoldBegin), HOST_FIELD(_lengthLaserOnLoose),
              HOST_FIELD(_lengthLaserMax), HOST_FIELD(_isPointerLookCamera), HOST_FIELD(_scaleBaseDistance),
              HOST_FIELD(_scaleMinDistance), HOST_FIELD(_isScaleLaser), HOST_FIELD(_isVisibleLaser),
              HOST_FIELD(_isAutoDisappear))

public:
    // ---- Its hand ----

    void AttachTracker(const Host::Ref<HandTracker>& ht) { m_tracker = ht; }
    const Host::Ref<HandTracker>& Tracker() const { return m_tracker; }
    bool HasTracker() const { return static_cast<bool>(m_tracker); }

    /// `None` without a hand.
    VRDefine::HandType TrackerHandType() const;

    /// Shakes the hand.
    void Vibrate(float length, float power) const;
    const VRDefine::DelegateVibrate& DelegateVibrate() const { return m_delegateVibrate; }
    void SetDelegateVibrate(VRDefine::DelegateVibrate vibrate) { m_delegateVibrate = std::move(vibrate); }

    // ---- Its look ----

    bool IsVisibleLaser() const { return _isVisibleLaser; }
    void SetIsVisibleLaser(bool isVisible);

    /// Whether the beam hides while it hits nothing. Shows with the next hit, or the next frame without one.
    bool IsAutoDisappear() const { return _isAutoDisappear; }
    void SetIsAutoDisappear(bool isAutoDisappear) { _isAutoDisappear = isAutoDisappear; }

    /// Whether the beam hits something. It has a length also when it does not.
    bool IsPointing() const { return m_isPointing; }
    float CurrentLength() const { return m_currentLength; }

    /// It hits something so far away; nothing for 0 or less.
    void AdjustLaserDistance(float pointerDistance);

    /// Puts the pointer there.
    void AdjustLaserPosition(const glm::vec3& worldPosition);

    /// How large the pointer is at that distance, so that it looks equally large from everywhere but close by.
    float GetDistanceScale(float distance) const;

    /// Places one point of the beam.
    void SetLaserPosition(int pointIndex, float distance);

    // ---- Its trigger ----

    void OnTriggerChanged(bool flag);

    /// In the frame after the change, so that the input module sees each one exactly once.
    bool GetTriggerDown() const { return m_isTriggerChangeRequested && m_isTriggered; }
    bool GetTriggerUp() const { return m_isTriggerChangeRequested && !m_isTriggered; }

    /// Which finds out what it hits.
    static Host::Ref<LaserInputModule> Module();

protected:
    void OnCreated() override;
    void OnStarted() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    void FollowTrigger();
    void TurnPointerToCamera();
    void ApplyVisibility();
    void ShapeBeam(float length);

    Host::Ref<Host::SceneObject> _objectPointer;
    Host::Ref<Host::LineVisual> _laserRenderer;
    float _lengthStart = 0;
    float _lengthBoldBegin = 0;
    float _lengthLaserOnLoose = 2;
    float _lengthLaserMax = 2;
    bool _isPointerLookCamera = true;
    float _scaleBaseDistance = 3;
    float _scaleMinDistance = 0.5f;
    bool _isScaleLaser = true;
    bool _isVisibleLaser = true;
    bool _isAutoDisappear = true;

    bool m_isPointing = false;
    float m_currentLength = 0;
    glm::vec3 m_pointerDefaultScale{1};
    Host::Ref<HandTracker> m_tracker;
    VRDefine::DelegateVibrate m_delegateVibrate;

    bool m_isTriggered = false;
    bool m_isTriggerChangeRequested = false;
    Host::Subject<bool> m_subjectOnTrigger;
};

}  // namespace Fennic::Platform
