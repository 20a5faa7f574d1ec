// Calls authored events when the player presses one of the engine's buttons:
//
//     { "$type": "InputWatcher", "m_handType": "Primary", "m_buttonType": "Grab",
//       "m_onInputEvents": [ [ { "to": "#lamp", "call": "SetActive", "with": true } ] ] }
//
// Button presses are ignored until the engine's hub exists, and while the watcher is inactive or disabled.
#pragma once

#include "engine/core/hub/InputStatusContainer.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"

#include <vector>

namespace Fennic::Velin {

class InputWatcher final : public Host::Component {
    HOST_TYPE(InputWatcher, Host::Component, HOST_FIELD(m_handType), HOST_FIELD(m_buttonType),
              HOST_FIELD(m_onInputEvents))

private:
    void OnStarted() override { WatchAsync().Forget(); }
    Host::Task<> WatchAsync();

    UInput::TargetHandType m_handType = UInput::TargetHandType::Any;
    UInput::ButtonType m_buttonType = UInput::ButtonType::OpenDebugScreen;
    std::vector<Host::AuthoredEvent<>> m_onInputEvents;  // each press invokes all of them in this order
};

}  // namespace Fennic::Velin
