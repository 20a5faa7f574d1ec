// The laser of one hand, with which the player points at menus and presses their buttons. `LaserInputModule` finds out
// what it hits. This component draws the beam with a pointer at its end, and keeps the state of the trigger.
//
// The beam runs along the forward axis of the laser's object, up to the point that it hits. If the hand reaches for
// something beside that axis, the beam ends there instead.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/streams/Stream.h"
#include "platform/VRDefine.h"

#include <glm/vec3.hpp>

#include <optional>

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
    // ---- The hand ----

    void AttachTracker(const Host::Ref<HandTracker>& ht) { m_tracker = ht; }
    const Host::Ref<HandTracker>& Tracker() const { return m_tracker; }
    bool HasTracker() const { return static_cast<bool>(m_tracker); }

    /// Returns `None` if the laser has no hand.
    VRDefine::HandType TrackerHandType() const;

    /// Vibrates the hand's controller for `length` seconds, with a `power` from 0 to 1.
    void Vibrate(float length, float power) const;
    const VRDefine::DelegateVibrate& DelegateVibrate() const { return m_delegateVibrate; }
    void SetDelegateVibrate(VRDefine::DelegateVibrate vibrate) { m_delegateVibrate = std::move(vibrate); }

    // ---- The beam ----

    bool IsVisibleLaser() const { return _isVisibleLaser; }
    void SetIsVisibleLaser(bool isVisible);

    /// Whether the beam is hidden while it hits nothing. A change becomes visible in the next frame.
    bool IsAutoDisappear() const { return _isAutoDisappear; }
    void SetIsAutoDisappear(bool isAutoDisappear) { _isAutoDisappear = isAutoDisappear; }

    /// Whether the pointer stays visible where the beam hits nothing, as the mark by which a player with a mouse aims.
    void SetIsPointerKept(bool isKept);

    /// Whether the beam hits something.
    bool IsPointing() const { return m_isPointing; }
    float CurrentLength() const { return m_currentLength; }

    /// Sets the distance of the point that the beam hits, in metres. 0 or less means that it hits nothing.
    void AdjustLaserDistance(float pointerDistance);

    /// Moves the pointer to this position.
    void AdjustLaserPosition(const glm::vec3& worldPosition);

    /// The point in world space at which the hand would press or take something; empty if there is none. The input
    /// module then shows the beam and the pointer there, not where the laser hits something.
    const std::optional<glm::vec3>& ReachedPoint() const { return m_reachedPoint; }
    void SetReachedPoint(const std::optional<glm::vec3>& worldPosition) { m_reachedPoint = worldPosition; }

    /// Ends the beam at this position, and moves the pointer there.
    void AimBeamAt(const glm::vec3& worldPosition);

    /// Draws the beam from this point of the laser's own space on. Seen from where the laser itself begins, the beam
    /// would only be a dot.
    void SetBeamStart(const glm::vec3& place);

    /// Returns the pointer's scale at a distance in metres. It grows with the distance, so that the pointer looks
    /// equally large, except at short distances.
    float GetDistanceScale(float distance) const;

    /// Sets the distance of one point of the beam's line, in metres.
    void SetLaserPosition(int pointIndex, float distance);

    // ---- The trigger ----

    void OnTriggerChanged(bool flag);

    /// Whether the trigger has just been pressed, or released. True for one frame, so that the input module sees each
    /// change exactly once.
    bool GetTriggerDown() const { return m_isTriggerChangeRequested && m_isTriggered; }
    bool GetTriggerUp() const { return m_isTriggerChangeRequested && !m_isTriggered; }

    /// Returns the module that finds out what lasers hit.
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
    void ShowBeam(const glm::vec3& direction, float pointerDistance);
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

    bool m_isPointerKept = false;
    bool m_isPointing = false;
    float m_currentLength = 0;
    glm::vec3 m_direction{0, 0, 1};  // to the beam's end, in the laser's own space
    glm::vec3 m_beamStart{0};
    std::optional<glm::vec3> m_reachedPoint;
    glm::vec3 m_pointerDefaultScale{1};
    Host::Ref<HandTracker> m_tracker;
    VRDefine::DelegateVibrate m_delegateVibrate;

    bool m_isTriggered = false;
    bool m_isTriggerChangeRequested = false;
    Host::Subject<bool> m_subjectOnTrigger;
};

}  // namespace Fennic::Platform
