/*
 * Plays the evening with short scripts and direct calls to the engine, and checks what is saved,
 * heard, thrown, grasped and allocated. Each test has its own folder for saves, declared before
 * the game so that it outlives it. Where a save has to survive, the first game lives in an inner
 * block, and a second one starts on the same folder after it is closed. The scripts for walking in
 * and taking the moon are shared, and the second relies on the player having walked in.
 */
#include "CountAllocations.h"
#include "TestGame.h"
#include "app/playthrough/Words.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/hub/ParamStartGame.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/entities/VelinObjectController.h"
#include "engine/player/EntityPlayer.h"
#include "engine/state/StorylineController.h"
#include "engine/state/VelinStateController.h"
#include "host/content/Scenes.h"
#include "host/interaction/Interactable.h"
#include "host/sound/SoundSystem.h"
#include "platform/VRPlatformManager.h"
#include "platform/tracking/BaseTracker.h"
#include "sound/library/SoundManager.h"
#include "sound/library/SoundTracking.h"

namespace Fennic::Solvane::Evening {
namespace {

using FNSound::SoundManager;

const std::string WalkIn = R"(
    wait: 2
    look at: Cradle
    walk: 4.4
)";

// The button stays pressed at the end, so the moon remains in the hand until a script says
// "release: right".
const std::string TakeTheMoon = R"(
    point at: Moon
    press: right
    holds: RightHand Moon
    wait: 0.5
)";

// Looks the moon up by name at each call, so that no test has to keep a reference across a change
// of scene.
Host::Ref<Host::Interactable> Moon() {
    return FindNamed("Moon")->Self()->Get<Host::Interactable>();
}

glm::vec3 HeadPosition() {
    return Platform::VRPlatformManager::Instance()->HeadObject()->Place()->Position();
}

TEST(Evening, CountsHoweverSoonTheGameIsClosedAfterIt) {
    const TestContent saves{};
    {
        TestGame inAHurry(saves.Folder());
        inAHurry.Play("variable: 110100 = 1");
        // Nothing is played or waited for after this call. The end of the block closes the game,
        // and the next one must still find itself at node 1102.
        Velin::VelinManager::Storyline()->EndCurrentStoryline(0);
    }
    TestGame(saves.Folder(), {}).Play("play: title/continue.txt\nnode: 1102\nvariable: 110100 = 1");
}

TEST(Evening, GoesOnAsItWasSaved) {
    constexpr int SaidGoodNight = 110101;
    const TestContent saves{};
    {
        TestGame first(saves.Folder());
        first.Play(TestGame::Shipped("chapters/evening/playthrough.txt", "click: GoodNight"));
        Velin::VelinManager::States()->SetFileSwitch(SaidGoodNight, true);
        // The save is started without waiting for it, and the game is closed right after.
        Velin::VelinManager::States()->AutoSaveAsync().Forget();
    }
    // The switch for the good night is in the save, yet it must not end the evening by itself: the
    // scene is still the same after the wait, and only a new click leads to node 1102.
    TestGame(saves.Folder(), {}).Play(R"(
        play: title/continue.txt
        scene: AdvHomeLivingDay
        node: 1101
        line: The moon is still in its bowl. Stay as long as you like.
        holds: Hold Moon
        variable: 110100 = 2
        finds: GoodNight
        wait: 3
        scene: AdvHomeLivingDay     # it waits for a new good night
        click: GoodNight
        node: 1102
    )");
}

TEST(Evening, BeginsAnewWithANewGame) {
    const TestContent saves{};
    TestGame game(saves.Folder());
    game.Play(TestGame::Shipped("chapters/evening/playthrough.txt") + "play: chapters/street/arrival.txt");
    // The new game begins in the running program, after the evening has been played and the street
    // reached. The variable must be back at 1 in spite of that.
    Velin::VelinManager::Instance()->StartVelinGame({.Type = Velin::ParamStartGame::GameLoadType::NewGame});
    game.Play(R"(
        play: chapters/light_path/playthrough.txt
        play: chapters/prologue/playthrough.txt
        line: Good evening. How kind of you to come.
        sees line: Tea or cocoa? Point at a pot on the table, and click.
        variable: 110100 = 1
    )");
}

TEST(Evening, SoundsFollowThePlayer) {
    const TestContent saves{};
    TestGame game(saves.Folder());
    int steps = 0;
    // Listens before the walk begins, so that no step is missed.
    const auto listening = SoundManager::Tracking()->FootStepAsObservable().Subscribe([&] { ++steps; });
    game.Play(WalkIn);
    EXPECT_GE(steps, 1);
    EXPECT_EQ(SoundManager::Instance()->SnapShotName(), "Room");
    EXPECT_NEAR(SoundManager::Instance()->Place()->Child("Rig")->Position().z, HeadPosition().z, 0.05);
}

TEST(Evening, WhatIsLetGoInATurnFlies) {
    const TestContent saves{};
    TestGame game(saves.Folder());
    game.Play(WalkIn + TakeTheMoon);
    const glm::vec3 before = Moon()->Place()->Position();
    // The release follows the turn without a pause, so the moon has to take its speed from the
    // turn.
    game.Play(R"(
        turn: 90 0.2
        release: right
        wait: 1
    )");
    EXPECT_GT(glm::distance(Moon()->Place()->Position(), before), 1);
}

TEST(Evening, QuietFramesAllocateNothing) {
    const TestContent saves{};
    TestGame game(saves.Folder());
    // All four are played in the same game and build on each other: the moon can only be taken
    // because the second has led the player in.
    const std::pair<const char*, std::string> rests[] = {
        {"on the terrace", ""},
        {"in the music", WalkIn},
        {"with the laser on a button", "point at: LampSwitch"},
        {"with the moon in his hand", TakeTheMoon},
    };
    for (const auto& [where, way] : rests) {
        // The long wait lets everything that the way has set in motion come to rest before
        // allocations are counted.
        game.Play(way + "\nwait: 10");
        Host::SoundSystem::Running().SetPulled(true);  // long recordings are read by a thread, as for players
        EXPECT_EQ(AllocationsOf([&] { game.Wait(5); }), 0) << where;
        Host::SoundSystem::Running().SetPulled(false);
    }
}

TEST(Evening, HandsTakeThingsInAHeadset) {
    const TestContent saves{};
    TestGame game(saves.Folder(), {.node = TestGame::Evening, .hasHeadset = true});
    game.Wait(2);  // until the moon lies still
    const glm::vec3 moon = Moon()->Place()->Position();
    // The player stands half a metre from the moon and is not turned. The next step needs this, as
    // it adds a distance in the world to a position of the headset, which only fits while the axes
    // of both are parallel.
    Velin::VelinManager::Objects()->Player()->MoveToPositionRotation({moon.x, 0, moon.z - 0.5f}, {1, 0, 0, 0});
    auto& headset = *Host::SimulatedHeadset::Current();
    // With the head at (0, 1.6, 0) for the headset and at (2, 1.6, 3) in the world, a moon at (2,
    // 1, 3.5) puts the grip at (0, 1, 0.5).
    headset.right.grip.position = headset.head.position + moon - HeadPosition();
    // The hand needs some frames to arrive at the moon before it closes.
    game.Wait(0.2);
    headset.right.gripValue = 1;
    game.Wait(0.3);
    EXPECT_TRUE(Moon()->IsSelected());
}

TEST(Evening, BeginsInAnySceneThatThereIs) {
    const TestContent saves{};
    TestGame(saves.Folder(), {.scene = "AdvHomeLivingDay_sound"}).Play("finds: Living\nnot finds: Guide");
}

TEST(Evening, NobodyFallsWhileTheRoomIsChanged) {
    const TestContent saves{};
    TestGame game(saves.Folder());
    // Held to the end of the test, so the program counts as busy while the active scene is taken
    // away. The head must stay at its height of 1.6 all the same.
    const auto changing = Velin::VelinManager::Busy()->CreateToken(Velin::BusyPriorityType::MinorRoutine, nullptr);
    Host::Scenes::UnloadAsync(Host::Scenes::Active()).Forget();
    game.Wait(1);
    EXPECT_NEAR(HeadPosition().y, 1.6, 0.01);
}

}  // namespace
}  // namespace Fennic::Solvane::Evening
