/*
 * Works the debug tab that lists storyline nodes by clicking its buttons by name and reading its
 * texts back. A click on a group fills the node list, a click on a node or on one of its targets
 * fills the details, and a start sends the game to the chosen node. Extra nodes go into the
 * running game's storyline before the panel is copied, so the order is game, AddNodes, Copy. The
 * later tests follow a start through its fade, its presets and files that change on disk.
 */
#include "debug/DebugGame.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/state/DataStoryline.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"
#include "game/boot/ChangedStory.h"
#include "host/objects/Destruction.h"
#include "host/panel/Button.h"
#include "host/services/Application.h"

namespace Fennic::Solvane {
namespace {

using namespace Velin;

/// Gives the storyline further nodes, from 900000 on. They have no sequences.
void AddNodes() {
    const auto add = [](int index, DataStatusType status, StoryProcessModeType mode, std::vector<int> next) {
        const auto node = ParamStoryline::CreateEmpty(index);
        node->KeyName = "Key";
        node->Status = status;
        node->StoryProcessMode = mode;
        node->NextTarget = std::move(next);
        VelinManager::Storyline()->DebugCurrentStoryline()->Params.push_back(node);
    };
    using enum DataStatusType;
    using enum StoryProcessModeType;
    // The highest index goes in first, so the expected order 900100, 999999 cannot come from the
    // order of insertion.
    add(999999, FromExternal, Invalid, {});
    // Three kinds of target: 900200 exists but is kept off the list, 777 has no node, and 0 stands
    // for no target.
    add(900100, FromEditor, SceneBased, {900200, 777, 0});
    add(900200, FromExternalObsolete, SequenceBased, {});
    add(900300, MarkedAsDelete, SequenceBased, {});
}

TEST(SequenceList, ListsTheNodesInUseByGroupAndStepsAlongTheirTargets) {
    DebugGame game;
    AddNodes();
    game.Copy("Debug/Tabs/Sequences");
    // A group is the index divided by 100000 without its remainder: 900100 and 999999 fall into 9,
    // 1103 into 0.
    EXPECT_EQ(game.NamesBelow("Groups/List"), (Names{"0", "1", "9"}));
    EXPECT_FALSE(FindNamed("Nodes/List/List"));

    game.Click("Groups/List/0");
    // The second group has to replace the nodes of the first, and the nodes marked obsolete or for
    // deletion must not appear.
    game.Click("Groups/List/9");
    EXPECT_EQ(game.NamesBelow("Nodes/List/List"), (Names{"900100", "999999"}));
    EXPECT_EQ(game.TextOf("999999"), "999999: <size=50%>(??\?) Key</size>");

    game.Click("900100");
    EXPECT_EQ(game.TextOf("Body"), "Key\nStatus: FromEditor\nType: SceneBased\nScene: \nInputValue: 0");
    // A target without a node still shows its number, while a position past the three targets
    // shows (none) and cannot be clicked.
    EXPECT_EQ(game.TextOf("Next1"), "1: 777");
    EXPECT_EQ(game.TextOf("Next3"), "3: (none)");
    EXPECT_FALSE(game.Get<Host::Button>("Next3")->IsInteractable());
    game.Click("Next2");  // 0 is no target
    EXPECT_EQ(game.TextOf("Sequences/Header"), "900100");
    // The obsolete node is missing from the list, yet a step along a target still reaches it.
    game.Click("Next0");
    EXPECT_EQ(game.TextOf("Sequences/Header"), "900200");
    game.Click("900100");
    EXPECT_EQ(game.TextOf("Sequences/Header"), "900100");
}

TEST(SequenceList, LeavesTheGameRunningWithoutANodeToStartAt) {
    DebugGame game({.node = TestGame::Evening});
    AddNodes();
    game.Copy("Debug/Tabs/Sequences");
    const auto insistOnStart = [&] {
        // Overrides the state that the panel gave the button, so that the click gets through even
        // when there is nothing to start.
        game.Get<Host::Button>("Sequences/Start")->SetIsInteractable(true);
        game.Click("Sequences/Start");
        game.Wait(1);
    };
    // Nothing has been chosen yet; the second call below covers a choice, 777, that has no node.
    insistOnStart();

    game.Click("Groups/List/9");
    game.Click("900100");
    game.Click("Next1");
    EXPECT_EQ(game.TextOf("Sequences/Body"), "(none)");
    insistOnStart();

    game.Play("node: 1101\nline: Good evening. How kind of you to come.");
}

TEST(SequenceList, ArrivesOnceWithThePresetsAndAClearViewAlsoFromTheTitle) {
    DebugGame game({.scene = "Title"});
    // Set by hand so that "not switch: 110301" further down proves that a start replaces the file
    // switches with the node's presets.
    VelinManager::States()->SetFileSwitch(110301, true);
    game.Copy("Debug/Tabs/Sequences");
    int starts = 0;
    const auto counting = VelinManager::Storyline()->OnBeforeStartStorylineAsObservable().Subscribe([&] { ++starts; });

    game.Click("Groups/List/0");
    game.Click("1103");
    game.Click("Sequences/Start");
    // The first start is still fading, so this choice and the second start must change nothing:
    // the game arrives at 1103 and the count stays at 1.
    game.Click("1102");  // during the fade
    game.Click("Sequences/Start");
    game.Play(R"(
        node: 1103
        switch: 110280
        not switch: 110301
        wait: 2
        not view is: faded
    )");
    EXPECT_EQ(starts, 1);
}

TEST(SequenceList, StartsTheCurrentNodeWithItsChangedFiles) {
    ChangedStory game;
    Playthrough player(game);
    game.Open({.node = TestGame::Evening});
    player.Play("line: Good evening. How kind of you to come.");
    // The copy is made asynchronously. The wait after it lets the panel appear before its buttons
    // are looked up by name.
    const auto panel = Host::Assets::CloneAsync("Debug/Tabs/Sequences", VelinManager::Instance()->Place());
    player.Play("wait: 1");
    // Both files change while node 1101 is already running, so the new line can be heard only if
    // the start reads them again.
    game.Write("chapters/evening/texts/en.json",
               R"({"Language": "English", "Params": [{"m_index": 110102, "m_text": "Changed."}]})");
    game.Write("chapters/evening/sequences/1101.json",
               R"({"SceneNamesToLoad": ["AdvHomeLivingDay"], "m_commandList": [
        {"$type": "CommandScreenFade", "m_serializeVersion": 1, "FadeEndColor": {"Preset": "Transparent"}},
        {"$type": "CommandText", "ParamIndex": 110102}]})");
    // The order matters: the group brings up the node's button, and the node gives the start its
    // target.
    for (const char* const button : {"Groups/List/0", "1101", "Sequences/Start"}) {
        Host::PointerRecord record;
        DebugGame::Get<Host::PointerClickReceiver>(button)->OnPointerClick(record);
        player.Play("wait: 0.1");
    }
    player.Play("line: Changed.");
}

TEST(SequenceList, LeadsToEveryNodeWithAClearView) {
    DebugGame game;
    game.Copy("Debug/Tabs/Sequences");
    for (const std::string& group : game.NamesBelow("Groups/List")) {
        game.Click("Groups/List/" + group);
        for (const std::string& node : game.NamesBelow("Nodes/List/List")) {
            SCOPED_TRACE(node);
            // The full path picks the entry of the node list and not some other object named after
            // the same node.
            game.Click("Nodes/List/List/" + node);
            game.Click("Sequences/Start");
            game.Play("node: " + node + "\nwait: 0.5\nnot view is: faded");
        }
    }
}

TEST(SequenceList, ReleasesItsFadeWhenItIsDestroyedDuringAStart) {
    DebugGame game;
    const auto panel = game.Copy("Debug/Tabs/Sequences");
    game.Click("Groups/List/0");
    game.Click("1103");
    game.Click("Sequences/Start");
    // Long enough for the fade to have begun and too short for it to end. Without a fade here the
    // rest would prove nothing, hence the ASSERT.
    game.Wait(0.25);
    ASSERT_TRUE(VelinManager::Screen()->HasAnyFade());

    Host::DestroyNow(panel);
    game.Wait(1);
    EXPECT_FALSE(VelinManager::Screen()->HasAnyFade());
    game.Play("scene: ShowroomFloor");
}

}  // namespace
}  // namespace Fennic::Solvane
