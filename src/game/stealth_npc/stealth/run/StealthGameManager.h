// Starts and ends the run of a stealth scene. Begin here to read this folder. The scene starts a run and reports when
// it is won; the player's death fails it. Guards become active at the start, and inactive at the end.
//
//     { "$type": "StealthGameManagerInstaller", "m_stealthGameManager": "#run", "m_player": "#player" },
//     { "$type": "StealthGameManager", "m_eventOnEndStealth": [ { "to": "#outcome", "call": "Play", "pass": true } ] }
//
// Never wire the end event straight to `StartStealth`. Content is served before code, so the guards would hear of the
// end after the new start.
#pragma once

#include "game/stealth_npc/stealth/run/IStealthGameManager.h"
#include "game/stealth_npc/stealth/run/IStealthPlayer.h"
#include "host/injection/Installer.h"
#include "host/objects/AuthoredEvent.h"
#include "host/objects/Component.h"

namespace Fennic::Solvane::Stealth {

class StealthGameManager final : public Host::Component, public IStealthGameManager {
    HOST_TYPE(StealthGameManager, Host::Component, HOST_FIELD(m_eventOnStartStealth), HOST_FIELD(m_eventOnEndStealth),
              HOST_INJECT(m_player), HOST_OPERATION(StartStealth), HOST_OPERATION_AS(CompleteStealth, int),
              HOST_OPERATION(ForceStartStealth), HOST_OPERATION(ForceSuccessStealth), HOST_OPERATION(ForceFailStealth))

public:
    using ResultType = Stealth::ResultType;

    bool IsInProgress() const override { return m_isInProgress; }

    /// The result of the last finished run, also while the next one is in progress.
    ResultType Result() const { return m_result; }

    Host::Observable<Host::Unit> OnStartStealthAsObservable() override { return m_eventOnStartStealth.AsObservable(); }
    Host::Observable<ResultType> OnEndStealthAsObservable() override;

    /// Does nothing during a run.
    void StartStealth();

    /// Does nothing between runs.
    void CompleteStealth(ResultType result);
    void CompleteStealth(int result) { CompleteStealth(static_cast<ResultType>(result)); }

    // ---- For developers, each with the test of whether it would do anything ----

    void ForceStartStealth() { StartStealth(); }
    void ForceSuccessStealth() { CompleteStealth(ResultType::Success); }
    void ForceFailStealth() { CompleteStealth(ResultType::Failed); }
    bool IsMenu_ForceStartStealth() const { return !m_isInProgress; }
    bool IsMenu_ForceSuccessStealth() const { return m_isInProgress; }
    bool IsMenu_ForceFailStealth() const { return m_isInProgress; }

private:
    void OnStarted() override;

    Host::AuthoredEvent<> m_eventOnStartStealth;
    Host::AuthoredEvent<int> m_eventOnEndStealth;  // passes 1 for a failure and 2 for a success
    Host::Ref<IStealthPlayer> m_player;

    bool m_isInProgress = false;
    ResultType m_result = ResultType::NotCompleted;
};

/// Raises its event at the end of each run, whatever the result.
class EndStealthEvent final : public Host::Component {
    HOST_TYPE(EndStealthEvent, Host::Component, HOST_FIELD(m_event), HOST_INJECT(m_stealthGameManager))

private:
    void OnCreated() override;

    Host::AuthoredEvent<> m_event;
    Host::Ref<IStealthGameManager> m_stealthGameManager;
};

class StealthPlayer;

namespace Installer {

/// Offers the scene's manager and player as `IStealthGameManager` and `IStealthPlayer`.
class StealthGameManagerInstaller final : public Host::InstallerComponent {
    HOST_TYPE(StealthGameManagerInstaller, Host::InstallerComponent, HOST_FIELD(m_stealthGameManager),
              HOST_FIELD(m_player))

private:
    void InstallBindings() override;

    Host::Ref<StealthGameManager> m_stealthGameManager;
    Host::Ref<StealthPlayer> m_player;
};

}  // namespace Installer

}  // namespace Fennic::Solvane::Stealth
