/*
 * One flag holds the state of the run: a start counts only while it is clear and an end only while
 * it is set, so the start and end events alternate. The player's death is wired to a failed end,
 * and the installer binds the manager and the player to the interfaces through which others reach
 * them.
 */
#include "game/stealth_npc/stealth/run/StealthGameManager.h"

#include "game/stealth_npc/stealth/run/StealthPlayer.h"

namespace Fennic::Solvane::Stealth {

Host::Observable<ResultType> StealthGameManager::OnEndStealthAsObservable() {
    return m_eventOnEndStealth.AsObservable().Select([](int result) { return static_cast<ResultType>(result); });
}

void StealthGameManager::StartStealth() {
    if (!std::exchange(m_isInProgress, true)) {
        m_eventOnStartStealth.Invoke();
    }
}

void StealthGameManager::CompleteStealth(ResultType result) {
    if (std::exchange(m_isInProgress, false)) {
        m_result = result;
        // Goes out last, so a listener that asks already finds the run over and its result stored.
        m_eventOnEndStealth.Invoke(std::to_underlying(result));
    }
}

void StealthGameManager::OnStarted() {
    m_player->OnDiedAsObservable().Subscribe([this] { CompleteStealth(ResultType::Failed); }).AddTo(this);
}

void EndStealthEvent::OnCreated() {
    if (m_stealthGameManager) {
        m_stealthGameManager->OnEndStealthAsObservable().Subscribe([this] { m_event.Invoke(); }).AddTo(this);
    }
}

void Installer::StealthGameManagerInstaller::InstallBindings() {
    Bind<IStealthGameManager>().ToInstance(m_stealthGameManager);
    Bind<IStealthPlayer>().ToInstance(m_player);
}

}  // namespace Fennic::Solvane::Stealth
