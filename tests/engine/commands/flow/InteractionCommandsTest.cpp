/*
 * Plays small scripts of selection, interaction and examine commands and compares the words they
 * leave in the trace with the expected ones. A script is a comma-separated list of words that are
 * turned into commands, and its place in the list, counted from one, is its sequence index.
 * InteractionRig adds things to click and a selection set, and Act plays the part of the player
 * while simulated time passes. ExpectTraces starts a script, performs its deeds and checks that
 * the run ends with the last of them. The scripts of a table share one rig, so Play resets the
 * mode and the counter in between.
 */
#include "engine/commands/flow/FlowRig.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/entities/BaseEntityProp.h"
#include "engine/entities/addons/EntityAddonInteractionResultIndex.h"
#include "engine/player/examine/InteractionExamineController.h"
#include "engine/player/interaction/BaseInteractionSelectionController.h"
#include "engine/player/interaction/InteractionGeneralController.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "foundation/core/GlobalIndicator.h"
#include "foundation/core/IFactory.h"
#include "host/injection/Installer.h"

namespace Fennic::Velin {
namespace {

// The argument of a word takes the place of @, also where @ stands twice: "offer 1" targets object
// 1 of the processor and reports index 1 for a click. The labels of "choose" are numbered from 0,
// the one for no answer, so in "choose out" the answer 1 goes to one, 3 to three, and closing goes
// to out. "exit" is "offer" without the internal sequence: a click on it ends the interaction
// without playing the block.
const CommandWords Words = {
    {"choose", R"("CommandInteractionSelection", "SelectionSetIndex": 1, "IsUseJump": true,
                  "TargetJumpLabels": ["@", "one", "", "three"])"},
    {"ask", R"("CommandInteractionSelection", "SelectionSetIndex": @)"},
    {"unless_empty", R"("CommandJumpEmptySelection", "SelectionSetIndex": 1, "MemberJumpDestinations": ["@"])"},
    {"offer", R"("CommandEntityInteraction", "TargetEntities": [{"Type": "Processor", "PrimaryIndex": @}],
                 "InteractionParameter": {"Index": @, "IsProcessInternalSequenceOnInteract": true})"},
    {"exit", R"("CommandEntityInteraction", "TargetEntities": [{"Type": "Processor", "PrimaryIndex": @}],
                "InteractionParameter": {"Index": @})"},
    {"clue", R"("CommandEntityExamine", "TargetEntities": [{"Type": "Processor", "PrimaryIndex": @}],
                "InteractionParameter": {"Index": @, "IsProcessInternalSequenceOnInteract": true, "Selectable": true,
                                         "m_examineOptions": {"1": {"PowerConsumes": 1}}})"},
    {"interact", R"("CommandInteractionGeneral", "IsLoop": @)"},
    {"examine", R"("CommandInteractionExamine", "ExamineLimitCount": @)"},
    {"timeout", R"("CommandInteractionTimeout", "TimeoutSecond": @, "TimeoutIndex": 9)"},
    {"clicked",
     R"("CommandStateWrite", "Target": <n>, "Source": {"SourceType": "Processor", "SourceTypeSecondary": 5})"},
    {"seconds", R"("CommandWaitTime", "Duration": {"Preset": "Custom", "Custom": @})"},
    {"result", R"("CommandSetInteractionResultIndex", "ResultIndex": 5,
                  "TargetEntities": [{"Type": "Processor", "PrimaryIndex": @}])"},
    {"tell",
     R"("CommandEntityInteractionParameter", "ArgumentString": "@", "TargetEntities": [{"Type": "Processor"}])"},
    {"indicate", R"("CommandPropGlobalIndicate", "Id": 4, "IsEnable": @)"},
};

/// Three things with a trigger each, of which the first has result indices, and selection set 1 with four answers.
struct InteractionRig : FlowRig {
    explicit InteractionRig(const std::vector<std::string>& scripts) : FlowRig(scripts, Words, "", WithThings()) {
        // The things spawn on start, so they get two frames before a script refers to them.
        Run(2);
    }

    // Starts a script without waiting for its end; it has run up to its first wait when this
    // returns. The three things become the objects 0, 1 and 2 of the processor, to which
    // PrimaryIndex refers.
    Playing Play(int index, Host::CancellationToken token = {}) {
        // A case with the deed "s" leaves the hard skip on, which would carry the next script past
        // its questions.
        VelinManager::Sequence()->SetPlayerForwardMode(PlayerForwardType::Normal);
        VelinManager::States()->SetCurrentSequenceIndex(index);
        // Scripts count with this number or store the clicked index in it. A leftover would change
        // their "if": "add 1, if 3, break" takes three rounds when it starts from 0.
        SetN(0);
        return Load(index, {things[0]->Self(), things[1]->Self(), things[2]->Self()})->PlayAsync(token);
    }

    // An eighth of a second is exact in binary, so eight frames add up to one second without
    // rounding.
    void Run(int frames) { world.Run(frames, 0.125); }

    /// Each letter is one deed of the player, and a quarter of a second: a digit answers the open selection or clicks
    /// that thing, "x" closes the selection without an answer, "s" begins a hard skip, "(" and ")" open and close a
    /// menu, "." does nothing.
    void Act(char deed) {
        const auto& selection = VelinManager::Interaction()->Selection();
        if (deed == 's') {
            VelinManager::Sequence()->SetPlayerForwardMode(PlayerForwardType::HardSkip);
        } else if (deed == '(' || deed == ')') {
            VelinManager::Screen()->ReserveSystemSceneLayer(
                deed == '(' ? SystemSceneLayerType::InMenu : SystemSceneLayerType::InGame, things[0]);
        } else if (deed != '.' && selection->IsInFocus()) {
            // Focus decides what a digit means: with a selection in focus "2" is the answer 2,
            // otherwise a click on thing 2. The index -1 stands for no answer.
            selection->RequestSelectionComplete(deed == 'x' ? -1 : deed - '0');
        } else if (deed != '.') {
            // The bounds check of at() throws for a digit above 2, and for an "x" while no
            // selection is in focus, so a mistaken deed in a table does not pass unnoticed.
            things.at(deed - '0')->GetAddon<InteractionTrigger>()->DebugInteract();
        }
        Run(2);
    }

    // True while one of the three controllers still waits for the player. A finished run must have
    // left none open, and a cancelled one must close its own at once.
    static bool IsPlayerAsked() {
        const auto& hub = VelinManager::Interaction();
        return hub->General()->IsInFocus() || hub->Examine()->IsEnabled() || hub->Selection()->IsEnabled();
    }

    static Platform::RigOptions WithThings() {
        Platform::RigOptions options;
        for (const int index : {0, 1, 2}) {
            // The braces are doubled because fmt reads this text. What replaces {1} is inserted as
            // it is, so its braces stay single.
            options.objects += fmt::format(
                R"(, {{"$name": "Thing{0}", "$id": "{0}", "$components": [{{"$type": "EntityProp", "m_spawnOnStart": true}},
                       {{"$type": "EntityAddonInteractable", "m_triggers": ["#{0}"]}}, {{"$type": "Collider"}},
                       {{"$type": "InteractionTrigger", "m_enableTouch": false}}{1}]}})",
                index,
                index ? "" : R"(, {"$type": "EntityAddonInteractionResultIndex", "m_defaultSuccessResultIndex": 2,
                                          "m_defaultFailedResultIndex": 3})");
        }
        options.catalogue =
            R"(, {"address": "Velin/Data/SelectionSet", "file": "sets.json", "type": "DataSelectionSet"})";
        // Answer 4 can be given although "choose" has no label for it, since its four labels have
        // the numbers 0 to 3.
        options.files = {{"sets.json", R"({"m_params": [{"Index": 1, "Faces": [
            {"FaceIndex": 1}, {"FaceIndex": 2}, {"FaceIndex": 3}, {"FaceIndex": 4}]}]})"}};
        return options;
    }

    // Has to be initialised after the base class, which receives the descriptions of these
    // objects.
    const std::vector<Host::Ref<EntityProp>> things = Host::SceneObject::FindAll<EntityProp>();
};

struct Case {
    const char* script;
    const char* deeds;  // the run has to last until the last of them, and no longer
    const char* trace;
};

// Plays the cases one after the other as sequences 1, 2, 3 and so on. A run that is over too early
// or too late ends the whole table, because ASSERT returns from here.
void ExpectTraces(const std::vector<Case>& cases) {
    InteractionRig rig(FlowRig::ScriptsOf(cases));
    for (int index = 1; const auto& [script, deeds, expected] : cases) {
        SCOPED_TRACE(fmt::format("{} / {}", script, deeds));
        const auto playing = rig.Play(index++);
        for (const char deed : std::string_view(deeds)) {
            ASSERT_FALSE(playing.IsDone()) << trace;
            rig.Act(deed);
        }
        ASSERT_TRUE(playing.IsDone()) << trace;
        EXPECT_EQ(rig.Trace(playing), expected);
        EXPECT_FALSE(rig.IsPlayerAsked());
    }
}

TEST(SelectionCommands, BranchOnTheAnswer) {
    // A stop follows a and c, so a jump to the wrong label shows in the trace. In the second
    // script no label is given for a missing answer, so closing or skipping goes on with the
    // command after "choose".
    const char* const labels = "choose out, next, label one, a, stop, label three, c, stop, label out, out";
    const char* const noWayOut = "choose , next, stop, label one, label three, c";
    // "ask" has no labels and plays its block once after the answer. With the deeds "21" the
    // answer 2 gives a, the answer 1 gives b, and break leaves the second block before c. The
    // cases without deeds have to end before a single frame has passed.
    ExpectTraces({
        {labels, ".1", "a"},
        {labels, "243", "c"},  // an empty name, and an answer past the list, ask again
        {labels, "x", "out"},
        {labels, "s", "out"},
        {noWayOut, "x", "next"},
        {noWayOut, "2s", "next"},
        {"ask 1, a, end, ask 1, b, break, c, end, d", "21", "a b d"},
        {"ask 1, end, choose out, next, label out, out", "s", "out"},
        {"unless_empty out, a, label out", "", "a"},
        {"ask 7, a, end", "", "!There is no selection set 7."},
    });
}

TEST(SelectionCommands, LeaveTheBlocksPaired) {
    // "ask" opens a block that needs an end, "choose" opens none, and commands that are passed
    // over must count in the same way. If the "choose" in the branch not taken counted as a block,
    // the "else" would no longer match its "if". In the last script the answer 1 jumps to one and
    // plays a and b, the answer 3 in the second round plays b alone, and c follows the loop.
    ExpectTraces({
        {"-ask 1, a, end, b", "", "b"},
        {"loop 2, -choose one, a, end, b", "", "a a b"},
        {"if 1, choose one, label one, label three, a, else, b, end, c", "", "b c"},
        {"loop 2, choose one, label one, a, label three, b, end, c", "13", "a b b c"},
    });
}

/// Binds a selection controller that has nothing to offer, and shows nothing when it is asked to.
class NoChoices final : public Host::InstallerAsset {
    HOST_TYPE(NoChoices, Host::InstallerAsset)

    struct Controller final : BaseInteractionSelectionController {
        Host::Task<> LoadSelectionSetAsync() override { return {}; }
        bool HasValidSelection(int) override { return false; }
        // An empty task is already complete, so a command that awaits it goes on in the same
        // frame.
        Host::Task<> RequestSelectionStartAsync(const BaseCommandSelection&) override { return {}; }
        bool SelectAscend() override { return false; }
        bool SelectDescend() override { return false; }
        bool SelectIndex(int) override { return false; }
    };
    using IControllerFactory = Module::Factory::IFactory<BaseInteractionSelectionController>;
    struct Factory final : IControllerFactory {
        Host::Ref<BaseInteractionSelectionController> Create() override {
            // The assignment also keeps a shared pointer in the factory, so the controller lives
            // at least until the factory goes or makes another.
            return made = std::make_shared<Controller>();
        }
        std::shared_ptr<Controller> made;
    };

    void InstallBindings() override { Bind<IControllerFactory>().To<Factory>(); }
};

TEST(SelectionCommands, GoOnWhenThereIsNothingToChoose) {
    // The three options belong together: the installer list names an address, the catalogue gives
    // its file and type, and the registry has to know that type.
    FlowRig engine({"unless_empty out, a, label out, b", "unless_empty , a", "choose , a"}, Words, "",
                   {.installers = R"(, "NoChoices")",
                    .catalogue = R"(, {"address": "NoChoices", "file": "empty.json", "type": "NoChoices"})",
                    .types = {[](Host::TypeRegistry& types) { types.Add<NoChoices>(); }}});
    // The set counts as empty, so the first script jumps past a. The second has no label to jump
    // to and simply goes on.
    EXPECT_EQ(engine.Trace(1), "b");
    EXPECT_EQ(engine.Trace(2), "a");
    VelinManager::Interaction()->Selection()->SetLastInteractedIndex(2);  // an earlier answer, which has no label here
    EXPECT_EQ(engine.Trace(3), "a");
}

TEST(InteractionCommands, PlayTheirBlockForEachClick) {
    // In the second script the clicks 0, 1, 0 give a, b, a, and the click on the exit 2 ends the
    // loop before c. The limit of "examine" is not a plain number of clicks: with 2 the block
    // still plays for 0, 0 and 2. A limit of 0 does not end it, so that script counts to 3 and
    // breaks. A hard skip cuts short the wait inside a block, but the rest of the block is played
    // before the loop ends.
    ExpectTraces({
        {"offer 0, interact false, a, end, b", ".0", "a b"},
        {"offer 0, offer 1, exit 2, interact true, clicked, if 0, a, else, b, end, end, c", "0102", "a b a c"},
        {"offer 0, offer 1, interact true, clicked, if 1, break, end, a, end, b", "001", "a a b"},
        {"offer 0, interact true, jump out, end, a, label out, b", "0", "b"},
        {"offer 0, interact true, a, end, b", "0s", "a b"},
        {"offer 0, interact true, seconds 9, a, end, b", "0s", "a b"},
        {"clue 0, clue 1, clue 2, examine 2, a, end, b", "002", "a a a b"},
        {"clue 0, examine 0, a, add 1, if 3, break, end, end, b", "000", "a a a b"},
        {"clue 0, examine 2, seconds 9, a, end, b", "0s", "a b"},
    });
}

TEST(InteractionCommands, EndWhenTheTimeIsUp) {
    // A deed takes 0.25 s. In the first script 0.75 s have passed before the last deed and 1 s
    // after it, so the limit of 0.8 s falls into it; the clicks do not start the time anew, and
    // the timeout's index 9 is then read like a click. In the second the limit passes during the
    // block, which still finishes with a. The last two stay in their second interaction for more
    // than a second, unharmed by the timeout of the first.
    ExpectTraces({
        {"offer 0, timeout 0.8, interact true, a, end, clicked, if 9, late, end", "0.0.", "a a late"},
        {"offer 0, timeout 0.5, interact true, seconds 1, a, end, b", "0....", "a b"},
        // A timeout belongs to one interaction.
        {"offer 0, timeout 0.5, wait, interact true, a, break, end", "....0", "wait a"},
        {"offer 0, timeout 1, interact true, break, end, interact false, a, end", "0......0", "a"},
        {"offer 0, timeout 1, interact false, a, end, interact false, b, end", "0......0", "a b"},
    });
}

TEST(InteractionCommands, HoldTheirTimeoutWhileAMenuIsOpen) {
    // Nothing is offered here, so no click can end the interaction, and the timeout has to.
    InteractionRig rig({"timeout 1, interact true, end"});
    const auto playing = rig.Play(1);
    for (const char deed : std::string_view("(........).")) {
        rig.Act(deed);
    }
    // More than two seconds have passed, over twice the limit, but most of them with the menu
    // open.
    EXPECT_FALSE(playing.IsDone());
    rig.Finish(playing);
    EXPECT_EQ(VelinManager::Interaction()->General()->LastInteractedIndex(), 9);
}

TEST(InteractionCommands, StopAskingWhenTheirRunIsCancelled) {
    InteractionRig rig({"offer 0, timeout 1, interact false, a, end", "ask 1, end", "clue 0, examine 1, end",
                        "offer 0, interact false, b, end"});
    // Sequence 1 comes last because its timeout, if it outlived the cancellation, would strike
    // sequence 4, which starts right after it.
    for (const int index : {2, 3, 1}) {
        const Host::CancellationSource source;
        rig.Play(index, source.Token()).Forget();
        // No frame passes between these checks: asking begins within Play and ends within Cancel.
        EXPECT_TRUE(rig.IsPlayerAsked());
        source.Cancel();
        EXPECT_FALSE(rig.IsPlayerAsked());
    }
    const auto successor = rig.Play(4);  // in the same frame
    // Sixteen frames are two seconds, longer than the cancelled timeout, so a leftover of it would
    // end the successor before the click.
    rig.Run(16);
    rig.Act('0');
    EXPECT_EQ(rig.Trace(successor), "b");
}

TEST(InteractionCommands, PrepareEntities) {
    // The run stops at "interact", so the effects of the first three commands can be checked.
    // Afterwards it clears the indicator, stores the index in the counter and fails at "result 1".
    InteractionRig rig(
        {"tell Preset, indicate true, result 0, interact false, end, indicate false, clicked, result 1"});
    const auto playing = rig.Play(1);
    EXPECT_EQ(rig.things[0]->ArgumentString(), "Preset");
    EXPECT_EQ(InteractableObject::GlobalIndicator::GetCurrent(), 4);

    const auto results = rig.things[0]->GetAddon<EntityAddonInteractionResultIndex>();
    // Reports a success in place of a click. "result 0" has set the index to 5, so 5 reaches the
    // counter and not the default 2.
    results->OnInteraction();
    EXPECT_EQ(rig.Trace(playing), "!Entity 'Thing1' has no EntityAddonInteractionResultIndex.");
    EXPECT_EQ(rig.N(), 5);
    EXPECT_EQ(InteractableObject::GlobalIndicator::GetCurrent(), -1);

    const auto& general = VelinManager::Interaction()->General();
    // The command changed the index of success alone; a failure still reports its default 3.
    results->OnFailedInteraction();
    EXPECT_EQ(general->LastInteractedIndex(), 3);
    // The reset takes back what "result 0" has set, so the next success reports 2 again.
    rig.things[0]->ResetToInitial();
    results->OnInteraction();
    EXPECT_EQ(general->LastInteractedIndex(), 2);
}

}  // namespace
}  // namespace Fennic::Velin
