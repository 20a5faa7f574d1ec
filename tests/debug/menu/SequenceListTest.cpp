#include "debug/DebugVisit.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/state/DataStoryline.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"
#include "host/objects/Destruction.h"
#include "host/panel/Button.h"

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
    add(999999, FromExternal, Invalid, {});
    add(900100, FromEditor, SceneBased, {900200, 777, 0});
    add(900200, FromExternalObsolete, SequenceBased, {});
    add(900300, MarkedAsDelete, SequenceBased, {});
}

TEST(SequenceList, ListsTheNodesInUseByGroupAndStepsAlongTheirTargets) {
    DebugVisit visit;
    AddNodes();
    visit.Copy("Debug/Tabs/Sequences");
    EXPECT_EQ(visit.NamesBelow("Groups/List"), (Names{"0", "1", "9"}));
    EXPECT_FALSE(FindNamed("Nodes/List/List"));

    visit.Click("Groups/List/0");
    visit.Click("Groups/List/9");
    EXPECT_EQ(visit.NamesBelow("Nodes/List/List"), (Names{"900100", "999999"}));
    EXPECT_EQ(visit.TextOf("999999"), "999999: <size=50%>(??\?) Key</size>");

    visit.Click("900100");
    EXPECT_EQ(visit.TextOf("Body"), "Key\nStatus: FromEditor\nType: SceneBased\nScene: \nInputValue: 0");
    EXPECT_EQ(visit.TextOf("Next1"), "1: 777");
    EXPECT_EQ(visit.TextOf("Next3"), "3: (none)");
    EXPECT_FALSE(visit.Get<Host::Button>("Next3")->IsInteractable());
    visit.Click("Next2");  // 0 is no target
    EXPECT_EQ(visit.TextOf("Sequences/Header"), "900100");
    visit.Click("Next0");
    EXPECT_EQ(visit.TextOf("Sequences/Header"), "900200");
    visit.Click("900100");
    EXPECT_EQ(visit.TextOf("Sequences/Header"), "900100");
}

TEST(SequenceList, LeavesTheGameRunningWithoutANodeToStartAt) {
    DebugVisit visit({.node = TestVisit::Evening});
    AddNodes();
    visit.Copy("Debug/Tabs/Sequences");
    const auto insistOnStart = [&] {
        visit.Get<Host::Button>("Sequences/Start")->SetIsInteractable(true);
        visit.Click("Sequences/Start");
        visit.Wait(1);
    };
    insistOnStart();

    visit.Click("Groups/List/9");
    visit.Click("900100");
    visit.Click("Next1");
    EXPECT_EQ(visit.TextOf("Sequences/Body"), "(none)");
    insistOnStart();

    visit.Play("node: 1101\nline: Good evening. How good of you to come.");
}

TEST(SequenceList, ArrivesOnceWithThePresetsAndAClearViewAlsoFromTheTitle) {
    DebugVisit visit({.scene = "Title"});
    VelinManager::States()->SetFileSwitch(110301, true);
    visit.Copy("Debug/Tabs/Sequences");
    int starts = 0;
    const auto counting = VelinManager::Storyline()->OnBeforeStartStorylineAsObservable().Subscribe([&] { ++starts; });

    visit.Click("Groups/List/0");
    visit.Click("1103");
    visit.Click("Sequences/Start");
    visit.Click("1102");  // during the fade
    visit.Click("Sequences/Start");
    visit.Play(R"(
        node: 1103
        switch: 110280
        not switch: 110301
        wait: 2
        not view is: faded
    )");
    EXPECT_EQ(starts, 1);
}

TEST(SequenceList, LeadsToEveryNodeWithAClearView) {
    DebugVisit visit;
    visit.Copy("Debug/Tabs/Sequences");
    for (const std::string& group : visit.NamesBelow("Groups/List")) {
        visit.Click("Groups/List/" + group);
        for (const std::string& node : visit.NamesBelow("Nodes/List/List")) {
            SCOPED_TRACE(node);
            visit.Click("Nodes/List/List/" + node);
            visit.Click("Sequences/Start");
            visit.Play("node: " + node + "\nwait: 0.5\nnot view is: faded");
        }
    }
}

TEST(SequenceList, ReleasesItsFadeWhenItIsDestroyedDuringAStart) {
    DebugVisit visit;
    const auto panel = visit.Copy("Debug/Tabs/Sequences");
    visit.Click("Groups/List/0");
    visit.Click("1103");
    visit.Click("Sequences/Start");
    visit.Wait(0.25);
    ASSERT_TRUE(VelinManager::Screen()->HasAnyFade());

    Host::DestroyNow(panel);
    visit.Wait(1);
    EXPECT_FALSE(VelinManager::Screen()->HasAnyFade());
    visit.Play("scene: ShowroomFloor");
}

}  // namespace
}  // namespace Fennic::Solvane
