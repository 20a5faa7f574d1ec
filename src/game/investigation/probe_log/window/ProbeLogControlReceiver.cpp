/*
 * Runs each flow as a coroutine that shares two counters with the sequence's calls. A call writes
 * the phase it wants to m_requestedPhase and waits; the flow writes the phase it has reached to
 * m_playedPhase and waits in turn for the next request. RunFlowAsync frames all three flows: it
 * starts a run, waits for the window to load, hands over to the flow that the arguments name, and
 * undoes the locks through Reset. The steps poll the menu, the window and the dispatcher instead
 * of listening for events.
 */
#include "game/investigation/probe_log/window/ProbeLogControlReceiver.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/CommandUtility.h"
#include "engine/core/sequences/SequenceController.h"
#include "foundation/core/IfThere.h"
#include "game/interaction/controls/CustomDirectInteractable.h"
#include "game/inventory/info_menu/MainMenuController.h"
#include "game/investigation/probe_log/facts/ProbeLogMessageDispatcher.h"
#include "game/investigation/probe_log/window/ProbeLogWindow.h"
#include "game/menus/MenuStopper.h"
#include "host/frame/Finally.h"
#include "host/frame/Waits.h"

namespace Fennic::Solvane::UI::InfoMenu {
namespace {

using namespace Command;
using Readiness = ProbeLogWindow::Readiness;
using Velin::CommandUtility::WaitWhileAsync;

}  // namespace

// ---- Calls and flows ----

Host::Task<> ProbeLogControlReceiver::PlayAsync(Args args, Token token) {
    switch (args->ControlType()) {
        case ProbeLogControlType::OpenProbeLogInSequence:
            return RunFlowAsync(args, token);
        case ProbeLogControlType::ProbeLogTutorial:
        case ProbeLogControlType::FactCombinationTutorial:
            m_requestedPhase = args->ControlPhase;
            // Phase 1 alone starts the flow, which lives on across the later calls; those merely
            // move the request. Without the zero, a flow broken off in phase 1 would leave a 1
            // behind, and this call would end at once.
            if (m_requestedPhase == 1) {
                m_playedPhase = 0;
                RunFlowAsync(args, token).Forget();
            }
            // Watching m_runningFlow as well keeps a call from hanging: a flow that is cancelled,
            // or finds its window failed, does not reach the phase, but its Reset empties the
            // field.
            return WaitWhileAsync([this] { return m_playedPhase != m_requestedPhase && m_runningFlow; },
                                  Host::CancellationSource::Linked(token, Lifetime()).Token());
    }
    return {};
}

Host::Task<> ProbeLogControlReceiver::RunFlowAsync(Args args, Token token) {
    const auto run = m_flow.Start(Host::CancellationSource::Linked(token, Lifetime()).Token());
    Reset();  // of the flow before, which ends only in its next wait
    m_runningFlow = args->ControlType();
    m_isInSequence = Velin::VelinManager::Sequence()->IsNormalPlaying();
    // Covers the early return and exceptions as well as the normal end. A run that a newer one has
    // replaced must skip the reset, or it would release the newer flow's locks.
    const Host::Finally reset([&] {
        if (run.IsNewest()) {
            Reset();
        }
    });

    // Locked on a window that cannot open, the menu would hold the player for ever.
    co_await WaitWhileAsync([this] { return m_probeLogWindow->GetReadiness() == Readiness::Loading; }, run.Token());
    if (HasWindowFailed()) {
        Host::Log::Error("The probe log has failed to load, so the sequence goes on without it.", this);
        co_return;
    }

    m_menuStopper->SetIsOpenMainMenuInSequence(true);
    if (const auto* const combination = dynamic_cast<const FactCombinationTutorialArgs*>(args.get())) {
        co_await PlayFactCombinationTutorialAsync(*combination, run.Token());
    } else if (const auto* const opening = dynamic_cast<const OpenProbeLogInSequenceArgs*>(args.get())) {
        co_await PlayOpenProbeLogInSequenceAsync(*opening, run.Token());
    } else {
        co_await PlayProbeLogTutorialAsync(run.Token());
    }
}

void ProbeLogControlReceiver::Reset() {
    // Emptying the field first makes a second call do nothing, and ends a PlayAsync that still
    // waits for a phase.
    const std::optional<ProbeLogControlType> flow = std::exchange(m_runningFlow, std::nullopt);
    if (!flow) {
        return;
    }
    for (const Button& button :
         {m_archiveMenuInteractable, m_statusMenuInteractable, m_probeLogInteractable, m_logSelectInteractable}) {
        SetEnabledIfThere(button, true);
    }
    if (m_mainMenuController) {
        m_mainMenuController->SetIsCloseLockedFromProbeLogCommand(false);
    }
    if (m_menuStopper) {
        m_menuStopper->SetIsOpenMainMenuInSequence(false);
    }
    // A tutorial may end before the log has opened and used up the target, which would then steer
    // a later, unrelated opening.
    if (m_probeLogWindow && flow == ProbeLogControlType::FactCombinationTutorial) {
        m_probeLogWindow->SetOpenTarget({}, {});
    }
}

bool ProbeLogControlReceiver::HasWindowFailed() const {
    return m_probeLogWindow->GetReadiness() == Readiness::Failed;
}

// ---- The three flows ----

Host::Task<> ProbeLogControlReceiver::PlayProbeLogTutorialAsync(Token token) {
    co_await FinishPhaseAsync(1, token);
    co_await LeadIntoLogAsync(token);
    co_await FinishPhaseAsync(2, token);
    co_await LetPlayerBrowseAsync(token);
    // No request follows the last phase, so it is reported without FinishPhaseAsync, which would
    // wait for one.
    m_playedPhase = 3;
}

Host::Task<> ProbeLogControlReceiver::PlayFactCombinationTutorialAsync(FactCombinationTutorialArgs args, Token token) {
    // Counted before the first phase is reported, so that a fact combined early still counts: with
    // 4 at the start, the loop below ends once the count is no longer 4.
    const int factsBefore = m_probeLogMessageDispatcher->FactCount();
    m_probeLogWindow->SetOpenTarget(args.DiagramId, args.SubjectId);
    co_await FinishPhaseAsync(1, token);

    co_await LeadIntoLogAsync(token);
    SetEnabledIfThere(m_probeLogInteractable, false);
    SetEnabledIfThere(m_logSelectInteractable, false);
    co_await FinishPhaseAsync(2, token);

    while (m_probeLogMessageDispatcher->FactCount() == factsBefore) {
        // A player who has strayed into another diagram before the lock needs his way back.
        const std::string& shown = m_probeLogWindow->CurrentDiagramId();
        // With "moon" as the target, the button works while "tide" is shown, and goes off again on
        // the map, where the id is empty.
        SetEnabledIfThere(m_logSelectInteractable, !shown.empty() && shown != args.DiagramId);
        co_await Host::NextFrame(token);
    }
    CloseMenuForMessage();
    co_await FinishPhaseAsync(3, token);

    co_await WaitFactCombinationSequenceAsync(token);
    m_playedPhase = 4;
}

Host::Task<> ProbeLogControlReceiver::PlayOpenProbeLogInSequenceAsync(OpenProbeLogInSequenceArgs args, Token token) {
    if (args.IsOpenSpecificSubject) {
        m_probeLogWindow->SetOpenTarget(args.DiagramId, args.SubjectId);
    }
    m_mainMenuController->SetIsCloseLockedFromProbeLogCommand(true);
    co_await m_mainMenuController->OpenWhenPossibleAsync(token);
    co_await WaitProbeLogOpenAsync(token);
    co_await LetPlayerBrowseAsync(token);
}

// ---- Their steps ----

Host::Task<> ProbeLogControlReceiver::FinishPhaseAsync(int phase, Token token) {
    const auto isAsked = [=, this] { return m_requestedPhase == phase + 1; };
    m_playedPhase = phase;
    // The match is exact, so phases have to be asked for in order: after phase 2 the flow goes on
    // when m_requestedPhase becomes 3.
    co_await WaitWhileAsync([=, this] { return !isAsked() && !HasSequenceEnded(); }, std::move(token));
    if (!isAsked()) {
        // Unwinds the flow to RunFlowAsync, whose Finally releases the locks. A request that has
        // arrived wins over a sequence that has ended.
        throw Host::CancelledException();
    }
}

bool ProbeLogControlReceiver::HasSequenceEnded() const {
    // A flow that began outside a normal sequence has none that could end, and must not be
    // cancelled for that.
    return m_isInSequence && !Velin::VelinManager::Sequence()->IsNormalPlaying();
}

// The log's own panel stays on: a player who has opened the menu early may be in another window.
Host::Task<> ProbeLogControlReceiver::LeadIntoLogAsync(Token token) {
    // Set before the menu opens, so that there is no moment in which he could close it again.
    m_mainMenuController->SetIsCloseLockedFromProbeLogCommand(true);
    co_await WaitWhileAsync([this] { return !m_mainMenuController->IsOpen(); }, token);
    SetEnabledIfThere(m_statusMenuInteractable, false);
    SetEnabledIfThere(m_archiveMenuInteractable, false);
    co_await WaitProbeLogOpenAsync(token);
}

Host::Task<> ProbeLogControlReceiver::LetPlayerBrowseAsync(Token token) {
    const auto& dispatcher = m_probeLogMessageDispatcher;
    m_mainMenuController->SetIsCloseLockedFromProbeLogCommand(false);
    co_await WaitWhileAsync(
        [&] { return !dispatcher->IsInFactCombinationSequence() && m_mainMenuController->IsOpen(); }, token);
    // The wait ends for either of two reasons. If he has merely closed the menu, there is no
    // message to wait for.
    if (dispatcher->IsInFactCombinationSequence()) {
        CloseMenuForMessage();
        co_await WaitFactCombinationSequenceAsync(token);
    }
}

Host::Task<> ProbeLogControlReceiver::WaitProbeLogOpenAsync(Token token) const {
    return WaitWhileAsync([this] { return !m_mainMenuController->IsOpen() || !m_probeLogWindow->IsOpen(); },
                          std::move(token));
}

Host::Task<> ProbeLogControlReceiver::WaitFactCombinationSequenceAsync(Token token) const {
    return WaitWhileAsync([this] { return m_probeLogMessageDispatcher->IsInFactCombinationSequence(); },
                          std::move(token));
}

void ProbeLogControlReceiver::CloseMenuForMessage() {
    // The lock goes before the menu is closed. Withdrawing the leave to open it inside the
    // sequence comes last, and holds while the message plays.
    m_mainMenuController->SetIsCloseLockedFromProbeLogCommand(false);
    m_mainMenuController->Close();
    m_menuStopper->SetIsOpenMainMenuInSequence(false);
}

}  // namespace Fennic::Solvane::UI::InfoMenu
