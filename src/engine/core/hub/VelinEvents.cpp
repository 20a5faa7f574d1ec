#include "engine/core/hub/VelinEvents.h"

#include "host/base/Guarded.h"
#include "platform/SpecialStateController.h"
#include "platform/VRPlatformManager.h"

#include <utility>

namespace Fennic::Velin {

VelinEvents::VelinEvents() {
    m_subjectSpoilerModeChanged
        .Subscribe([](bool isSpoiler) { Platform::VRPlatformManager::SpecialState()->SetIsSpoilerMode(isSpoiler); })
        .AddTo(this);
}

void VelinEvents::RequsetGameExceptionThrown(const std::exception_ptr& e) {
    // Whoever reports a failure has nothing to do with those of the listeners.
    Host::Guarded([&] { m_subjectGameException.Publish(e); });
}

void VelinEvents::EndGameLifetime() {
    std::exchange(m_ctsGame, Host::CancellationSource::Linked(Lifetime())).Cancel();
}

Host::Observable<Host::Unit> VelinEvents::ChangesTo(bool isPaused) const {
    return m_reactiveIsPaused.SkipCurrent().Where([=](bool value) { return value == isPaused; }).AsUnit();
}

void VelinEvents::ReserveSpoiler(const Host::Identity& o) {
    if (m_reserveSpoilers.AddReserve(o) && m_reserveSpoilers.Count() == 1) {
        m_subjectSpoilerModeChanged.Publish(true);
    }
}

void VelinEvents::CancelSpoiler(const Host::Identity& o) {
    if (m_reserveSpoilers.RemoveReserve(o) && m_reserveSpoilers.IsEmpty()) {
        m_subjectSpoilerModeChanged.Publish(false);
    }
}

}  // namespace Fennic::Velin
