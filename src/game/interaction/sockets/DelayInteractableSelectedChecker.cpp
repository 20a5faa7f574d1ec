#include "game/interaction/sockets/DelayInteractableSelectedChecker.h"

#include "foundation/core/Required.h"
#include "host/frame/Waits.h"

namespace Fennic::Solvane::Interaction::Delay {

// Taking the thing needs no listener: either it is still held when the delay ends, or its release has begun a new one.
void DelayInteractableSelectedChecker::OnCreated() {
    Required(*this, m_interactable).SelectExited().Add([this] { CheckAsync().Forget(); }).AddTo(this);
}

Host::Task<> DelayInteractableSelectedChecker::CheckAsync() {
    const auto run = m_checking.Start(Lifetime());
    co_await Host::Delay(m_delaySeconds, run.Token(),
                         {.isUnscaled = m_ignoreTimeScale, .point = static_cast<Host::FramePoint>(m_timing)});
    if (m_interactable && !m_interactable->IsSelected()) {
        m_deselectedEvent.Invoke();
    }
}

}  // namespace Fennic::Solvane::Interaction::Delay
