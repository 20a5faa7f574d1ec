// A line on a monitor that the player chooses by laying a hand on it. It needs a trigger collider on the same scene
// object, and moves the screen's cursor to its line while the hand stays:
//
//     {"$type": "SelectableMonitor", "m_target": "Permanent#rightPalm", "m_handToVibrate": "Right",
//      "m_cursor": "#cursor", "m_cursorIndex": 1, "m_onEnterEvent": [{"to": "#gauge", "call": "Play"}]}
//
// Each component responds to one hand only, so a line needs two of them. Put them on the layer "Prop", so that a player
// with a mouse can reach them.
#pragma once

#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"
#include "host/physics/ContactReceiver.h"
#include "platform/VRDefine.h"

namespace Fennic::Solvane::MonitorInteraction {

/// The mark that shows which line is chosen. It is hidden at first: from its creation on, since a hand may lie on a
/// line before the first frame.
class MonitorCursor final : public Host::Component {
    HOST_TYPE(MonitorCursor, Host::Component, HOST_FIELD(m_cursor), HOST_FIELD(m_cursorLocationRoot),
              HOST_OPERATION(SetIndex), HOST_OPERATION(DisableCursor))

public:
    /// Shows the cursor at the location with this index. Throws `ArgumentOutOfRangeException` if there is none.
    void SetIndex(int index);
    void DisableCursor();

    /// Call these when a hand comes to a line, and when it leaves. Among the lines that are touched, the cursor marks
    /// the one that was touched last. A hand that slides on touches the next line before it leaves the old one.
    void Take(int index);
    void Leave(int index);

protected:
    void OnCreated() override { DisableCursor(); }

private:
    Host::Ref<Host::Transform> m_cursor;
    Host::Ref<Host::Transform> m_cursorLocationRoot;  // its children are the locations
    std::vector<int> m_taken;                         // the lines that are touched, in the order of the touches
};

class SelectableMonitor final : public Host::Component, public Host::ContactReceiver {
    HOST_TYPE(SelectableMonitor, Host::Component, HOST_FIELD(m_target), HOST_FIELD(m_onEnterEvent),
              HOST_FIELD(m_onExitEvent), HOST_FIELD(m_vibrationType), HOST_FIELD(m_handToVibrate),
              HOST_FIELD(m_vibrationDuration), HOST_FIELD(m_vibrationAmplitude), HOST_FIELD(m_vibrationFrequency),
              HOST_FIELD(m_cursor), HOST_FIELD(m_cursorIndex), HOST_OPERATION(OnComplete), HOST_OPERATION(Vibrate))

public:
    HOST_INNER_ENUM(VibrationType, None,
                    Start,             // when the hand arrives
                    Hold,              // in every frame while the hand stays
                    StartAndComplete)  // when the hand arrives, and when the choice is completed

    /// Ends the selection as if the hand had left. The scene calls this when the choice is made.
    void OnComplete();
    void Vibrate();

protected:
    void OnCreated() override;
    void OnFrame() override;
    void OnDisabled() override;
    void OnEntered(const Host::Ref<Host::Collider>& other) override;
    void OnLeft(const Host::Ref<Host::Collider>& other) override;

private:
    bool IsTarget(const Host::Ref<Host::Collider>& other) const;
    void Exit();

    Host::Ref<Host::SceneObject> m_target;  // a hand collider's object; if not set, this object is deactivated
    Host::AuthoredEvent<> m_onEnterEvent;
    Host::AuthoredEvent<> m_onExitEvent;
    VibrationType m_vibrationType = VibrationType::Hold;
    Platform::VRDefine::HandType m_handToVibrate = Platform::VRDefine::HandType::Left;
    float m_vibrationDuration = 0;   // seconds
    float m_vibrationAmplitude = 0;  // from 0 to 1
    float m_vibrationFrequency = 0.5f;
    Host::Ref<MonitorCursor> m_cursor;
    int m_cursorIndex = 0;

    bool m_isHolding = false;
};

}  // namespace Fennic::Solvane::MonitorInteraction
