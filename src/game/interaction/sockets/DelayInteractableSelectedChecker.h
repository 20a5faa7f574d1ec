// Raises an event when a thing was let go and not taken again for a while. With it a scene can tell a thing that was
// dropped from one that went into the other hand or into a socket.
#pragma once

#include "host/frame/FramePoint.h"
#include "host/frame/RunSlot.h"
#include "host/interaction/Interactable.h"

namespace Fennic::Solvane::Interaction::Delay {

class DelayInteractableSelectedChecker final : public Host::Component {
    HOST_TYPE(DelayInteractableSelectedChecker, Host::Component, HOST_FIELD(m_interactable),
              HOST_FIELD(m_deselectedEvent), HOST_FIELD(m_delaySeconds), HOST_FIELD(m_ignoreTimeScale),
              HOST_FIELD(m_timing))

protected:
    void OnCreated() override;

private:
    Host::Task<> CheckAsync();

    Host::Ref<Host::Interactable> m_interactable;
    Host::AuthoredEvent<> m_deselectedEvent;
    float m_delaySeconds = 1;  // counted from the latest release
    bool m_ignoreTimeScale = false;
    int m_timing = static_cast<int>(Host::FramePoint::UpdateLast);  // the `FramePoint` at which the delay is counted

    Host::RunSlot m_checking;
};

}  // namespace Fennic::Solvane::Interaction::Delay
