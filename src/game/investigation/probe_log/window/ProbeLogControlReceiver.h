// Leads the player through the probe log on behalf of a sequence. A tutorial is cut into phases; the sequence asks for
// each in turn, says its lines in between, and each call ends when its phase is over:
//
//     phase   ProbeLogTutorial                          FactCombinationTutorial
//     1       the menu may open inside the sequence     the same, and the log will open at the named subject
//     2       the player has opened the log, and can neither close the menu nor leave the log
//     3       he has closed it, or combined a fact      he has combined a fact, and the menu has closed
//             and heard its message
//     4                                                 the fact's message has ended
//
// `OpenProbeLogInSequence` opens the log itself, and then ends like phase 3 of the first tutorial.
//
// One flow runs at a time: a new one ends the one before. However a flow ends, it leaves no lock behind, and calls for
// its later phases end at once. With a window that has failed to load, an error is logged and no flow runs.
#pragma once

#include "game/investigation/probe_log/window/BaseProbeLogControlReceiver.h"
#include "host/frame/RunSlot.h"

#include <optional>

namespace Fennic::Solvane {
class MenuStopper;
}

namespace Fennic::Solvane::Interaction::CustomDirect {
class CustomDirectInteractable;
}

namespace Fennic::Solvane::UI::CorrelationDiagram {
class ProbeLogMessageDispatcher;
}

namespace Fennic::Solvane::UI::InfoMenu {

class MainMenuController;
class ProbeLogWindow;

class ProbeLogControlReceiver final : public Command::BaseProbeLogControlReceiver {
    HOST_TYPE(ProbeLogControlReceiver, Command::BaseProbeLogControlReceiver, HOST_FIELD(m_mainMenuController),
              HOST_FIELD(m_statusMenuInteractable), HOST_FIELD(m_probeLogInteractable),
              HOST_FIELD(m_archiveMenuInteractable), HOST_FIELD(m_probeLogWindow), HOST_FIELD(m_logSelectInteractable),
              HOST_FIELD(m_probeLogMessageDispatcher), HOST_FIELD(m_menuStopper))

    using Token = Host::CancellationToken;
    using Button = Host::Ref<Interaction::CustomDirect::CustomDirectInteractable>;

public:
    Host::Task<> PlayAsync(Args args, Token token) override;

private:
    /// Runs the flow that `args` names, from the wait for the window to the reset.
    Host::Task<> RunFlowAsync(Args args, Token token);

    Host::Task<> PlayProbeLogTutorialAsync(Token token);
    Host::Task<> PlayFactCombinationTutorialAsync(Command::FactCombinationTutorialArgs args, Token token);
    Host::Task<> PlayOpenProbeLogInSequenceAsync(Command::OpenProbeLogInSequenceArgs args, Token token);

    /// Releases all locks and changes of the running flow. Does nothing if no flow is running.
    void Reset();

    /// Reports the phase as played, and waits until the sequence asks for the next. Ends the flow if the sequence ends
    /// first, as it does when the player skips it.
    Host::Task<> FinishPhaseAsync(int phase, Token token);
    bool HasSequenceEnded() const;

    /// Locks the menu, and waits until the player has opened it and the log. The other panels cannot be touched
    /// meanwhile.
    Host::Task<> LeadIntoLogAsync(Token token);

    /// Unlocks the menu, and waits until the player closes it, or combines a fact and has heard its message.
    Host::Task<> LetPlayerBrowseAsync(Token token);

    Host::Task<> WaitProbeLogOpenAsync(Token token) const;
    Host::Task<> WaitFactCombinationSequenceAsync(Token token) const;
    void CloseMenuForMessage();
    bool HasWindowFailed() const;

    Host::Ref<MainMenuController> m_mainMenuController;
    Button m_statusMenuInteractable;  // the menu's three panels
    Button m_probeLogInteractable;
    Button m_archiveMenuInteractable;
    Host::Ref<ProbeLogWindow> m_probeLogWindow;
    Button m_logSelectInteractable;  // leads from a diagram back to the map
    Host::Ref<CorrelationDiagram::ProbeLogMessageDispatcher> m_probeLogMessageDispatcher;
    Host::Ref<MenuStopper> m_menuStopper;

    int m_requestedPhase = 0;
    int m_playedPhase = 0;
    std::optional<Command::ProbeLogControlType> m_runningFlow;
    bool m_isInSequence = false;  // a normal sequence has started the running flow
    Host::RunSlot m_flow;
};

}  // namespace Fennic::Solvane::UI::InfoMenu
