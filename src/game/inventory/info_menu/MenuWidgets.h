// Small parts that the info menu's windows share. A dial scrolls every shown `VerticalScroller` of the scene:
//
//     "m_updateEvent": [{"to": "#scrollController", "call": "PublishRotation", "pass": true}]
//
// The menu closes when a hand holds anything but an item of a group that the `MenuStopper` lists. So a dial inside the
// menu needs an `AssetItemHolder` with the item "InfoMenu/DialItem".
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"
#include "host/streams/Messages.h"

namespace Host {
class ScrollArea;
class TextVisual;
class Visual;
}  // namespace Host

namespace Fennic::Solvane::UI::InfoMenu {

/// One step of a dial.
struct DeltaSignal {
    float Delta = 0;  // in turns; a whole positive turn scrolls from the top to the bottom
};

class CircularScrollController final : public Host::Component {
    HOST_TYPE(CircularScrollController, Host::Component, HOST_FIELD(isClockwisePositive),
              HOST_INJECT(m_scrollSignalPublisher), HOST_OPERATION(PublishRotation))

public:
    /// Takes the dial's count in degrees, and publishes how far it has moved since the last call.
    void PublishRotation(int currentRotation);

private:
    bool isClockwisePositive = false;  // if true, a falling count scrolls down

    Host::Ref<Host::MessagePublisher<DeltaSignal>> m_scrollSignalPublisher;
    float m_currentRotation = 0;
};

/// Scrolls the `ScrollArea` on the same object as the dial turns. The area shows its top whenever it appears. The dial
/// is there only for a text that is longer than the area.
class VerticalScroller final : public Host::Component {
    HOST_TYPE(VerticalScroller, Host::Component, HOST_FIELD(m_text), HOST_FIELD(m_dial),
              HOST_INJECT(m_scrollSignalSubscriber))

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnLateFrame() override;

private:
    Host::Task<> ScrollVertical(float delta);

    Host::Ref<Host::TextVisual> m_text;  // the area's content, which gets the height of its lines; may be empty
    Host::Ref<Host::SceneObject> m_dial;

    Host::Ref<Host::MessageSubscriber<DeltaSignal>> m_scrollSignalSubscriber;
    Host::Ref<Host::ScrollArea> m_scrollRect;
};

/// Shows an icon while there is something new that the player has not seen.
class NotificationIconDisplayer final : public Host::Component {
    HOST_TYPE(NotificationIconDisplayer, Host::Component, HOST_FIELD(m_notificationIcon),
              HOST_OPERATION(ActivateNotificationIcon))

public:
    /// Shows the icon for false, and hides it for true.
    void ActivateNotificationIcon(bool isLatestInfoChecked);

private:
    Host::Ref<Host::Visual> m_notificationIcon;
};

}  // namespace Fennic::Solvane::UI::InfoMenu
