// Raises its event after a time on the stealth clock, so that the system menu holds it. Without a clock it does so at
// once.
#pragma once

#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"

namespace Fennic::Solvane::Stealth {

class StealthTimerEvent final : public Host::Component {
    HOST_TYPE(StealthTimerEvent, Host::Component, HOST_FIELD(m_elapsedSeconds), HOST_FIELD(m_targetEvent),
              HOST_FIELD(m_invokeOnCancel), HOST_OPERATION(Play), HOST_OPERATION(Cancel))

public:
    /// Begins to count, and cancels the countdown before.
    void Play();
    void Cancel() { m_cts.Cancel(); }

private:
    Host::Task<> CountDownAsync(Host::CancellationToken token);

    float m_elapsedSeconds = 0;
    Host::AuthoredEvent<> m_targetEvent;
    bool m_invokeOnCancel = false;  // a cancelled or restarted countdown raises it too, unless the timer is destroyed
    Host::CancellationSource m_cts;
};

}  // namespace Fennic::Solvane::Stealth
