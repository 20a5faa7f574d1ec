// Texts that teach the controls, for signs and the page "Help". Each names what the player has in his hands.
#pragma once

#include "host/objects/Component.h"
#include "host/objects/Ref.h"

namespace Host {
class TextBinder;
}

namespace Fennic::Solvane {

/// In a headset, replaces the text of its object by the name that the control has on the player's controllers. The
/// `TextBinder` on the object has the text for mouse and keyboard:
///
///     { "$type": "TextBinder", "m_reference": { "table": "Menus", "key": "HELP_M" } },
///     { "$type": "ControlName", "m_control": "Menu" }
class ControlName final : public Host::Component {
    HOST_TYPE(ControlName, Host::Component, HOST_FIELD(m_control))

public:
    HOST_INNER_ENUM(Control, Walk, Turn, Crouch, Press, Take, Box, Papers, Menu, Recentre)

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    const char* KeyInHeadset() const;

    Control m_control = Control::Walk;
    Host::Ref<Host::TextBinder> m_binder;
};

/// Hides its object for good on the other device.
class DeviceOnly final : public Host::Component {
    HOST_TYPE(DeviceOnly, Host::Component, HOST_FIELD(m_isForHeadset))

protected:
    void OnCreated() override;

private:
    bool m_isForHeadset = false;  // or else for mouse and keyboard
};

}  // namespace Fennic::Solvane
