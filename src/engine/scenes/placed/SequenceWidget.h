// Shows the player when a button can play its sequence. While another sequence plays, the button looks switched off
// and takes no clicks. It stands beside the widget and the sequence component, whose `m_waitUntilPlayable` is off:
//
//     { "$type": "Button", "m_onClick": [ { "to": "#bell", "call": "Play" } ] }, { "$type": "SequenceWidget" },
//     { "$type": "SequenceComponentEmbed", "m_waitUntilPlayable": false, "m_commands": [ ... ] }
//
// A widget whose sequence has no commands can always be used.
#pragma once

#include "host/objects/Component.h"

namespace Fennic::Velin {

class SequenceWidget final : public Host::Component {
    HOST_TYPE(SequenceWidget, Host::Component)

protected:
    void OnFrame() override;
};

}  // namespace Fennic::Velin
