/*
 * Checks guards in a running stealth scene: how sight, noise and damage change their awareness,
 * how they shoot, walk and carry out tasks, and how small helpers adjust their bodies. StealthRig
 * supplies the guard, the player and a wall that the tests switch off to let them see each other.
 * Awareness changes and shots are noted as words, and Told returns those since its last call, so
 * its result may also be dropped to clear the record. The times waited lie just before and just
 * after an expected change and so bracket it.
 */
#include "CountAllocations.h"
#include "StealthRig.h"
#include "game/stealth_npc/stealth/guards/BodyAdjusters.h"
#include "game/stealth_npc/stealth/guards/EnemyTasks.h"
#include "game/stealth_npc/stealth/senses/EnemyAttack.h"
#include "game/stealth_npc/stealth/ways/StealthPathFinder.h"
#include "game/stealth_npc/stealth/ways/StealthPathPointContainer.h"
#include "host/animation/states/StateAnimator.h"
#include "host/picture/visuals/SkinVisual.h"

namespace Fennic::Solvane::Stealth {
namespace {

using enum LevelAwarenessType;

// Both references are resolved by id, so a scene with this task also needs Round and a guard with
// the id "guard".
constexpr const char* Patrol = R"({"$type": "PatrolTaskComponent", "m_targetEnemy": "#guard", "m_setAsDefault": true,
                                   "m_priority": 1, "m_pathPointContainer": "#round", "m_timeNextRandomWalk": 0.2})";
// The middle point is inactive; the tests wait for the other two.
constexpr const char* Round = R"({"$id": "round", "$components": [{"$type": "StealthPathPointContainer"}],
    "$children": [{"$position": [4, 0, 7]}, {"$position": [0, 0, 0], "$active": false}, {"$position": [-1, 0, 11.5]}]})";

TEST(Guard, ChangesHisLevelByWhatHappensToHim) {
    StealthRig rig(Listed(Watchman({0, 0, 6}, 180), Wall(2)));
    rig.NoteLevels();
    StealthEnemy& guard = rig.Guard();
    // Without this he would warm up and shoot during the cases that let him see the player.
    guard.SetIsShootAllowed(false);
    const auto wall = rig.Named("Wall").Self();
    // Half a metre towards the player from wherever he stands now, so it is heard nearby even
    // after he has moved.
    const auto noise = [&] { rig.MakeNoise(guard.Position() + glm::vec3(0, 0, -0.5f)); };
    // Four frames of free sight, then four behind the wall again, so that a case ends with the
    // player hidden.
    const auto glimpse = [&] { wall->SetActive(false), rig.Frames(4), wall->SetActive(true), rig.Frames(4); };
    // The inner function outlives this call, so it copies the seconds; the rig lives as long as
    // the test and may be referred to.
    const auto wait = [&](double seconds) { return [&rig, seconds] { rig.Wait(seconds); }; };
    struct Case {
        LevelAwarenessType before;
        std::vector<std::function<void()>> deeds;
        LevelAwarenessType after;
        const char* events;
    };
    // A noise stuns him for less than 1.1 s: a second one within that time isn't told again, one
    // after it is. A guard on Attack becomes Distract instead, misses a glimpse meanwhile, and
    // falls to Look without a further event. Forced ignores noise and sight. Two hits in a row
    // tell "Missed" once, and he then no longer reacts. Look gives way to Missed between 2.8 and
    // 3.2 s.
    const Case cases[] = {
        {Missed, {glimpse}, Attack, "Attack"},
        {Wander, {noise}, Look, "Look"},
        {Missed, {noise, noise}, Look, "Look"},  // the second comes during his stun
        {Missed, {noise, wait(1.1), noise}, Look, "Look Look"},
        {Look, {glimpse}, Attack, "Attack"},
        {Attack, {noise, glimpse}, Distract, "Distract"},
        {Attack, {noise, wait(1.1)}, Look, "Distract"},
        {Forced, {noise, glimpse}, Forced, ""},
        {Attack, {[&] { guard.Damage(1), guard.Damage(1); }, noise, glimpse}, Missed, "Missed"},
        {Look, {wait(2.8)}, Look, ""},
        {Look, {wait(3.2)}, Missed, "Missed"},
    };
    rig.Start();
    for (const Case& each : cases) {
        // The guard is shared by all cases, so he is revived and given his first level; Told then
        // drops the events this caused.
        guard.Respawn();
        guard.SetTargetAware(guard.Position() + glm::vec3(0, 0, -0.5f), each.before, false);
        rig.Told();
        std::ranges::for_each(each.deeds, [](const auto& deed) { deed(); });
        EXPECT_EQ(std::pair(guard.CurrentAwareness(), rig.Told()), std::pair(each.after, std::string(each.events)))
            << "case " << &each - cases;
    }
}

TEST(Guard, ShootsAfterWarmingUpAndTracksACrouchingPlayerForLess) {
    for (const bool isCrouching : {false, true}) {
        StealthRig rig(Listed(Watchman({0, 0, 6}, 180), Wall(2)));
        StealthEnemy& guard = rig.Guard();
        rig.Note(guard.OnPreAttackAsObservable(), "aims");
        rig.Note(guard.OnAttackAsObservable(), "shoots");
        const auto wall = rig.Named("Wall").Self();
        // The player crouches while the wall still hides him, so the guard never sees him standing
        // in that round.
        rig.Play(isCrouching ? "crouch:\nwait: 0.5" : "wait: 0");
        wall->SetActive(false);
        rig.Start();
        // He has to stay where he is, or the later distances and lines of sight would shift.
        guard.SetIsMoveAllowed(false);
        rig.Wait(1.4);
        // The shot falls between 1.4 and 1.6 s after the start, and the warning comes before that.
        EXPECT_EQ(rig.Told(), "aims");
        rig.Wait(0.2);
        EXPECT_EQ(rig.Told(), "shoots");

        wall->SetActive(true);
        rig.Wait(2.5);
        EXPECT_EQ(rig.Told(), "") << "Not through a wall.";
        rig.Play("walk: 0.4");
        // How far the remembered position lags behind the player after he walked 0.4 s out of
        // sight. It still follows one who stands, within 0.15 m, but no longer one who crouches.
        const float behind =
            std::abs(guard.PositionLastAware().z - rig.The<StealthPlayer>()->TransformCenter()->Position().z);
        EXPECT_EQ(behind > 0.15f, isCrouching) << behind;

        rig.MakeNoise({1, 0, 5});
        wall->SetActive(false);
        rig.Wait(0.9);
        EXPECT_EQ(rig.Told(), "") << "Not while he is distracted.";
    }
}

TEST(Guard, BeginsARetryCalmAndSeesExactlyWhatIsBeforeHim) {
    StealthRig rig(Listed(Watchman({0, 0, 6}, 180), Wall(2)));
    StealthEnemy& guard = rig.Guard();
    rig.Note(guard.OnAttackAsObservable(), "shoots");
    rig.Note(guard.OnDamagedAsObservable(), "groans");
    const auto wall = rig.Named("Wall").Self();
    wall->SetActive(false);
    rig.Frames(4);
    rig.Start();
    EXPECT_EQ(guard.CurrentAwareness(), Attack) << "The player stood before him at the start.";
    // 1.2 s is warm-up without a shot yet. If the retry kept that progress or the old level, the
    // checks below would fail.
    rig.Wait(1.2);
    rig.Run().ForceFailStealth();

    wall->SetActive(true);
    rig.Frames(4);
    rig.Start();
    rig.Wait(2);
    EXPECT_EQ(guard.CurrentAwareness(), Missed);
    EXPECT_LT(glm::distance(guard.Position(), {0, 0, 6}), 0.05f);

    wall->SetActive(false);
    rig.Wait(1);
    guard.Die();
    // A hit after death must not give a "groans".
    guard.Damage(1);
    const glm::vec3 grave = guard.Position();
    rig.Wait(3);
    // Told wasn't read before, so this covers both runs: no shot and no groan at any time.
    EXPECT_EQ(rig.Told(), "");
    EXPECT_EQ(guard.Position(), grave);
}

TEST(Guard, StopsWalkingWhenHeIsNoLongerActive) {
    StealthRig rig(Watchman({0, 0, 6}, 0));
    // Two ways to stop him: switching off the guard alone, or failing the whole run.
    const std::function<void()> ends[] = {[&] { rig.Guard().SetActive(false); }, [&] { rig.Run().ForceFailStealth(); }};
    for (const auto& end : ends) {
        // After the first round the guard is inactive and nothing here switches him on, so the new
        // run has to bring him back, or the check for "Walk" fails.
        rig.Run().ForceStartStealth();
        // The target is more than 8 m away, so he is still on his way after 2 s.
        rig.Guard().SetTargetAware({-1, 0, 14}, Wander, false);
        rig.Wait(2);
        const auto animator = rig.The<Host::StateAnimator>("Watchman/Model");
        EXPECT_TRUE(animator->Current().Is("Walk"));
        end();
        const glm::vec3 place = rig.Guard().Position();
        rig.Wait(1);
        EXPECT_LT(glm::distance(rig.Guard().Position(), place), 0.05f);
        EXPECT_TRUE(animator->Current().Is("Stand"));
        rig.Run().ForceFailStealth();
    }
}

TEST(Guard, NoticesWhoStandsBeforeHimWhenHeIsActivated) {
    StealthRig rig(Listed(Watchman({0, 0, 6}, 180), Wall(2)));
    rig.Start();
    rig.Guard().SetActive(false);
    rig.Named("Wall").Self()->SetActive(false);
    rig.Frames(4);
    // While inactive he doesn't notice that the wall is gone.
    EXPECT_EQ(rig.Guard().CurrentAwareness(), Missed);
    rig.Guard().SetActive(true);
    // One frame is enough: he must look at once on activation and not wait for the player to step
    // into view anew.
    rig.Frames(1);
    EXPECT_EQ(rig.Guard().CurrentAwareness(), Attack);
}

TEST(Guard, InSimpleModeOnlyRunsToWhatHeIsGiven) {
    StealthRig rig(Watchman({0, 0, 6}, 180));
    rig.Guard().SetIsSimpleMode(true);
    rig.Start();
    // The same kind of noise makes a guard in normal mode look; here his level must stay Missed.
    rig.MakeNoise({1, 0, 5});
    rig.Wait(1);
    EXPECT_EQ(rig.Guard().CurrentAwareness(), Missed);
    rig.Guard().SetTargetAware(rig.Named("East"), Wander, false);
    rig.Wait(3);
    EXPECT_LT(glm::distance(rig.Guard().Position(), {4, 0, 7}), 1);
}

TEST(Tasks, AForcedOneBreaksIntoAPatrolAndHandsBack) {
    StealthRig rig(Listed(Watchman({4, 0, 7}, 0, Listed(Patrol, R"({"$type": "DestructTaskComponent",
                              "m_targetEnemy": "#guard", "m_target": "#barrel", "m_forceActionMode": true})")),
                          Round, Wall(2), R"({"$id": "barrel", "$position": [3, 1, 13],
                              "$components": [{"$type": "EnemyDestructTarget", "m_health": 2}, {"$type": "Collider"}]})"));
    StealthEnemy& guard = rig.Guard();
    // Runs the game until he is close to the point, so the order of the calls below is the order
    // of his round.
    const auto reaches = [&](const glm::vec3& point) { rig.RunUntil([&] { return guard.IsPositionInClose(point); }); };
    rig.Start();
    // He starts on (4, 0, 7), so waiting for the far point first proves that he really set out.
    reaches({-1, 0, 11.5f});
    reaches({4, 0, 7});

    rig.The<DestructTaskComponent>()->SetTask();
    rig.Play("guard: Watchman Forced");
    rig.RunUntil([&] { return rig.The<EnemyDestructTarget>()->IsDestructed(); });
    // Wander is his level on patrol, so its return shows that the forced task has let go of him.
    rig.RunUntil([&] { return guard.CurrentAwareness() == Wander; });
    reaches({4, 0, 7});
}

TEST(Tasks, AQuietPatrolAllocatesNothing) {
    StealthRig rig(Listed(Watchman({4, 0, 7}, 0, Patrol), Round, Wall(2)));
    rig.The<Host::StateAnimator>("Watchman/Model")
        ->SetEnabled(false);  // an animator allocates when it changes its state
    rig.Start();
    // The first 20 s aren't measured, so the patrol may allocate while it gets going; the 16 s
    // after them must cost nothing.
    rig.Wait(20);
    EXPECT_EQ(AllocationsOf([&] { rig.Wait(16); }), 0);
}

TEST(Tasks, AnAlarmStopsALookLoop) {
    StealthRig rig(Listed(Watchman({-1, 0, 9}, 0, R"({"$type": "LookLoopTaskComponent", "m_targetEnemy": "#guard",
        "m_setAsDefault": true, "m_parameters": {"Stands": [{"StandTransform": "#south"}, {"StandTransform": "#north",
            "ParamLooks": [{"LookTransform": "#east", "MaxTimeWait": 2}, {"LookTransform": "#south", "MaxTimeWait": 2}]}]}})"),
                          Wall(2)));
    StealthEnemy& guard = rig.Guard();
    // Waits until he faces the named place within 3 degrees, and checks that he does so from the
    // north stand, not in passing elsewhere.
    const auto looksAt = [&](std::string_view name) {
        rig.RunUntil(
            [&] { return Host::Angle(guard.Place()->Forward(), rig.Named(name).Position() - guard.Position()) < 3; });
        EXPECT_TRUE(guard.IsPositionInClose(rig.Named("North").Position())) << name;
    };
    rig.Start();
    for (const char* name : {"East", "South", "East"}) {
        looksAt(name);
    }
    // The noise draws him off his stand to its place; afterwards the loop must take him back to
    // the north and go on.
    rig.MakeNoise({-4, 0, 12});
    rig.RunUntil([&] { return guard.IsPositionInClose({-4, 0, 12}); });
    looksAt("East");
}

TEST(Tasks, ThatAreEmptyAndTablesWithGapsDoNothing) {
    StealthRig rig(Listed(Watchman({0, 0, 9}, 0), R"({"$components": [{"$type": "StealthPathPointContainer"}]},
        {"$name": "Lost", "$components": [{"$type": "StealthPathFinder", "m_path": "Yard/Paths"}]})"));
    rig.Start();
    // No points, no stands, a stand without looks at his own place, and no target. None of them
    // may move him or fail.
    const std::shared_ptr<IEnemyTask> tasks[] = {
        std::make_shared<EnemyTaskPatrol>(0, rig.The<StealthPathPointContainer>()),
        std::make_shared<EnemyTaskLookLoop>(0, EnemyTaskLookLoop::ParamLookLoop{}),
        std::make_shared<EnemyTaskLookLoop>(0, EnemyTaskLookLoop::ParamLookLoop{{{rig.Guard().Place(), {}}}}),
        std::make_shared<EnemyTaskDestruct>(nullptr, true)};
    for (const auto& task : tasks) {
        rig.Guard().AddTask(0, task);
        rig.Wait(0.3);
        EXPECT_LT(glm::distance(rig.Guard().Position(), {0, 0, 9}), 0.05f);
    }

    EXPECT_TRUE(rig.The<StealthPathFinder>("Lost")->GetPath({}, {}).empty());
    const auto finder = rig.The<StealthPathFinder>("Ways");
    // This is the same table the finder reads, so the replacement below changes its answers at
    // once.
    const auto table = Host::Assets::BuiltIn<StealthSavedPath>("Yard/Paths");
    EXPECT_EQ(finder->GetPath({1, 0, 4}, {0, 0, 12}).front(), glm::vec3(4, 0, 7)) << "The shorter chain wins.";
    // A single entry with one point remains. The first query now yields just that point, and the
    // query to (4, 0, 7), which has no entry any more, yields nothing.
    table->SetPathContainer({{0, {{2, {{7, 0, 7}}, 99}}}});
    EXPECT_EQ(finder->GetPath({1, 0, 4}, {0, 0, 12}).size(), 1u) << "A chain with points wins over a missing one.";
    EXPECT_TRUE(finder->GetPath({1, 0, 4}, {4, 0, 7}).empty());
    // North isn't an end of this path, so there is no other end to return.
    EXPECT_THROW(rig.The<StealthPath>("South")->GetOtherNode(rig.The<StealthNode>("North")), Host::ArgumentException);
}

TEST(BodyAdjusters, CopyAPoseByNamesAndHoldABlendShape) {
    StealthRig rig(R"({"$id": "source", "$children": [{"$name": "Hand", "$id": "hand", "$position": [3, 4, 0]}]},
        {"$name": "Copy", "$id": "copy", "$children": [{"$name": "Foot"}, {"$name": "Hand"}], "$components": [
            {"$type": "PositionSync", "m_source": "#source"},
            {"$type": "MoveSecondCalculator", "m_startTransform": "#source", "m_endTransform": "#hand"},
            {"$type": "SkinVisual", "m_mesh": "People/Meshes/Face", "$enabled": false},
            {"$type": "StealthMotionBlendChanger", "m_skinnedMeshRenderer": "#copy", "m_index": 1, "m_value": 40}]})");
    rig.The<PositionSync>()->SyncPosition();
    // Hand is matched by name although it is the second child of the copy and the first of the
    // source; Foot has no namesake and stays put.
    EXPECT_EQ(rig.Named("Copy/Hand").Position(), glm::vec3(3, 4, 0));
    EXPECT_EQ(rig.Named("Copy/Foot").Position(), glm::vec3(0));
    // From the origin to (3, 4, 0): the root of 9 + 16 is 5.
    EXPECT_EQ(rig.The<MoveSecondCalculator>()->Calculate(), 5);
    EXPECT_EQ(rig.The<Host::SkinVisual>("Copy")->ShapeWeight(1), 40);
}

TEST(BodyAdjusters, SlowHisWalkAndTurnHisLegsAgainstHisChest) {
    StealthRig rig(R"({"$template": "Showroom/Stealth/Limper", "$id": "guard", "$position": [0, 0, 3],
                       "$components": [{"$type": "EnemyMovement", "$part": true, "m_pathFinder": "#ways"}]})");
    rig.Start();
    rig.The<EnemyWalkSpeedAdjuster>()->SetSlow();
    rig.Guard().SetTargetAware({-5, 0, 12}, Wander, false);  // he faces that, and first walks to the right of it
    // Three seconds let him reach a steady walk; the way covered in the one second after that is
    // then his speed in metres per second.
    rig.Wait(3);
    const glm::vec3 before = rig.Guard().Position();
    rig.Wait(1);
    EXPECT_NEAR(glm::distance(before, rig.Guard().Position()), 0.55f, 0.1f);
    // Euler angles may read 338 for -22, so the difference from 0 is taken to get a signed angle.
    EXPECT_NEAR(Host::AngleDifference(0, rig.Named("Hips").LocalEulerAngles().y), 22, 6);
    EXPECT_LT(Host::Angle(rig.Named("Chest").Forward(), rig.Guard().Place()->Forward()), 8);
}

}  // namespace

}  // namespace Fennic::Solvane::Stealth
