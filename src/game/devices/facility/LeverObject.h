// A lever that turns about one axis. While a hand holds its handle, the arm points at the hand, and events report when
// it enters or leaves one of the two end zones. When the handle is let go, the arm returns to one of three rest
// positions:
//
//     {"$type": "LeverObject", "$part": true, "m_restMode": "DropToChange",
//      "m_eventRestChangedToDown": [{"to": "#pump", "call": "SetActive", "with": true}]}
//
// Start from the template "Controls/Lever". Angles are in degrees about `m_leverAxis`. They are measured from the
// handle to the lever's origin, so model the arm along minus `m_leverLookVector`.
//
// The handle slips out of a hand that is more than 1.5 m away from the arm's end, as when the player walks off with it.
#pragma once

#include "game/interaction/hands/IReachHint.h"
#include "host/interaction/Interactable.h"

namespace Fennic::Solvane::Lever {

class LeverObject final : public Host::Component {
    HOST_TYPE(LeverObject, Host::Component, HOST_FIELD(m_leverRestPos), HOST_FIELD(m_restMode),
              HOST_FIELD(m_smoothMode), HOST_FIELD(m_smoothSpeed), HOST_FIELD(m_grabInteractable),
              HOST_FIELD(m_distancePivot), HOST_FIELD(m_leverTransform), HOST_FIELD(m_leverLookVector),
              HOST_FIELD(m_leverAxis), HOST_FIELD(m_angleRestUp), HOST_FIELD(m_angleRestMiddle),
              HOST_FIELD(m_angleRestDown), HOST_FIELD(m_angleLimitUp), HOST_FIELD(m_angleThreshouldUp),
              HOST_FIELD(m_angleThreshouldDown), HOST_FIELD(m_angleLimitDown), HOST_FIELD(m_eventGrabThreshouldUpEnter),
              HOST_FIELD(m_eventGrabThreshouldUpExit), HOST_FIELD(m_eventGrabThreshouldDownEnter),
              HOST_FIELD(m_eventGrabThreshouldDownExit), HOST_FIELD(m_eventRestChangedToUp),
              HOST_FIELD(m_eventRestChangedToModdle), HOST_FIELD(m_eventRestChangedToDown), HOST_OPERATION(SetIsPaused),
              HOST_OPERATION(SetRest), HOST_OPERATION(SetRestForEventFlag), HOST_OPERATION(SetRestForEventValue),
              HOST_OPERATION(SetInteractable))

public:
    HOST_INNER_ENUM(LeverPosType, Up, Middle, Down)
    HOST_INNER_ENUM(RestModeType,
                    Static,         // hands do not change the rest position
                    DropToChange,   // the zone in which the lever is let go becomes the rest position
                    InstantChange)  // the rest position follows the zone while it is held, and is the middle after that
    HOST_INNER_ENUM(SmoothModeType, Instant, Smooth)

    /// A paused lever neither moves nor changes its zone.
    bool IsPaused() const { return m_isPaused; }
    void SetIsPaused(bool isPaused) { m_isPaused = isPaused; }
    bool IsGrabbed() const { return m_isGrabbed; }

    LeverPosType RestPos() const { return m_leverRestPos; }
    /// Sets the rest position, and raises its event if the position has changed.
    void SetRest(LeverPosType restPos);
    void SetRestForEventFlag(bool isDown) { SetRest(isDown ? LeverPosType::Down : LeverPosType::Up); }
    /// -1 is up, 0 the middle and 1 down. Any other value is ignored.
    void SetRestForEventValue(int value);

    /// Switches the handle on or off. A lever that is held is let go first.
    void SetInteractable(bool flag);

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    float RestAngle() const;
    float HandAngle() const;
    /// Returns the zone of the current angle: -1 for the upper one, 1 for the lower one, and 0 between them.
    int ThreshouldLevel() const;
    void LoseHandThatLeaves();
    void TurnArm();
    void UpdateZone();
    void Release();

    LeverPosType m_leverRestPos = LeverPosType::Up;
    RestModeType m_restMode = RestModeType::Static;
    SmoothModeType m_smoothMode = SmoothModeType::Instant;
    float m_smoothSpeed = 10;  // share of the remaining angle that a smooth lever covers per second

    Host::Ref<Host::Interactable> m_grabInteractable;  // the handle, which follows the hand
    Host::Ref<Host::Transform> m_distancePivot;        // where the handle is while nobody holds it
    Host::Ref<Host::Transform> m_leverTransform;       // the arm
    glm::vec3 m_leverLookVector{0, 0, 1};              // this and the axis are in the lever's own space
    glm::vec3 m_leverAxis{-1, 0, 0};

    float m_angleRestUp = 10;
    float m_angleRestMiddle = 90;
    float m_angleRestDown = 170;
    float m_angleLimitUp = 0;
    float m_angleThreshouldUp = 15;     // the upper zone reaches up to this angle
    float m_angleThreshouldDown = 165;  // the lower zone begins here
    float m_angleLimitDown = 180;

    Host::AuthoredEvent<> m_eventGrabThreshouldUpEnter;
    Host::AuthoredEvent<> m_eventGrabThreshouldUpExit;
    Host::AuthoredEvent<> m_eventGrabThreshouldDownEnter;
    Host::AuthoredEvent<> m_eventGrabThreshouldDownExit;
    Host::AuthoredEvent<> m_eventRestChangedToUp;
    Host::AuthoredEvent<> m_eventRestChangedToModdle;
    Host::AuthoredEvent<> m_eventRestChangedToDown;

    bool m_isPaused = false;
    bool m_isGrabbed = false;
    float m_currentAngle = 0;
    int m_currentThreshouldLevel = 0;  // always 0 while nobody holds the lever
};

/// Keeps the hand of a player with a mouse at the handle, instead of bringing the handle to the player. The lever adds
/// this to its handle, because the handle leaves its parent while it is held.
class LeverHandle final : public Host::Component, public Interaction::IReachHint {
    HOST_TYPE(LeverHandle, Host::Component)

public:
    Interaction::Reach ReachOf(const Host::Interactable&) const override { return {Interaction::ReachKind::Stay}; }
};

}  // namespace Fennic::Solvane::Lever
