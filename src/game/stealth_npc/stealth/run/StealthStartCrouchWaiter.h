// Opens a stealth scene: waits until the player crouches, then raises its event and plays its sequence.
//
//     { "$type": "StealthStartCrouchWaiter", "m_player": "#player", "m_eventOnCrouch": [ { "to": "#run", "call": "StartStealth" } ] }
#pragma once

#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"

namespace Fennic::Velin {
class BaseSequenceComponent;
}

namespace Fennic::Solvane::Stealth {

class StealthPlayer;

class StealthStartCrouchWaiter final : public Host::Component {
    HOST_TYPE(StealthStartCrouchWaiter, Host::Component, HOST_FIELD(m_player), HOST_FIELD(m_eventOnCrouch),
              HOST_FIELD(m_sequenceOnCrouch), HOST_FIELD(m_invokeOnCancel), HOST_OPERATION(Play),
              HOST_OPERATION(Cancel))

public:
    /// Begins to wait, and cancels the wait before.
    void Play();
    void Cancel() { m_cts.Cancel(); }

private:
    Host::Task<> WaitAsync(Host::CancellationToken token);
    Host::Task<> GoOnAsync(Host::CancellationToken token);

    Host::Ref<StealthPlayer> m_player;
    Host::AuthoredEvent<> m_eventOnCrouch;
    Host::Ref<Velin::BaseSequenceComponent> m_sequenceOnCrouch;  // optional; its end clears the global indication
    bool m_invokeOnCancel = false;  // a cancelled wait goes on as if he had crouched, unless the waiter is destroyed
    Host::CancellationSource m_cts;
};

}  // namespace Fennic::Solvane::Stealth
