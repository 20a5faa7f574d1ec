/*
 * Moves a player between two small scenes, Hall and Cellar, and checks the place of arrival, the
 * darkness of the screen and whether an auto-save exists. Game starts a node in Hall and waits
 * until nothing is busy and the screen is clear, so each test begins from a settled state without
 * a save. From there the tests play transitions, break them off by cancelling or skipping, or
 * store a place and recall it later. A stored place holds back auto-saving until it is recalled,
 * which several tests depend on.
 */
#include "engine/commands/CommandRig.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/state/StateLocation.h"

namespace Fennic::Velin {
namespace {

/// An event scene whose spawn points 0 and 1 lie at x and x + 1.
std::string Room(int x) {
    return Descriptor("SceneDescriptorEvent", R"("m_playerSpawns": ["#a", "#b"])") +
           fmt::format(R"(, {{"$id": "a", "$position": [{}, 0, 0]}}, {{"$id": "b", "$position": [{}, 0, 0]}})", x,
                       x + 1);
}

// Without arguments the trip leads to the second spawn point of Cellar, at x = 11.
std::string ToCellar(std::string_view fields = R"("IndexSpawn": 1)") {
    return Command("CommandSceneTransition", fmt::format(R"("TargetNameScene": "Cellar", {})", fields));
}

/// A game whose one node has begun in the hall, and has not been saved.
struct Game : CommandRig {
    Game()
        : CommandRig({.scenes = {{"Hall", Room(1)}, {"Cellar", Room(10)}},
                      .nodes = R"({"SequenceIndex": 1, "StoryProcessMode": "SceneBased", "TargetScene": "Hall"})"}) {
        SceneRig::StartNode(1);
        WaitUntilAtRest();
    }

    void WaitUntilAtRest() {
        // Work that was just requested may not count as busy yet, so two frames pass before the
        // state is polled. Otherwise the wait could end before anything had begun.
        Frames(2);
        EXPECT_TRUE(WaitFor([] { return !VelinManager::Busy()->IsAnyBusy() && Darkness() == 0; }));
    }

    /// Goes to the title, and on from the auto-save.
    void Continue() {
        Finish(VelinManager::Instance()->ForceTitleAsync({}, {}));
        VelinManager::Instance()->StartVelinGame({ParamStartGame::GameLoadType::Continue});
        // The title may itself be at rest, so the scene has to change before WaitUntilAtRest means
        // anything.
        EXPECT_TRUE(WaitFor([] { return Scene() != "Title"; }));
        WaitUntilAtRest();
    }

    static bool IsSaved() { return VelinManager::States()->IsAutoSaveAvailable(); }
    static std::string Scene() { return Host::Scenes::Active().Name(); }
};

// One way of travelling and what it should lead to. isSavedBefore is compared once Hall is gone
// but the command still runs, isSavedAfter when the command has finished.
struct Trip {
    const char* name;
    const char* fields;
    glm::vec3 arrival;
    bool isSavedBefore;
    bool isSavedAfter;
};

void PrintTo(const Trip& trip, std::ostream* out) {
    *out << trip.name;
}

struct Transitions : testing::TestWithParam<Trip> {};

TEST_P(Transitions, ArriveInTheDarkWhereAContinuedGameBegins) {
    const auto& [name, fields, arrival, isSavedBefore, isSavedAfter] = GetParam();
    Game game;
    const auto playing = game.Play({ToCellar(fields)});
    // Hall disappearing marks the middle of the transition: the screen must be fully dark, and a
    // save made before the trip must already exist.
    ASSERT_TRUE(game.WaitFor([] { return !Host::Scenes::Find("Hall").IsValid(); }));
    EXPECT_EQ(game.Darkness(), 1);
    EXPECT_EQ(game.IsSaved(), isSavedBefore);
    game.Finish(playing);
    EXPECT_EQ(game.Scene(), "Cellar");
    EXPECT_TRUE(IsNear(game.Feet(), arrival, 0.1f));
    EXPECT_TRUE(IsNear(game.Player().Place()->Forward(), {0, 0, 1}));
    EXPECT_EQ(game.Darkness(), 0);
    ASSERT_EQ(game.IsSaved(), isSavedAfter);
    // Without a save there is nothing to continue from. With one, the continued game must put the
    // player at the arrival point, not back in Hall.
    if (isSavedAfter) {
        game.Continue();
        EXPECT_EQ(game.Scene(), "Cellar");
        EXPECT_TRUE(IsNear(game.Feet(), arrival, 0.1f));
    }
}

// Index 1 in Cellar gives x = 10 + 1 = 11. Index -1 makes the command use its own SpawnPosition,
// here (3, 0, 4). Index 9 is beyond the two spawn points, and the player lands at the origin. The
// first case names no save mode, so it also covers the default, which saves before the trip.
INSTANTIATE_TEST_SUITE_P(
    SaveModes, Transitions,
    testing::Values(
        Trip{"SavedBefore", R"("IndexSpawn": 1)", {11, 0, 0}, true, true},
        Trip{"SavedAfter",
             R"("IndexSpawn": -1, "SpawnPosition": [3, 0, 4], "AutoSaveBeforeTransition": "SaveAfterLoad")",
             {3, 0, 4},
             false,
             true},
        Trip{"NotSaved", R"("IndexSpawn": 9, "AutoSaveBeforeTransition": "Ignore")", {0, 0, 0}, false, false}),
    testing::PrintToStringParamName());

TEST(TransitionCommands, AnUnknownSceneOrACancelledFadeLeavesSceneAndSaveAlone) {
    Game game;
    // Slot 0 is the one a recall without TargetIndex reads, so this makes the recall fail over the
    // same unknown scene as the direct transition.
    const auto gone = std::make_shared<StateLocation>();
    gone->VelinSceneName = "Attic";
    VelinManager::States()->SetFileSavedLocation(0, gone);
    for (const auto& command :
         {Command("CommandSceneTransition", R"("TargetNameScene": "Attic")"), Command("CommandRecallTmpSpawnPoint")}) {
        EXPECT_TRUE(game.FailureOf(game.Play({command})).contains("unknown scene \"Attic\""));
        game.Wait(0.25);
        EXPECT_EQ(game.Darkness(), 0);
    }
    const Host::CancellationSource cancel;
    const auto cancelled = game.Play({ToCellar()}, {}, cancel.Token());
    // Leaves time for the fade to begin, while Hall is still the active scene. The cancellation
    // therefore has to undo the darkness without any change of scene.
    game.Wait(0.5);
    cancel.Cancel();
    EXPECT_THROW(game.Finish(cancelled), Host::CancelledException);
    game.Wait(0.25);
    EXPECT_EQ(game.Scene(), "Hall");
    EXPECT_FALSE(game.IsSaved());
    EXPECT_EQ(game.Darkness(), 0);
}

TEST(TransitionCommands, ASkipThatBeginsDuringTheLoadEndsWithAClearScreen) {
    Game game;
    const auto playing = game.Play({ToCellar()});
    ASSERT_TRUE(game.WaitFor([] { return !Host::Scenes::Find("Hall").IsValid(); }));
    VelinManager::Sequence()->SetPlayerForwardMode(PlayerForwardType::FastForward);
    game.Finish(playing);
    EXPECT_TRUE(VelinManager::Sequence()->IsAnySkip());
    EXPECT_EQ(game.Darkness(), 0);
}

TEST(TransitionCommands, ASkipThatCutsTheFadeBackShortEndsWithAClearScreen) {
    Game game;
    const auto playing = game.Play({ToCellar()});
    // Both conditions are needed: the screen is also lighter than 0.9 before the trip has darkened
    // it, and only the missing Hall tells that this is the fade back.
    ASSERT_TRUE(game.WaitFor([&] { return !Host::Scenes::Find("Hall").IsValid() && game.Darkness() < 0.9f; }));
    VelinManager::Sequence()->SetPlayerForwardMode(PlayerForwardType::FastForward);
    game.Frames(2);
    EXPECT_TRUE(playing.IsDone());
    EXPECT_EQ(game.Darkness(), 0);
}

TEST(TransitionCommands, NothingIsSavedBetweenStoringAPlaceAndRecallingIt) {
    Game game;
    const auto& states = VelinManager::States();
    game.Player().MoveToPositionRotation({2, 0, 5}, Host::NoRotation);
    // The place in Hall goes into slot 5 before the trip. The trip would save by default, but the
    // stored place prevents it.
    game.Finish(game.Play({Command("CommandSetTmpSpawnPoint", R"("IndexSpawn": 5)"), ToCellar()}));
    // Locks and unlocks under a key of the test's own. Giving back this lock must not lift the one
    // that the stored place holds.
    states->LockAutoSave(&game.Player());
    states->UnlockAutoSave(&game.Player());
    // Slot 6 is empty, so the recall is done at once, moves nobody and leaves the lock in place;
    // the auto-save requested next still writes nothing.
    EXPECT_TRUE(game.Play({Command("CommandRecallTmpSpawnPoint", R"("TargetIndex": 6)")}).IsDone());
    game.Finish(states->AutoSaveAsync());
    EXPECT_EQ(game.Scene(), "Cellar");
    EXPECT_FALSE(game.IsSaved());

    // Recalling the filled slot returns to Hall, lifts the lock and leaves a save behind.
    game.Finish(game.Play({Command("CommandRecallTmpSpawnPoint", R"("TargetIndex": 5)")}));
    EXPECT_EQ(game.Scene(), "Hall");
    EXPECT_TRUE(IsNear(game.Feet(), {2, 0, 5}, 0.1f));
    EXPECT_TRUE(game.IsSaved());
    EXPECT_FALSE(states->IsAutoSaveDisabled());
}

TEST(TransitionCommands, ARecallWithinTheSceneRestoresThePoseAndTheHeadingOfTheGaze) {
    Game game;
    // Held across the recalls; it should still be valid at the end, as a recall within the scene
    // must not load Hall anew.
    const auto hall = SceneRig::DescriptorOf("Hall");
    for (const float pitch : {60.0f, 90.0f}) {
        game.headset->head.rotation = Host::EulerRotation({pitch, 30, 0});
        game.Frames(2);
        const glm::vec3 stood = game.Feet();
        // At a pitch of 60 the gaze still has a heading, the yaw of 30. At 90 it runs straight
        // along the vertical and has none, so the player's own rotation is expected instead.
        const glm::quat expected =
            pitch < 90 ? Host::AxisRotation(30, Host::Axis::Up) : game.Player().Place()->Rotation();
        game.Finish(game.Play({Command("CommandSetTmpSpawnPoint", R"("MemoryRotationOption": "ViewRotation",
            "UseDescriptorSpawnIndex": true, "TargetDescriptorSpawnIndex": 1)")}));
        EXPECT_LT(Host::Angle(VelinManager::States()->GetFileSavedLocation(0)->SpawnRotation, expected), 0.1f);

        // Moves the player away, so that the recall has a distance to bring them back.
        game.Player().MoveToPositionRotation({7, 0, 7}, Host::NoRotation);
        game.Finish(game.Play(
            {Command("CommandRecallTmpSpawnPoint", R"("IgnoreSceneTransition": true, "UseAutoFade": false)")}));
        EXPECT_TRUE(IsNear(game.Feet(), stood, 0.1f));
        EXPECT_TRUE(hall);
    }
}

TEST(TransitionCommands, NoPlaceIsStoredWithoutACurrentScene) {
    CommandRig rig;
    for (const char* scene : {"Rig", "Blank"}) {
        SCOPED_TRACE(scene);
        // A message from the first turn would otherwise satisfy the second turn's check.
        rig.log.clear();
        VelinManager::Scenes()->SetActiveScene(scene);
        rig.Finish(rig.Play({Command("CommandSetTmpSpawnPoint")}));
        EXPECT_TRUE(rig.HasLogged("no current scene"));
        EXPECT_FALSE(VelinManager::States()->GetFileSavedLocation(0));
        EXPECT_FALSE(VelinManager::States()->IsAutoSaveDisabled());
    }
}

TEST(TransitionCommands, TheReturnToTheTitleSavesUnlessAPlaceIsStored) {
    Game game;
    // The stored place comes first because the save made in the other turn would remain and spoil
    // a check for no save. The second turn also shows that the lock does not outlast the game that
    // took it.
    for (const bool isStored : {true, false}) {
        // The return to the title ends the sequence that asked for it, so the test drops the task
        // and waits for the scene instead.
        game.Play({Command(isStored ? "CommandSetTmpSpawnPoint" : "CommandNote"), Command("CommandForceReturnTitle")})
            .Forget();
        EXPECT_TRUE(game.WaitFor([&] { return game.Scene() == "Title"; }));
        EXPECT_EQ(game.IsSaved(), !isStored);
        game.WaitUntilAtRest();
        SceneRig::StartNode(1);
        game.WaitUntilAtRest();
    }
}

}  // namespace
}  // namespace Fennic::Velin
