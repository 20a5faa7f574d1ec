#include "engine/core/hub/VelinEvents.h"

#include "host/base/Guarded.h"
#include "platform/SpecialStateController.h"
#include "platform/VRPlatformManager.h"

#include <utility>

namespace Fennic::Velin {

VelinEvents::VelinEvents() {
    m_subjectSpoilerModeChanged
        .Subscribe([](bool isSpoiler) {
            // At the end of the program a sequence ends the mode after the platform has gone.
            if (const auto state = Platform::VRPlatformManager::SpecialState()) {
                state->SetIsSpoilerMode(isSpoiler);
            }
        })
        .AddTo(this);
    m_reserveSpoilers.OnFirstReservedAsObservable()
        .Subscribe([this] { m_subjectSpoilerModeChanged.Publish(true); })
        .AddTo(this);
    m_reserveSpoilers.OnLastRemovedAsObservable()
        .Subscribe([this] { m_subjectSpoilerModeChanged.Publish(false); })
        .AddTo(this);
}

void VelinEvents::RequsetGameExceptionThrown(const std::exception_ptr& e) {
    // A listener that throws must not disturb the code that reports the failure.
    Host::Guarded([&] { m_subjectGameException.Publish(e); });
}

void VelinEvents::EndGameLifetime() {
    std::exchange(m_ctsGame, Host::CancellationSource::Linked(Lifetime())).Cancel();
    m_subjectGameEnded.Publish();
}

Host::Observable<Host::Unit> VelinEvents::ChangesTo(bool isPaused) const {
    return m_reactiveIsPaused.SkipCurrent().Where([=](bool value) { return value == isPaused; }).AsUnit();
}

}  // namespace Fennic::Velin
