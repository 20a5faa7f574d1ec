// The bare title of the showroom.
#include "TestGame.h"
#include "debug/tools/TitleTest.h"
#include "engine/core/hub/VelinScreenController.h"
#include "engine/state/VelinStateController.h"
#include "foundation/data/ColorDefine.h"
#include "platform/VRPlatformManager.h"
#include "platform/laser/LaserController.h"
#include "platform/tracking/HandTracker.h"

namespace Fennic::Solvane {
namespace {

using Velin::VelinManager;

TEST(TitleTest, TakesOnlyTheFirstWayOutAndLeavesNoFadeBehind) {
    const TestContent saves{};
    TestGame game(saves.Folder(), {.scene = "ShowroomTitle"});
    const auto title = Host::SceneObject::FindFirst<TitleTest>();
    title->OpenNextScene("ShowroomLanguages");
    // This second way out is asked for before a frame has run, so the first is still pending. The
    // script checks the scene again at its end, in case the new game should start late.
    title->StartNewGame();
    game.Play(R"(
        scene: ShowroomLanguages
        not view is: faded
        not hears: BGM_title
        click: ClearAway
        not finds: Crate
        scene: ShowroomLanguages
    )");
}

TEST(TitleTest, GivesTheLasersBackWhenAnotherSceneReplacesIt) {
    const TestContent saves{};
    TestGame game(saves.Folder(), {.scene = "ShowroomTitle"});
    // The laser belongs to the platform's hand object and outlives the title, so a setting left
    // behind would reach the next scene.
    const auto laser = Platform::VRPlatformManager::Instance()->RightHandObject()->Laser();
    game.Play("scene: ShowroomTitle\nwait: 1");
    EXPECT_FALSE(laser->IsAutoDisappear());
    VelinManager::Instance()->ForceTitle("ShowroomFloor");
    game.Play("scene: ShowroomFloor\nwait: 1");
    EXPECT_TRUE(laser->IsAutoDisappear());
}

TEST(TitleTest, FadesInAfterAStoryThatHasEndedInBlack) {
    const TestContent saves{};
    TestGame game(saves.Folder(), {.scene = "ShowroomFloor", .hasHeadset = true});
    VelinManager::States()->SetGlobalSwitch(10010, true);
    VelinManager::Instance()->ForceTitle("ShowroomTitle");
    // The screen turns black after the title was requested but before a frame runs, so the title
    // begins under a fade it did not start. The script then has to hear the music and get from the
    // button to node 100.
    VelinManager::Screen()->SetFadeColorSequenceBlink(ColorDefine::Black);
    game.Play(R"(
        scene: ShowroomTitle
        hears: Neutral              # the music after the first ending
        click: StartButton
        node: 100
    )");
}

}  // namespace
}  // namespace Fennic::Solvane
