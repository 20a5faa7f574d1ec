/*
 * Runs one cancellable countdown at a time and raises the authored event when it ends.
 */
#include "game/stealth_npc/stealth/stages/StealthTimerEvent.h"

#include "game/stealth_npc/stealth/run/StealthTimeManager.h"

namespace Fennic::Solvane::Stealth {

void StealthTimerEvent::Play() {
    // The new source is in place before the old one is cancelled. It is linked to the component's
    // lifetime, so destruction cancels the wait too.
    std::exchange(m_cts, Host::CancellationSource::Linked(Lifetime())).Cancel();
    CountDownAsync(m_cts.Token()).Forget();
}

Host::Task<> StealthTimerEvent::CountDownAsync(Host::CancellationToken token) {
    try {
        co_await StealthTimeManager::Delay(std::chrono::duration<double>(m_elapsedSeconds), token);
    } catch (const Host::CancelledException&) {
        // Rethrowing skips the event; otherwise a cancelled countdown falls through and raises it.
        if (!m_invokeOnCancel || Lifetime().IsCancelled()) {
            throw;
        }
    }
    m_targetEvent.Invoke();
}

}  // namespace Fennic::Solvane::Stealth
