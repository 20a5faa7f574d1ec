// Two states of the whole game. In spoiler mode, nothing may be shown that would spoil the story. In busy mode, the
// game is occupied with itself, and the player's camera hides the scene.
#pragma once

#include "foundation/core/ReserveContainer.h"

namespace Fennic::Platform {

class BaseVRPlatform;

class SpecialStateController {
public:
    explicit SpecialStateController(Host::Ref<BaseVRPlatform> platform);

    bool IsSpoilerMode() const { return m_reactiveSpoilerMode.Value(); }
    void SetIsSpoilerMode(bool isSpoiler) { m_reactiveSpoilerMode.Set(isSpoiler); }
    Host::ReadOnlyValue<bool> ReactiveSpoilerMode() const { return m_reactiveSpoilerMode.ReadOnly(); }

    /// The game is busy as long as there is at least one reservation.
    void ReserveBusyMode(const Host::Identity& source) { m_reserveBusy.AddReserve(source); }
    void DisposeBusyMode(const Host::Identity& source) { m_reserveBusy.RemoveReserve(source); }
    Host::ReadOnlyValue<bool> ReactiveBusyMode() const { return m_reactiveBusyMode.ReadOnly(); }

private:
    Host::ReactiveValue<bool> m_reactiveSpoilerMode;
    ReserveContainer m_reserveBusy;
    Host::ReactiveValue<bool> m_reactiveBusyMode;
    Host::SubscriptionGroup m_following;
};

}  // namespace Fennic::Platform
