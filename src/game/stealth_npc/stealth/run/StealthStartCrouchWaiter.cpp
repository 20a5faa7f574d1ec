/*
 * Waits for the crouch, then raises the event and plays the sequence, all under one token that
 * `Cancel` or a new `Play` ends.
 */
#include "game/stealth_npc/stealth/run/StealthStartCrouchWaiter.h"

#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "foundation/core/GlobalIndicator.h"
#include "game/stealth_npc/stealth/run/StealthPlayer.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"

namespace Fennic::Solvane::Stealth {

void StealthStartCrouchWaiter::Play() {
    std::exchange(m_cts, Host::CancellationSource::Linked(Lifetime())).Cancel();
    WaitAsync(m_cts.Token()).Forget();
}

Host::Task<> StealthStartCrouchWaiter::WaitAsync(Host::CancellationToken token) {
    try {
        // Tests after the wait, so at least one pass goes by even if he crouches already.
        do {
            co_await Host::NextPass(token);
        } while (!m_player->IsCrouch());
        co_return co_await GoOnAsync(token);
    } catch (const Host::CancelledException&) {
        if (!m_invokeOnCancel || Lifetime().IsCancelled()) {
            throw;
        }
    }
    // Stands outside the handler because C++ allows no `co_await` in a catch block. It needs the
    // lifetime's token, since the given one is cancelled.
    co_await GoOnAsync(Lifetime());
}

Host::Task<> StealthStartCrouchWaiter::GoOnAsync(Host::CancellationToken token) {
    m_eventOnCrouch.Invoke();
    if (m_sequenceOnCrouch) {
        const Host::Finally endIndication([] { InteractableObject::GlobalIndicator::SetId(-1); });
        co_await m_sequenceOnCrouch->PlayAsync(token);
    }
}

}  // namespace Fennic::Solvane::Stealth
