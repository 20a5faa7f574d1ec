// Raises its event after a time on the stealth clock, which stands still while the system menu is open. Without a clock
// the event is raised at once.
#pragma once

#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"

namespace Fennic::Solvane::Stealth {

class StealthTimerEvent final : public Host::Component {
    HOST_TYPE(StealthTimerEvent, Host::Component, HOST_FIELD(m_elapsedSeconds), HOST_FIELD(m_targetEvent),
              HOST_FIELD(m_invokeOnCancel), HOST_OPERATION(Play), HOST_OPERATION(Cancel))

public:
    /// Starts the countdown, and cancels an earlier one.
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
