// The screen itself, its controls, and the pieces that start with it. content/debug/ has a script that clicks through
// it.
#include "debug/DebugGame.h"
#include "debug/menu/DebugScreenManager.h"
#include "debug/menu/VDControls.h"
#include "debug/menu/VDLists.h"
#include "debug/menu/VDPauseSetting.h"
#include "debug/menu/startup/DebugStartup.h"
#include "engine/core/sequences/SequenceController.h"
#include "engine/state/StorylineController.h"
#include "engine/text/windows/TextMessageController.h"
#include "game/menus/MenuStopper.h"
#include "host/frame/Stopwatch.h"
#include "host/objects/Destruction.h"
#include "host/objects/types/TypeRegistry.h"
#include "host/panel/DropDown.h"
#include "host/panel/ScrollArea.h"
#include "host/panel/Toggle.h"
#include "host/services/Localisation.h"
#include "platform/VRPlatformManager.h"
#include "platform/laser/LaserController.h"
#include "platform/tracking/HandTracker.h"

namespace Fennic::Solvane {
namespace {

using namespace Velin::VelinDebug;
using Platform::VRPlatformManager;
using Velin::VelinManager;

// Ends with a line break so that further script lines can follow it, and works after "not " as
// well.
constexpr std::string_view FirstLine = "sees line: Good evening. How kind of you to come.\n";

/// What an open screen takes.
struct Taken {
    // The values are matched to the fields by position, so both must keep the same order. The
    // laser is read the other way round: it counts as taken when it does not disappear by itself.
    static Taken Now() {
        return {VelinManager::TextMessage()->IsProhibitPlayerInput(),
                VelinManager::TextMessage()->IsRefuseAutoForwardOnProhibitInput(),
                VRPlatformManager::Trackers()->GetTrackingPermission() ==
                    Platform::VRDefine::HandDeviceTrackingPermission::Any,
                !VRPlatformManager::Instance()->RightHandObject()->Laser()->IsAutoDisappear()};
    }
    // Compares all four fields, so a default Taken stands for a screen that holds nothing.
    bool operator==(const Taken&) const = default;

    bool input = false, autoForward = false, tracking = false, lasers = false;
};

TEST(DebugScreen, HoldsAWaitingLineAgainstClicksAndAutoForward) {
    DebugGame game({.node = TestGame::Evening, .hasDebugTools = true});
    game.Play(FirstLine);
    game.Play("wait: 1\nkey: F4\npress: left\nrelease: left");
    // Automatic forwarding is switched on while the screen is open. After ten seconds the line
    // must still be there, and it may go only when the second F4 has closed the screen.
    VelinManager::Sequence()->SetPlayerForwardMode(Velin::PlayerForwardType::Auto);
    game.Wait(10);
    game.Play(FirstLine);

    game.Play("key: F4\nnot " + std::string(FirstLine));
}

TEST(DebugScreen, GivesBackWhatItTookHoweverItIsClosed) {
    DebugGame game({.scene = "ShowroomFloor", .hasDebugTools = true});
    const auto screen = DebugScreenManager::Instance();
    std::vector<bool> told;
    const auto listening =
        screen->OpenStatusChangedAsObservable().Subscribe([&](bool isOpen) { told.push_back(isOpen); });
    // The later comparisons mean something only if nothing is held at the start.
    ASSERT_EQ(Taken::Now(), Taken());
    EXPECT_FALSE(FindNamed("DebugCard"));

    screen->SetMenuActive(true);
    // Opening twice must not save the state again. The second call would find the locks already
    // set, and closing would then restore them as if they had been there before.
    screen->SetMenuActive(true);
    EXPECT_EQ(Taken::Now(), (Taken{true, true, true, true}));
    screen->SetMenuActive(false);
    EXPECT_EQ(Taken::Now(), Taken());

    VelinManager::TextMessage()->SetIsProhibitPlayerInput(true);  // as a cut scene does
    // The screen is closed already, so it has nothing to give back and must leave alone a lock
    // that somebody else has set since.
    screen->SetMenuActive(false);
    EXPECT_EQ(Taken::Now(), Taken{.input = true});

    screen->SetMenuActive(true);
    // Destroying the open screen has to give back as much as closing it. The input stays locked,
    // because it was locked before this opening.
    Host::DestroyNow(screen->Self());
    EXPECT_EQ(Taken::Now(), Taken{.input = true});
    // The first false is the state at subscription. Then come true and false for the first
    // opening, and true and false for the one that ended in destruction. The repeated calls
    // announce nothing.
    EXPECT_EQ(told, (std::vector{false, true, false, true, false}));

    // The key must not bring a new screen into being after the old one was destroyed.
    game.Play("key: F4");
    EXPECT_FALSE(DebugScreenManager::HasInstance());
}

TEST(DebugScreen, DoesNotBringBackTheLocksOfANodeThatHasEnded) {
    DebugGame game({.node = 143100, .hasDebugTools = true});
    // The lock belongs to the first node and is set before the screen opens, so the screen
    // remembers it as the state to restore.
    VelinManager::TextMessage()->SetIsProhibitPlayerInput(true);
    DebugScreenManager::Instance()->SetMenuActive(true);
    VelinManager::Storyline()->StartStoryline(149600);
    game.Wait(2);
    // The change of node does not loosen the hold of the open screen.
    EXPECT_TRUE(Taken::Now().input);

    DebugScreenManager::Instance()->SetMenuActive(false);
    // The remembered lock was that of the first node. Restoring it here would leave the new node
    // without input.
    EXPECT_FALSE(Taken::Now().input);
}

TEST(DebugScreen, ShowsOneTabAndKeepsItWhileClosed) {
    DebugGame game({.scene = "ShowroomFloor", .hasDebugTools = true});
    game.Play(R"(
        key: F4
        finds: DebugCard/Main
        not finds: DebugCard/Variables
        click: VariablesTab
        key: F4
        key: F4
        finds: DebugCard/Variables
        not finds: DebugCard/Main
    )");
    DebugScreenManager::Instance()->CloseAllTab();
    // The toggle stays on after all tabs are closed, which keeps the choice of the tab.
    EXPECT_TRUE(game.Get<Host::Toggle>("VariablesTab")->IsOn());
}

TEST(DebugScreen, ScrollsAListThatTheLaserDragsWithoutChoosingFromIt) {
    DebugGame game({.scene = "ShowroomFloor", .hasDebugTools = true});
    game.Play(R"(
        key: F4
        click: SequencesTab
        click: Groups/List/1
        point at: Sequences/Nodes
        press: left
        point at: Sequences/Start   # far enough to begin a drag
        point at: SwitchesTab
        release: left
    )");
    // The drag has moved the list. The release happens over another control, so this also covers a
    // drag that ends outside the list.
    EXPECT_LT(game.Get<Host::ScrollArea>("Sequences/Nodes")->Position(), 0.9f);
    EXPECT_EQ(game.TextOf("Sequences/Header"), "");
}

TEST(DebugControls, TellTheIndexThatTheyHaveAtThatMoment) {
    DebugGame game;
    game.Copy("Debug/VariableEntry");
    const auto button = game.Get<BaseVDButtonIndexed>("VariableEntry");
    const auto toggle = game.Copy("Debug/Choice")->Get<BaseVDToggleButtonIndexed>();
    std::vector<int> clicks;
    std::vector<std::pair<int, bool>> states;
    // The stream is fetched before the first click but subscribed to after it, so it must not hold
    // on to a state from the time it was fetched.
    const auto stateStream = toggle->OnValueChangedIndexedAsObservable();
    game.Click("Choice");

    const auto clicking = button->OnClickIndexedAsObservable().Subscribe([&](int index) { clicks.push_back(index); });
    const auto toggling = stateStream.Subscribe([&](std::pair<int, bool> state) { states.push_back(state); });
    // Both indices change after the subscriptions. A stream that had copied the index when it was
    // made would still report the old one.
    button->SetIndex(4);
    toggle->SetIndex(5);
    game.Click("VariableEntry");
    game.Click("Choice");
    EXPECT_EQ(clicks, std::vector{4});
    // The first pair is the current state, handed over at subscription: switched on by the earlier
    // click, with the index 0. The second click switches it off under the new index 5.
    EXPECT_EQ(states, (std::vector<std::pair<int, bool>>{{0, true}, {5, false}}));
}

TEST(DebugLists, YieldAFrameWhenTheirBudgetIsSpentAndStopWhenCancelled) {
    TestWorld world;
    const Host::CancellationSource source;
    int entries = 0;
    Host::Stopwatch::SetNow(0);
    // The clock moves only here, by 0.7 for each entry. With a budget of 2 the third entry reaches
    // 2.1 and ends the first slice, and the next three take the clock from 2.1 to 4.2.
    const auto building =
        BuildListAsync(10, 2, [&](std::size_t) { Host::Stopwatch::SetNow(0.7 * ++entries); }, source.Token());
    // The first slice has run within the call itself, before any frame.
    EXPECT_EQ(entries, 3);
    world.Run();
    EXPECT_EQ(entries, 6);
    source.Cancel();
    world.Run();
    // Four of the ten entries are left unbuilt, and the result reports the cancellation instead of
    // a normal end.
    EXPECT_EQ(entries, 6);
    EXPECT_THROW(building.Result(), Host::CancelledException);
}

TEST(DebugLists, ColourADecadeAlikeAndDarkenWithinIt) {
    // Compared with a tolerance, as the conversion between colour spaces rounds.
    EXPECT_LT(glm::distance(Host::ToHsv(GetColorByIndex(1253, 1000)), {0.25f, 0.25f, 0.82f}), 1e-4f);
    EXPECT_EQ(GetColorByIndex(1253, 0), GetColorByIndex(0, 1000));
}

TEST(PausePanel, ReplacesItsFlagsAndReadsThemAsAMask) {
    DebugGame game;
    const auto first = game.Copy("Debug/Tabs/Pause");
    const auto panel = VDPauseSetting::Instance();
    panel->SetData({{"Menu", 2, true}, {"Fade", 16, false}});
    EXPECT_EQ(VDPauseSetting::Settings().back().Text->Text(), "Fade");
    EXPECT_EQ(panel->GetEnabledFlags(), 2);
    VDPauseSetting::Settings().back().Toggle->SetOn(true);
    // The mask joins the values of the flags that are on: first 2 alone, then 2 + 16 = 18.
    EXPECT_EQ(panel->GetEnabledFlags(), 18);

    panel->SetData({{"Song", 256, true}});
    const auto second = game.Copy("Debug/Tabs/Pause")->Get<VDPauseSetting>();
    EXPECT_EQ(game.NamesBelow("Flags/List").size(), 1);
    // The panel that came first remains the instance while it lives, although a second one now
    // exists.
    EXPECT_EQ(VDPauseSetting::Instance(), panel);

    Host::DestroyNow(first);
    // The second panel does not step into the place of the first, and the flag 256 that was set
    // through the first no longer counts.
    EXPECT_FALSE(VDPauseSetting::HasInstance());
    EXPECT_EQ(second->GetEnabledFlags(), 0);
}

TEST(LanguagePanel, OpensOnTheSelectedLocaleAndSelectsAnother) {
    DebugGame game({.scene = "ShowroomFloor", .language = "ja"});
    const auto locales = game.Copy("Debug/Tabs/Pause")->GetBelow<Host::DropDown>();
    // The index is signed and has to be converted. If nothing were selected, a negative index
    // would become a huge one, and the checked access would throw.
    EXPECT_EQ(locales->Options().at(static_cast<std::size_t>(locales->Index())), "ja");
    locales->SetIndex(0);
    EXPECT_EQ(Host::Localisation::Selected(), Host::Localisation::Locales().front());
}

TEST(DebugStartup, MovesTheToolsBelowTheRigAndOpensTheMenuGate) {
    DebugGame game({.hasDebugTools = true});
    const auto tools = FindNamed("DebugTools");
    EXPECT_EQ(tools->Parent(), VRPlatformManager::Instance()->MyTransform());
    EXPECT_EQ(tools->LocalPosition(), glm::vec3(0));

    VelinManager::Instance()->ForceTitle("ShowroomFloor");  // before the first run has opened the gate
    game.Play("scene: ShowroomFloor\nwait: 1");
    // The reference was taken before the change of scene, so this shows that the same object
    // survived it.
    EXPECT_TRUE(tools);
    EXPECT_FALSE(Host::SceneObject::FindFirst<MenuStopper>()->CheckIsOutGameMenuSilentScenes());
}

TEST(DebugStartup, InertPiecesCanStandInASceneAndOnlyTheSpawnerGoes) {
    DebugGame game;
    for (const std::string_view type :
         {"VelinDebugManager", "PreviewObjectManager", "SimulatedParameterSetup", "SolvaneDebugMenuGenerator",
          "VelinDebugTimeScaleController", "EventDebugDumper", "FNSTimelinePreview", "VDIndigator", "VDButtonIndexed",
          "VDToggleButtonIndexed", "DebugSpawner"}) {
        // The types are looked up by name in the registry, so each name in the list has to be
        // registered there.
        const auto piece = Host::SceneObject::Create("Piece")->Add(*Host::Types().Find(type));
        game.RunFrame();
        // The reference turns false once its component is destroyed. One frame is enough for the
        // spawner to remove itself, and the others must still be there.
        EXPECT_EQ(static_cast<bool>(piece), type != "DebugSpawner") << type;
    }
}

}  // namespace
}  // namespace Fennic::Solvane
