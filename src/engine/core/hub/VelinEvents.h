// Events that concern the whole engine: failures of work that nobody awaits, the end of a game, the pause, and spoiler
// mode, in which the device shows nothing that would give the story away.
//
//     VelinManager::Events()->RequsetGameExceptionThrown(std::current_exception());
//     VelinManager::Events()->ReserveSpoiler(this);       // until CancelSpoiler(this)
#pragma once

#include "engine/core/hub/BaseVelinController.h"
#include "foundation/core/ReserveContainer.h"

#include <exception>

namespace Fennic::Velin {

class VelinEvents final : public BaseVelinPernamentController {
public:
    VelinEvents();

    // ---- Failures, cancellations included ----

    Host::Observable<std::exception_ptr> GameExceptionThrownAsObservable() const { return m_subjectGameException; }
    void RequsetGameExceptionThrown(const std::exception_ptr& e);

    // ---- The game that is played ----

    /// Fires when the player leaves the game for the title or for another one. It ends changes that would outlast their
    /// sequence: see `CommandUtility::WhenGameEnds`.
    Host::CancellationToken GameLifetime() const { return m_ctsGame.Token(); }
    void EndGameLifetime();

    /// Emits each time after `GameLifetime()` has fired, for what outlives all games.
    Host::Observable<Host::Unit> GameEndedAsObservable() const { return m_subjectGameEnded; }

    // ---- The pause of the engine. It does not stop the frame loop ----

    bool IsPaused() const { return m_reactiveIsPaused.Value(); }
    Host::ReadOnlyValue<bool> ReactiveIsPaused() const { return m_reactiveIsPaused.ReadOnly(); }
    Host::Observable<Host::Unit> PausedAsObservable() const { return ChangesTo(true); }
    Host::Observable<Host::Unit> UnpausedAsObservable() const { return ChangesTo(false); }
    void Pause() { m_reactiveIsPaused.Set(true); }
    void Unpause() { m_reactiveIsPaused.Set(false); }

    // ---- Spoiler mode: on while anybody asks for it ----

    Host::Observable<bool> SpoilerModeChangedAsObservable() const { return m_subjectSpoilerModeChanged; }
    void ReserveSpoiler(const Host::Identity& o) { m_reserveSpoilers.AddReserve(o); }
    void CancelSpoiler(const Host::Identity& o) { m_reserveSpoilers.RemoveReserve(o); }

    void OnVelinStart() override {}
    void OnVelinClose() override {}

private:
    Host::Observable<Host::Unit> ChangesTo(bool isPaused) const;

    Host::Subject<std::exception_ptr> m_subjectGameException;
    Host::CancellationSource m_ctsGame = Host::CancellationSource::Linked(Lifetime());
    Host::Subject<Host::Unit> m_subjectGameEnded;
    Host::ReactiveValue<bool> m_reactiveIsPaused;
    ReserveContainer m_reserveSpoilers;
    Host::Subject<bool> m_subjectSpoilerModeChanged;
};

}  // namespace Fennic::Velin
