/*
 * Lets one object hold a pause reason and give it back at the latest when it dies. The proxy puts
 * a `Token` on the commit object and forwards its two operations to it. The `Token` wraps a
 * `PauseReservationToken`, whose flags decide whether an action reaches `PauseSystem`.
 */
#include "game/menus/pause/PauseReservation.h"

#include "foundation/core/Required.h"
#include "game/menus/pause/PauseSystem.h"
#include "host/objects/SceneObject.h"

namespace Fennic::Solvane::Pause::Proxy {

// ---- The reservation ----

void PauseReservationToken::EnablePause() {
    // The disposed test comes first: after `Dispose` the exchange is skipped, so `m_paused` stays
    // false and no resume is owed.
    if (!m_disposed && !std::exchange(m_paused, true)) {
        m_enablePause->Run();
    }
}

void PauseReservationToken::DisablePause() {
    if (std::exchange(m_paused, false)) {
        m_disablePause->Run();
    }
}

void PauseReservationToken::Dispose() {
    m_disposed = true;  // first, so that whoever hears of the resume cannot pause again
    DisablePause();
}

// ---- The proxy ----

void AutoDisposablePauseReservationProxy::Token::Init(PauseType pauseType) {
    const auto change = [pauseType](bool isPaused) {
        // The instance is looked up when the action runs, so the pause system need not exist yet
        // when the token is made.
        return Module::Generic::Runner::Create([=] { PauseSystem::Instance()->ChangePauseState(pauseType, isPaused); });
    };
    m_token.emplace(change(true), change(false));
    WhenDestroyed([this] { m_token->Dispose(); });  // unlike the hook, this also runs if the object was never active
}

void AutoDisposablePauseReservationProxy::OnCreated() {
    if (!m_pauseCommitObject) {
        throw Host::EmptyReferenceException(NotSetText("\"m_pauseCommitObject\""));
    }
    m_token = m_pauseCommitObject->Add<Token>();
    m_token->Init(m_pauseType);
}

void AutoDisposablePauseReservationProxy::ReservePause() {
    if (m_token) {
        m_token->EnablePause();
    }
}

void AutoDisposablePauseReservationProxy::DisposePause() {
    if (m_token) {
        m_token->DisablePause();
    }
}

}  // namespace Fennic::Solvane::Pause::Proxy
