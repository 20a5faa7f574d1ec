// Lets a scene react to one of the engine's buttons without code:
//
//     { "$type": "InputWatcher", "m_handType": "Primary", "m_buttonType": "Grab",
//       "m_onInputEvents": [ [ { "to": "#lamp", "call": "SetActive", "with": true } ] ] }
//
// Presses count from the moment the engine's hub is there, and only while the watcher is active and enabled.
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
    std::vector<Host::AuthoredEvent<>> m_onInputEvents;  // each press invokes them in this order
};

}  // namespace Fennic::Velin
