// The three flows by which a sequence leads the player through the log. None may leave a lock behind.
#include "game/commands/ProbeLogCommands.h"
#include "game/interaction/controls/CustomDirectInteractable.h"
#include "game/investigation/probe_log/ProbeLogRig.h"
#include "game/menus/MenuStopper.h"

#include "engine/core/hub/VelinManager.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/core/sequences/SequenceProcessor.h"

namespace Fennic::Solvane::UI::CorrelationDiagram {
namespace {

using Flow = InfoMenu::Command::ProbeLogControlType;
using enum InfoMenu::Command::ProbeLogControlType;

constexpr const char* ShardsMessage = "line: The shard fits the lighthouse lamp. The boats had no light to steer by.";

// Acts as a sequence that plays one command after another. `m_call` is the latest command, so
// IsAnswered() speaks of that one alone, while an earlier call may still be running.
class FlowRig : public ProbeLogRig {
public:
    using ProbeLogRig::ProbeLogRig;

    /// Plays the command for a phase, as a sequence would. The log opens at the lamp where the flow allows it.
    void Ask(Flow flow, int phase = 0) {
        Velin::CommandProbeLogControl command;
        command.ControlType = flow;
        command.ControlPhase = phase;
        command.IsOpenSpecificSubject = true;
        command.DiagramId = "moon";
        command.SubjectId = "lamp";
        m_call = command.PlayAsync(*m_processor, m_sequence.Token());
        // Lets the command get as far as its first wait, or to its end if it has nothing to wait
        // for.
        Frames(3);
    }

    bool IsAnswered() {
        Frames(3);
        return m_call.IsDone();
    }

    void CancelSequence() {
        // Puts a new source in place before it cancels the old one, so a later Ask() does not
        // receive a token that is already cancelled.
        std::exchange(m_sequence, {}).Cancel();
        Frames(2);
    }

    /// Plays a flow as far as the beginning of that phase, with a player who does what it waits for.
    void GoTo(Flow flow, int phase) {
        Ask(flow, 1);
        // Before each further phase the player does what the running one waits for: he opens the
        // menu during phase 2 and joins the shard to the lamp during phase 3. The last phase is
        // asked but not awaited. OpenProbeLogInSequence has no further phases, so the loop is
        // passed over.
        for (int next = 2; next <= phase && flow != OpenProbeLogInSequence; ++next) {
            if (next == 3) {
                OpenMenu();
            } else if (next == 4) {
                Combine(Shard, "lamp");
            }
            RunUntil([this] { return m_call.IsDone(); });
            Ask(flow, next);
        }
    }

    /// All that a flow has taken.
    static std::string Locks() {
        // The text always has the same order: the menu's state, the lock on closing, then the
        // disabled buttons by name. An empty text means that nothing is held.
        std::vector<std::string_view> locks;
        if (The<MenuStopper>()->IsOpenMainMenuInSequence()) {
            locks.push_back("InSequence");
        }
        if (Menu().IsCloseLockedFromProbeLogCommand()) {
            locks.push_back("Closing");
        }
        using Button = Interaction::CustomDirect::CustomDirectInteractable;
        // Looks at inactive buttons too, since one may be disabled while its panel is closed.
        for (const auto& button : Menu().Self()->GetAllBelow<Button>(Host::Inactive::Include)) {
            if (!button->IsEnabled()) {
                locks.push_back(button->ObjectName());
            }
        }
        return fmt::format("{}", fmt::join(locks, " "));
    }

private:
    std::shared_ptr<Velin::SequenceProcessor> m_processor = std::make_shared<Velin::SequenceProcessor>();
    Host::CancellationSource m_sequence;
    Host::Task<> m_call;
};

TEST(ProbeLogFlows, TheLogsTutorialWaitsForThePlayerToOpenAndClose) {
    FlowRig rig;
    rig.Ask(ProbeLogTutorial, 1);
    EXPECT_TRUE(rig.IsAnswered());
    rig.Ask(ProbeLogTutorial, 2);
    EXPECT_FALSE(rig.IsAnswered());
    rig.OpenMenu();
    EXPECT_TRUE(rig.IsAnswered());
    // Once the log is open, the player can neither close the menu nor go to the other panels.
    EXPECT_EQ(rig.Locks(), "InSequence Closing ArchivePanel StatusPanel");

    rig.Ask(ProbeLogTutorial, 3);
    EXPECT_FALSE(rig.IsAnswered());
    // Phase 3 gives closing back, because it waits for exactly that.
    rig.Play("info menu:");
    EXPECT_TRUE(rig.IsAnswered());
    EXPECT_EQ(rig.Locks(), "");
}

TEST(ProbeLogFlows, TheCombinationTutorialHoldsThePlayerUntilAFactFits) {
    FlowRig rig;
    rig.GoTo(FactCombinationTutorial, 3);
    EXPECT_EQ(rig.Selected(), "lamp");
    EXPECT_EQ(rig.Locks(), "InSequence Closing ProbeLogPanel ArchivePanel StatusPanel BackToMap");
    // Closing is locked, so this must have no effect: the log has to remain open for the facts
    // that follow.
    rig.Play("info menu:");
    // The fur does not fit the lamp, and an attempt that fails must not end the phase.
    rig.Combine(Fur, "lamp");
    EXPECT_FALSE(rig.IsAnswered());

    rig.Combine(Shard, "lamp");
    rig.Play("not finds: InfoFrame");
    EXPECT_TRUE(rig.IsAnswered());
    // Phase 4 waits for the message that the fact has set off, so it ends after the line and not
    // with the combination.
    rig.Ask(FactCombinationTutorial, 4);
    EXPECT_FALSE(rig.IsAnswered());
    rig.Play(ShardsMessage);
    rig.Wait(1);
    EXPECT_TRUE(rig.IsAnswered());
    EXPECT_EQ(rig.Locks(), "");
}

TEST(ProbeLogFlows, APlayerWhoStrayedBeforeTheLockFindsHisWayToTheSubject) {
    FlowRig rig;
    // The player is at another subject, and then on another panel, before the first phase takes
    // hold.
    rig.OpenAt("lamplighter", "lamplighter");
    rig.Play("push: StatusPanel\n finds: Status");
    rig.Ask(FactCombinationTutorial, 1);
    // With no target the log stays at the lamplighter, and the lamp can be reached only by the
    // buttons.
    rig.Window().SetOpenTarget({}, {});
    rig.Ask(FactCombinationTutorial, 2);
    rig.Play("push: ProbeLogPanel\n finds: Subject-lamplighter");
    rig.Ask(FactCombinationTutorial, 3);
    // BackToMap is disabled in this phase when the log already shows the lamp, but it has to work
    // for a player who is elsewhere.
    rig.Play("push: BackToMap\n wait: 0.5\n push: MoonIcon\n finds: Subject-lamp");
}

TEST(ProbeLogFlows, TheLogThatASequenceOpensEndsWithAFactsMessage) {
    FlowRig rig;
    rig.Ask(OpenProbeLogInSequence);
    rig.Wait(1.5);
    EXPECT_EQ(rig.Selected(), "lamp");
    // Unlike the tutorials, this flow leaves the other panels and, by now, closing to the player.
    EXPECT_EQ(rig.Locks(), "InSequence");
    rig.Combine(Shard, "lamp");
    rig.Play("not finds: InfoFrame");
    // The log has gone, but the command still waits for the message.
    EXPECT_FALSE(rig.IsAnswered());
    rig.Play(ShardsMessage);
    rig.Wait(1);
    EXPECT_TRUE(rig.IsAnswered());
    EXPECT_EQ(rig.Locks(), "");
}

TEST(ProbeLogFlows, TheSequenceGoesOnOnlyAfterTheMessagesOfBothHands) {
    FlowRig rig;
    rig.GoTo(FactCombinationTutorial, 3);
    rig.Take(Fur, Host::Hand::Left);
    rig.Take(Shard);
    // The left hand is at the cat before the right one goes to the lamp, so both facts are held
    // out during the same 1.5 seconds and two messages are due.
    rig.PutHand(rig.Popup("cat").NodeTransform()->Position(), Host::Hand::Left);
    rig.HoldAt("lamp", 1.5);
    rig.Ask(FactCombinationTutorial, 4);
    rig.Play("line: The fur is the cat's. She lay on the sill, as she does every night.");
    rig.Wait(1);
    // The fur's message alone is not enough; the shard's is still to come.
    EXPECT_FALSE(rig.IsAnswered());
    rig.Play(ShardsMessage);
    rig.Wait(1);
    EXPECT_TRUE(rig.IsAnswered());
}

TEST(ProbeLogFlows, CancelledOrBegunAgainInAnyPhaseTheyLeaveNoLock) {
    FlowRig rig;
    // The first pair is written out so that the list's type can be deduced; the others take it
    // over.
    for (const auto& [flow, phases] :
         {std::pair(OpenProbeLogInSequence, 1), {ProbeLogTutorial, 3}, {FactCombinationTutorial, 4}}) {
        for (int phase = 1; phase <= phases; ++phase) {
            SCOPED_TRACE(fmt::format("{} {}", Host::EnumText(flow), phase));
            rig.GoTo(flow, phase);
            rig.CancelSequence();
            // Cancelling must end the call itself as well as free what it held.
            EXPECT_TRUE(rig.IsAnswered());
            EXPECT_EQ(rig.Locks(), "");
            rig.Menu().Close();
            if (phase == 4) {
                continue;  // the shard has been used
            }

            // The first run ends after the second has begun, and must not take back what that one holds.
            rig.GoTo(flow, phase);
            // Starts over without cancelling, so two runs share one token, and the cancellation
            // below ends both.
            rig.Ask(flow, 1);
            // The flow that opens the log holds closing only at the start, as it is free again
            // after 1.5 seconds in the test above. The tutorials lock nothing but the menu's state
            // in phase 1.
            EXPECT_EQ(rig.Locks(), flow == OpenProbeLogInSequence ? "InSequence Closing" : "InSequence");
            rig.CancelSequence();
            EXPECT_EQ(rig.Locks(), "");
            rig.Menu().Close();
        }
    }
}

TEST(ProbeLogFlows, ASequenceThatEndsBetweenTwoPhasesLeavesNoLock) {
    FlowRig rig;
    for (const Flow flow : {ProbeLogTutorial, FactCombinationTutorial}) {
        // Stands for the running sequence. Disposing it ends the sequence without cancelling any
        // command.
        const auto sequence = Velin::VelinManager::Sequence()->CreateReserveToken(&rig.Menu());
        rig.GoTo(flow, 2);
        rig.OpenMenu();
        // The call is over, yet its locks stay for the phase to come. No command is running that
        // could free them, so the end of the sequence has to.
        EXPECT_TRUE(rig.IsAnswered());
        EXPECT_NE(rig.Locks(), "");
        sequence->Dispose();
        rig.Frames(2);
        EXPECT_EQ(rig.Locks(), "");
        rig.Ask(flow, 3);
        EXPECT_TRUE(rig.IsAnswered()) << "The next sequence goes on without the tutorial.";
        rig.Menu().Close();
    }
}

TEST(ProbeLogFlows, TheLogOpensAsSoonAsTheMenuMay) {
    FlowRig rig;
    // The request comes while the menu may not open. It has to be kept and carried out later, not
    // dropped.
    rig.Menu().UpdateOpenability(false);
    rig.Ask(OpenProbeLogInSequence);
    rig.Wait(1);
    EXPECT_FALSE(rig.Menu().IsOpen());
    rig.Menu().UpdateOpenability(true);
    rig.Wait(1.5);
    EXPECT_EQ(rig.Selected(), "lamp");
}

TEST(ProbeLogFlows, AMessageThatFailsAtOnceIsLoggedAndHoldsNobody) {
    // Replaces the shard's message with a command whose mode is out of range, so it fails as soon
    // as it is played.
    FlowRig rig({{"probe_log/messages/120323.json", R"({ "$type": "CommandText", "ParamIndex": 120323 })",
                  R"({"$type": "CommandTrialTopicSetter", "Mode": 99})"}});
    rig.GoTo(FactCombinationTutorial, 4);
    rig.Wait(0.5);
    EXPECT_TRUE(rig.IsAnswered());
    EXPECT_EQ(rig.Locks(), "");
    rig.ExpectError("'Mode' is out of range");

    // After the failure the log must still take a fact and show its message.
    rig.OpenMenu();
    rig.Combine(Dust, "night");
    rig.Play("line: The dust marks the way that the moon was carried, all the way up the street.");
}

TEST(ProbeLogFlows, WithAWindowThatHasFailedEveryCallEndsAtOnce) {
    // Renames an entry of the catalogue that the window needs, so the window cannot load.
    FlowRig rig({{"probe_log/catalogue.json", "Velin/Text/WindowText", "Elsewhere"}});
    rig.ExpectError("Velin/Text/WindowText");
    for (const Flow flow : {ProbeLogTutorial, FactCombinationTutorial, OpenProbeLogInSequence}) {
        for (int phase = 1; phase <= 4; ++phase) {
            rig.Ask(flow, phase);
            EXPECT_TRUE(rig.IsAnswered());
            EXPECT_EQ(rig.Locks(), "");
            // The failure is reported where a flow begins: in phase 1 of a tutorial, and in every
            // call of the flow that has no phases. The later phases of the tutorials end without a
            // word.
            if (phase == 1 || flow == OpenProbeLogInSequence) {
                rig.ExpectError("failed to load");
            }
        }
    }
    // The menu can still be opened; just the log's window stays closed.
    rig.OpenMenu();
    EXPECT_FALSE(rig.Window().IsOpen());
}

}  // namespace
}  // namespace Fennic::Solvane::UI::CorrelationDiagram
