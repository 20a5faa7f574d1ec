// Choices in the whole game: what is offered, where the story goes on, and which touches count.
#include "engine/core/hub/VelinManager.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/player/TrackingSpace.h"
#include "engine/player/interaction/VelinInteractionController.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "engine/state/VelinStateController.h"
#include "engine/text/interface/VelinInterface.h"
#include "game/interaction/ControlRig.h"
#include "game/investigation/choice/GraphInteractionController.h"
#include "game/investigation/choice/UISelectionAnswerPanel.h"
#include "game/investigation/choice/UISelectionView.h"
#include "host/physics/Collider.h"

namespace Fennic::Solvane::UI::Selection {
namespace {

using Interaction::Device;
using Velin::VelinManager;

// The values are the `m_iD` numbers in Sets, so the order must match. Unknown is 9 and has no
// entry there on purpose. The enum is unscoped, so its values also serve as plain numbers in loops
// and calls.
enum Set { Plain = 1, SecondHidden, Timed, TooShort, Empty, OnlyEnd, Crowded, EndFirst, Unknown };

// The answers borrow labels from the showroom.
constexpr const char* Sets = R"("m_params": [
    {"m_iD": 1, "AnswerDataList": [{"m_textID": 141721, "m_isHideOnRead": false}, {"m_textID": 141722, "m_isHideOnRead": false}]},
    {"m_iD": 2, "AnswerDataList": [{"m_textID": 141731, "m_isHideOnRead": false}, {"m_textID": 141732, "m_fileSwitchID": [5]},
                                   {"m_textID": 141733}]},
    {"m_iD": 3, "TimeLimit": 3, "AnswerDataList": [{"m_textID": 141711, "m_isHideOnRead": false}]},
    {"m_iD": 4, "TimeLimit": 0.5, "AnswerDataList": [{"m_textID": 141711, "m_isHideOnRead": false}]},
    {"m_iD": 5},
    {"m_iD": 6, "AnswerDataList": [{"m_textID": 1, "m_fileSwitchID": [5]}, {"m_textID": 100000}]},
    {"m_iD": 7, "AnswerDataList": [{"m_textID": 1}, {"m_textID": 2, "m_fileSwitchID": [-1]}, {"m_textID": 3, "m_fileSwitchID": [5, 6]},
                                   {"m_textID": 4, "m_isHideOnRead": false}, {"m_textID": 5}, {"m_textID": 100000}]},
    {"m_iD": 8, "AnswerDataList": [{"m_textID": 100000}, {"m_textID": 1}]},)";

/// Commands that put the choice, and write the number of the label that they reach into a file variable.
std::string Ask(int set, int variable = 1) {
    // The labels carry the variable's number as a prefix, which keeps several choices in one
    // sequence apart.
    std::string commands = fmt::format(R"({{"$type": "CommandInteractionSelection", "SelectionSetIndex": {0},
        "IsUseJump": true, "TargetJumpLabels": ["{1}:0", "{1}:1", "{1}:2", "{1}:3"]}},)",
                                       set, variable);
    // Each label writes its own number and then jumps to the end, so that it does not run on into
    // the next one. With variable 2, the second answer leads to "2:2", which writes 2 into
    // variable 2. Label 0 stands for no answer.
    for (int label = 0; label <= 3; ++label) {
        commands += fmt::format(R"({{"$type": "CommandLogicLabel", "LabelName": "{0}:{1}"}},
            {{"$type": "CommandStateWrite", "Source": {{"Index": {1}}},
              "Target": {{"StateType": "Variable", "SourceType": "StateFile", "Index": {0}}}}},
            {{"$type": "CommandLogicJump", "MemberJumpDestinations": ["{0}:end"]}},)",
                                variable, label);
    }
    // The last command has no comma after it, so the result can stand alone in a list or be joined
    // with others.
    return commands + fmt::format(R"({{"$type": "CommandLogicLabel", "LabelName": "{}:end"}})", variable);
}

// Holds one sequence object per set, named "Ask1" to "Ask9". Start() plays one of them, and
// Label() waits for its end and reads the variable that it wrote.
class ChoiceRig : public Interaction::ControlRig {
public:
    explicit ChoiceRig(Device device = Device::Mouse, std::vector<Edit> edits = {})
        : ControlRig(Sequences(), device, WithSets(std::move(edits))) {}

    static Velin::VelinStateController& States() { return *VelinManager::States(); }
    static Velin::BaseInteractionSelectionController& Choices() { return *VelinManager::Interaction()->Selection(); }

    void Start(Set set) {
        // No label writes -1, so a result left by an earlier run cannot pass for a new one.
        States().SetFileVariable(1, -1);
        // The task is kept for Label() and replaced by the next Start(), so a test should fetch
        // the label before it starts another set.
        m_playing = The<Velin::BaseSequenceComponent>(fmt::format("Ask{}", +set))->PlayAsync({});
    }

    /// Lets the sequence end, and returns the label that it has reached.
    int Label() {
        // Runs until the sequence is over, so it needs something that ends the choice: a pick, a
        // time limit or a skip.
        RunUntil([this] { return m_playing.IsDone(); });
        return States().GetFileVariable(1);
    }

    bool IsStillAsking() {
        // Waits the full 3 seconds before looking, so that a touch made just before has time to
        // count if it is going to.
        Wait(3);
        return Choices().IsInFocus();
    }

    /// Whether the text windows follow a gaze to the floor, which they do not while a choice holds the pitch.
    bool IsPitchFree() {
        // Really turns the head down to the floor, and the gaze stays there afterwards. The
        // windows count as following once their forward direction dips by more than 0.1.
        Play("look at: Feet\nwait: 0.1");
        return VelinManager::Interface()->TransformRotator()->Forward().y < -0.1f;
    }

private:
    static std::vector<Edit> WithSets(std::vector<Edit> edits) {
        // Sets begins with the text that it replaces and ends with a comma, so the test's sets go
        // in front of the showroom's own ones, which stay in the table.
        edits.push_back({"choices/showroom.json", R"("m_params": [)", Sets});
        return edits;
    }

    static std::string Sequences() {
        std::string objects = R"({"$name": "Feet", "$position": [0, 0, 0.8]})";
        // Runs up to and including Unknown, since a sequence must also be able to ask for a set
        // that does not exist.
        for (int set = Plain; set <= Unknown; ++set) {
            objects += fmt::format(
                R"(, {{"$name": "Ask{}", "$components": [{{"$type": "SequenceComponentEmbed", "m_commands": [{}]}}]}})",
                set, Ask(set));
        }
        return objects;
    }

    Host::Task<int> m_playing;
};

TEST(Choice, OffersTheValidAnswersThatFitAndAlwaysTheEndAnswer) {
    // Crowded shows the rules with room for four. With no switches, position 2 is out because it
    // needs 5 and 6, which leaves 0, 1, 3, 4 and 5. The end answer at 5 keeps its place and 4
    // gives way. With ids 1 and 4 read, 0 disappears, but 3 stays because its `m_isHideOnRead` is
    // false. Switch 5 alone does not bring back position 2.
    const struct {
        Set set;
        std::vector<int> switches, read, shown;  // `shown` are positions in the set
        // A set is valid when it offers something besides the end answer: EndFirst with id 1 read
        // still shows the end answer but is not valid.
        bool isValid;
    } cases[] = {{Crowded, {}, {}, {0, 1, 3, 5}, true},
                 {Crowded, {5}, {}, {0, 1, 3, 5}, true},
                 {Crowded, {5, 6}, {}, {0, 1, 2, 5}, true},
                 {Crowded, {}, {1, 4}, {1, 3, 4, 5}, true},
                 {Crowded, {}, {100000}, {0, 1, 3, 4}, true},
                 {EndFirst, {}, {}, {0, 1}, true},
                 {EndFirst, {}, {1}, {0}, false},
                 {EndFirst, {}, {1, 100000}, {}, false},
                 {OnlyEnd, {5}, {}, {0, 1}, true}};
    ChoiceRig rig;
    // A choice stays open while the cases are worked out, to show that asking about other sets
    // does not disturb it.
    rig.Start(Plain);
    rig.Play("answers: 2");
    const auto table = Host::Assets::BuiltIn<DataSelection>("Velin/Tables/SelectionCh03");
    for (const auto& [set, switches, read, shown, isValid] : cases) {
        // The cases share one state, so read marks are cleared and both switches written, on or
        // off, before each of them.
        rig.States().ResetFileSelectionSwitch();
        std::ranges::for_each(read, [&](int id) { rig.States().SetFileSelectionReadSwitch(id, true); });
        for (const int index : {5, 6}) {
            rig.States().SetFileSwitch(index, std::ranges::count(switches, index) > 0);
        }
        // This display has room for four answers and is separate from the one on the open panels.
        SelectionDisplaySet display(4);
        display.Setup(*table->GetSelectionSet(set));
        std::vector<int> positions;
        std::ranges::transform(display.Answers(), back_inserter(positions), [](auto& it) { return it.LabelIndex; });
        EXPECT_EQ(positions, shown);
        EXPECT_EQ(rig.Choices().HasValidSelection(set), isValid);
    }
    // An unknown set is simply not valid here; the error about it comes when it is played.
    EXPECT_FALSE(rig.Choices().HasValidSelection(Unknown));

    // The open choice is as it was.
    auto& open = rig.Choices();
    EXPECT_EQ(open.CurrentSet()->ID(), Plain);
    // The && evaluates from left to right and stops at the first surprise, so the calls reach the
    // open choice in the order written.
    EXPECT_TRUE(!open.SelectDescend() && open.SelectAscend() && !open.SelectDescend() && open.SelectAscend());
    EXPECT_FALSE(open.SelectAscend() || open.SelectIndex(-1));
    // Plain has two answers, so index 3 matches none of them and becomes 0, the label for no
    // answer.
    EXPECT_EQ(open.ConvertSelectedIndex(3), 0);
}

TEST(Choice, TableIsBuiltFromRows) {
    DataSelection table;
    // Three rows make up one set. Text 11 comes first through its 5 in the fourth argument, while
    // 10 and 12 are level and keep the order in which they were added. Of the time limits 0, 10
    // and 5 the set has 10, and the blank icons of the later rows do not replace the first.
    table.AddParam(1, 10, "", 0, true, {}, 7, 0, "icon");
    table.AddParam(1, 11, "", 5, true, {}, 0, 10, " ");
    table.AddParam(1, 12, "", 0, true, {}, 0, 5, "");
    table.SortData();
    const ParamSelection& set = *table.GetSelectionSet(1);
    EXPECT_EQ(set.CreteTextIDList(), (std::vector{11, 10, 12}));
    EXPECT_EQ(std::tuple(set.TimeLimit, set.QuestionTextID, set.QuestionIconName), std::tuple(10.0f, 7, "icon"));
}

TEST(Choice, LeadsToTheLabelOfTheAnswerAndOutlastsASave) {
    ChoiceRig rig(Device::Headset);
    // Switch 5 is off, so the panels show positions 0 and 2 of the set. The second panel therefore
    // leads to label 3, not 2: labels count all answers of the set, hidden ones included. The
    // first answer is not hidden once read, so two panels appear in the second round too.
    for (const auto& [place, label] : {std::pair{1, 1}, std::pair{2, 3}}) {
        rig.Start(SecondHidden);
        rig.Play(fmt::format("answers: 2\nchoose: {}", place));
        EXPECT_EQ(rig.Label(), label);
    }
    const auto saving = rig.States().SaveFileAsync(3, true);
    rig.RunUntil([&] { return saving.IsDone(); });
    rig.Play("restart: scene Test");
    // The restart has to forget the result first; otherwise the values below would prove nothing
    // about loading.
    ASSERT_EQ(rig.States().GetFileSelectionResult(SecondHidden), -1);

    const auto loading = rig.States().LoadFileAsync(3);
    rig.RunUntil([&] { return loading.IsDone(); });
    // The stored result is the position counted from 0, one less than the label 3 reached last.
    EXPECT_EQ(rig.States().GetFileSelectionResult(SecondHidden), 2);
    EXPECT_TRUE(rig.States().GetFileSelectionReadSwitch(141733));
    EXPECT_FALSE(rig.States().GetFileSelectionReadSwitch(141732));
}

TEST(Choice, WithoutAnAnswerReachesLabel0AndLeavesNothingBehind) {
    // Marks the cases that are left to end by themselves. It is negative because 0 already means a
    // skip at the very start.
    constexpr double Never = -1;
    const struct {
        Set set;
        double skipAfter;  // seconds; 0 for before the choice
        std::string error;
    } cases[] = {{Timed, Never, ""},
                 {Plain, 0, ""},
                 {Plain, 0.5, ""},
                 {Plain, 2, ""},
                 {Unknown, Never, "There is no selection set 9.\n"},
                 {Empty, Never, "The selection set 5 has no answers.\n"},
                 {OnlyEnd, Never, ""},
                 {Crowded, Never, "No layout has 4 panels, which the selection set 7 needs.\n"}};
    // Takes the fourth panel out of the layout, so that Crowded, which offers four answers, cannot
    // be shown.
    ChoiceRig rig(Device::Mouse, {{"choices/panels/panels.json", R"("#third", "#fourth"] })", R"("#third"] })"}});
    for (const auto& [set, skipAfter, error] : cases) {
        SCOPED_TRACE(fmt::format("set {}, skip after {}", +set, skipAfter));
        // Each case begins with a real answer, so a leftover 2 would show up if the unanswered
        // choice reused it.
        rig.Start(Plain);
        rig.Play("choose: 2");
        ASSERT_EQ(rig.Label(), 2);

        int completions = 0;
        // Counts anew for every case. A choice that is never shown need not report completion, but
        // none may do so twice.
        const auto counting = rig.Choices().SelectionCompletedAsObservable().Subscribe([&] { ++completions; });
        rig.Start(set);
        if (!error.empty()) {
            rig.Play("error: " + error + "wait: 0.2");
        }
        if (skipAfter != Never) {
            // The three skips fall before the choice, 0.5 seconds after the start and 2 seconds
            // after it, since each stage has its own things to clean up.
            rig.Wait(skipAfter);
            VelinManager::Sequence()->SetPlayerForwardMode(Velin::PlayerForwardType::HardSkip);
        }
        EXPECT_EQ(rig.Label(), 0);
        // Set back only after the sequence has ended, and before the next case, which would
        // otherwise be skipped as well.
        VelinManager::Sequence()->SetPlayerForwardMode(Velin::PlayerForwardType::Normal);
        EXPECT_TRUE(rig.IsPitchFree());
        rig.Play("not finds: Choices/Panels\nwait: 1");
        EXPECT_LE(completions, 1);
        // Takes the errors out while comparing them, so the next case starts with an empty text.
        // Cases without an expected error must have logged none.
        EXPECT_EQ(std::exchange(rig.errors, ""), error);
    }
}

TEST(Choice, CanBeAnsweredRightAfterANodeOrAChoiceHasClosedThePanels) {
    // Wraps the commands in a minimal sequence file that loads a scene, names an avatar and fades
    // in without waiting for the fade.
    const auto sequence = [](const std::string& commands) {
        return R"({"SceneNamesToLoad": ["AdvHomeLivingDay"], "GeneralOption": {"DefaultAvatarIndex": 100}, "m_commandList": [
            {"$type": "CommandScreenFade", "m_serializeVersion": 1, "FadeEndColor": {"Preset": "Transparent"},
             "IsFadeWaitUntilEnd": false}, )" +
               commands + "]}";
    };
    // Node 1 asks a timed choice and leads to node 2, which asks three in a row: Plain, Timed and
    // Plain. Each writes to a variable of its own, so the answers can be told apart at the end.
    ChoiceRig rig(Device::Mouse,
                  {{"nodes/catalogue.json", "", R"([
                        {"address": "Nodes", "file": "nodes.json", "type": "DataStoryline", "labels": ["VelinStoryline"]},
                        {"address": "Velin/Sequences/1", "file": "1.json", "type": "DataSequence"},
                        {"address": "Velin/Sequences/2", "file": "2.json", "type": "DataSequence"}])"},
                   {"nodes/nodes.json", "", R"({"Params": [
                        {"SequenceIndex": 1, "StoryProcessMode": "SequenceBased", "NextTarget": [2]},
                        {"SequenceIndex": 2, "StoryProcessMode": "SequenceBased", "NextTarget": [1101]}]})"},
                   {"nodes/1.json", "", sequence(Ask(Timed, 1))},
                   {"nodes/2.json", "", sequence(Interaction::Listed(Ask(Plain, 2), Ask(Timed, 3), Ask(Plain, 4)))}});
    // Both picks come right after panels have closed, once across the change of node and once
    // within a sequence. Picking 2 goes to variable 2 and picking 1 to variable 4; the timed
    // choices between them receive no answer.
    rig.Play(R"(
        restart: node 1
        answers: 1      # whose time runs out
        answers: 2
        choose: 2
        answers: 1
        answers: 2
        choose: 1
        variable: 4 = 1
        variable: 2 = 2
    )");
}

TEST(Choice, CountsOnlyATouchThatIsHeldOnOpenPanelsInTheGame) {
    ChoiceRig rig(Device::Headset);
    // Brings the hand up in three steps in front of the panel, along the panel's own z axis, so
    // that it arrives from outside instead of appearing at its final depth.
    const auto touch = [&](const char* name, float depth, Host::Hand hand = Host::Hand::Right) {
        for (const float z : {-0.15f, -0.07f, depth}) {
            rig.PutHand(rig.Named(name).PointToWorld({0, 0, z}), hand);
        }
    };
    // Both hands go, because one left near a panel would affect the next attempt.
    const auto letGo = [&] {
        rig.PutHand(rig.Away);
        rig.PutHand(rig.Away, Host::Hand::Left);
    };
    constexpr float Pressing = -0.04f, Hovering = -0.08f;  // where the middle of the palm is
    rig.Start(Plain);

    rig.Play("finds: Answer1");
    // Follows at once on the panel's appearance, so the hand is already there while the panels
    // open. It must go away and come back before it counts.
    touch("Answer1", Pressing);
    EXPECT_TRUE(rig.IsStillAsking()) << "by a hand that was there when they opened";
    letGo();

    touch("Answer1", Pressing);
    // Shorter than the hold that a touch needs.
    rig.Wait(0.3);
    letGo();
    EXPECT_TRUE(rig.IsStillAsking()) << "let go too early";

    // "Feet" merely serves as the owner of the reservation; the same object has to give it back
    // below.
    VelinManager::Screen()->ReserveSystemSceneLayer(Velin::SystemSceneLayerType::InMenu, FindNamed("Feet"));
    touch("Answer1", Pressing);
    EXPECT_TRUE(rig.IsStillAsking()) << "under a menu";
    letGo();
    VelinManager::Screen()->DisposeSystemSceneLayer(FindNamed("Feet"));
    rig.Wait(1);

    // The left hand only hovers over the first panel, which is enough to keep the right hand's
    // press on the second from counting.
    touch("Answer1", Hovering, Host::Hand::Left);
    touch("Answer2", Pressing);
    EXPECT_TRUE(rig.IsStillAsking()) << "while another panel is hovered";
    letGo();

    // The same press with nothing in its way. Without it, the test would also pass if no touch
    // ever worked.
    touch("Answer2", Pressing);
    EXPECT_EQ(rig.Label(), 2);
}

// The palm is broader than an answer, and touches the second one on its way.
TEST(Choice, TakesTheAnswerThatHeReachesForFromBelow) {
    ChoiceRig rig(Device::Headset);
    rig.Start(Plain);
    rig.Play("answers: 2");
    // The target lies 3 cm in front of the panel and is fixed before the hand starts to move.
    const glm::vec3 answer = rig.Named("Answer1").PointToWorld({0, 0, -0.03f});
    // The palm rises a centimetre at a time and comes nearer by half as much: at 0.2 below, it is
    // still 0.1 short in depth.
    for (float below = 0.2f; below >= 0; below -= 0.01f) {
        rig.PutHand(answer - glm::vec3(0, below, below / 2), Host::Hand::Right, 1);
    }
    EXPECT_EQ(rig.Label(), 1);
}

TEST(Choice, KeepsStillForAPlayerWhoTurnsToIt) {
    ChoiceRig rig;
    rig.Start(Plain);
    rig.Play("answers: 2");
    // A copy of the place before the head turns. Panels that followed the gaze would be more than
    // 2 cm away from it after two seconds.
    const glm::vec3 place = rig.Named("Answer2").Position();
    rig.Play("look at: Answer2\nwait: 2");
    EXPECT_LT(glm::distance(rig.Named("Answer2").Position(), place), 0.02f);
}

TEST(Choice, StandsBeforeALargeThingThatIsInTheWay) {
    ChoiceRig rig;
    rig.Start(Plain);
    rig.Play("answers: 2");
    const auto bell = Host::SceneObject::Create("Bell");
    bell->SetLayer(Host::Layers::Index("Prop"));
    bell->Add<Host::Collider>();  // one metre wide, and so nearer than the answers
    // The centre is 0.9 metres ahead of the head, which puts the near side at about 0.4.
    bell->Place()->SetPosition(Velin::TrackingSpace::Head().PointToWorld({0.2f, 0, 0.9f}));
    // The short wait lets the panels react to the thing before the pick, which must then still
    // reach the second answer.
    rig.Play("wait: 0.1\nchoose: 2");
    EXPECT_EQ(rig.Label(), 2);
}

TEST(Choice, WaitsForAPickWhenItsTimeRanOutDuringTheOpening) {
    ChoiceRig rig;
    // The limit of half a second is over before the panels have opened. It then no longer ends the
    // choice, which goes on holding the pitch until the player picks.
    rig.Start(TooShort);
    EXPECT_TRUE(rig.IsStillAsking());
    EXPECT_FALSE(rig.IsPitchFree());
    rig.Play("choose: 1");
    EXPECT_EQ(rig.Label(), 1);
}

}  // namespace
}  // namespace Fennic::Solvane::UI::Selection
