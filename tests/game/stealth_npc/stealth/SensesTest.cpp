/*
 * Checks what guards see, hear and shoot at, and how thrown tins stun, clatter, rest and wake.
 * Scenes are JSON passed to a StealthRig, and the expectations rest on distances and times
 * measured in them. The sight, shot and throw cases reuse one scene for several steps, so their
 * order matters: health, cooldowns and what is in sight carry over from one step to the next.
 * Throw and Told belong together, as a throw runs the 0.2 s of flight whose sounds and hits are
 * then read.
 */
#include "CountAllocations.h"
#include "StealthRig.h"
#include "game/stealth_npc/stealth/run/StealthThrowable.h"
#include "game/stealth_npc/stealth/senses/EnemyAttack.h"
#include "game/stealth_npc/stealth/senses/SightCalculator.h"
#include "host/frame/FrameLoop.h"
#include "host/navigation/PathObstacle.h"
#include "host/physics/Body.h"
#include "host/physics/Collider.h"

namespace Fennic::Solvane::Stealth {
namespace {

TEST(Sight, EndsAtItsLengthItsConeAndWalls) {
    StealthRig rig(Listed(Wall(-9), R"({"$name": "Eye", "$id": "eye", "$components": [
        {"$type": "SightCalculator", "SightOrigin": "#eye", "SightRaycastLayer": ["Environment"]}]})"));
    const auto sight = rig.The<SightCalculator>();
    const auto player = rig.The<StealthPlayer>();
    const auto wall = rig.The<Host::Collider>("Wall");
    EXPECT_TRUE(sight->AddSightTarget(player));
    EXPECT_FALSE(sight->AddSightTarget(player));
    enum Between { Nothing, Solid, Trigger };
    // The eye looks along z unless it is turned, so a negative z puts the player before it. At 1.4
    // m he is seen even behind the eye's back and through a wall, at 1.6 m no longer. Ahead, the
    // sight ends between 9.99 and 10.1 m, and the cone between 30 and 31 degrees to the side. The
    // eye 8 m up and 2 m back still sees him, so the steep angle downwards does not count against
    // the cone. A trigger does not block the view.
    const std::tuple<glm::vec3, float, Between, bool> cases[] = {
        {{0, 0, 1.4f}, 0, Solid, true},      {{0, 0, 1.6f}, 0, Nothing, false}, {{0, 0, -9.99f}, 0, Nothing, true},
        {{0, 0, -10.1f}, 0, Nothing, false}, {{0, 0, -5}, 30, Nothing, true},   {{0, 0, -5}, 31, Nothing, false},
        {{0, 8, -2}, 0, Nothing, true},      {{0, 0, -5}, 0, Solid, false},     {{0, 0, -5}, 0, Trigger, true},
    };
    for (const auto& [offset, heading, between, isSeen] : cases) {
        sight->Place()->SetPose({player->TransformCenter()->Position() + offset, Host::EulerRotation({0, heading, 0})});
        // With nothing between, the wall is sunk to a height of -9, which puts its top far below
        // the ground. Otherwise it stands halfway between eye and player.
        wall->Place()->SetPosition({0, between == Nothing ? -9 : 1.5f, offset.z / 2});
        wall->SetIsTrigger(between == Trigger);
        rig.Frames(3);
        EXPECT_EQ(sight->IsInSight(player), isSeen) << offset.z << " " << heading << " " << between;
    }

    rig.Note(sight->TargetExitSightAsObservable(), "exit");
    // The last case above left the player in sight, which this step needs. Disabling reports the
    // exit at once, without a frame in between.
    sight->SetEnabled(false);
    EXPECT_EQ(rig.Told(), "exit");

    sight->SetEnabled(true);
    rig.Frames(3);
    // Removing a target in sight reports its exit as well, and just once. The second removal finds
    // nothing and returns false.
    EXPECT_TRUE(sight->RemoveSightTarget(player));
    EXPECT_FALSE(sight->RemoveSightTarget(player));
    rig.Frames(3);
    EXPECT_EQ(rig.Told(), "exit");

    sight->AddSightTarget(player);
    rig.Frames(3);
    Host::DestroyNow(player);
    rig.Frames(3);
    EXPECT_EQ(rig.Told(), "") << "A destroyed target drops out without a word.";
}

TEST(Hearing, GoesThroughWallsAndEndsAtItsRange) {
    StealthRig rig(Listed(Watchman({0, 0, 9}, 0), Wall(7)));
    rig.Note(rig.The<StealthSoundListener>()->OnSoundListenedAsObservable(), "heard");
    // The guard is at z 9 with a wall at z 7 in the way. From 5.4 m along z he hears nothing and
    // from 5.1 m he does, so the wall makes no difference.
    rig.MakeNoise({0, 1, 3.6f});
    EXPECT_EQ(rig.Told(), "");
    rig.MakeNoise({0, 1, 3.9f});
    EXPECT_EQ(rig.Told(), "heard");
    const auto noise = rig.The<StealthSound>("Noise");
    // The sound has played twice by now, so first-time setup is not counted. Further plays must
    // not allocate.
    EXPECT_EQ(AllocationsOf([&] { noise->PlayListenable(); }), 0);
}

TEST(Shots, FlyAsTheirModeSaysAndWearATargetDown) {
    // The collider sits on a child, so a hit has to be passed up to the EnemyDestructTarget on the
    // object above it.
    StealthRig rig(Listed(Watchman({-6, 0, 3}, 0), R"({"$name": "Target", "$position": [-5.8, 1.15, 8],
        "$components": [{"$type": "EnemyDestructTarget", "m_health": 2}, {"$type": "Body", "m_isKinematic": true}],
        "$children": [{"$components": [{"$type": "Collider"}]}]})"));
    const auto gun = rig.The<EnemyAttack>();
    const auto target = rig.The<EnemyDestructTarget>();
    rig.Watch(*target, {"m_eventOnDestruct"});
    gun->TargetToTrace = target->Place();
    // The cases wear down the same two points of health, so their order counts. The two misses
    // leave it at 2, the straight hit makes it 1, and the homing shot, though aimed 0.7 m aside,
    // turns in and destroys the target. The last shot shows that m_eventOnDestruct is not raised
    // again.
    const std::tuple<ShootTraceType, float, const char*> cases[] = {
        {ShootTraceType::Straight, 0.7f, ""},  // beside it
        {ShootTraceType::BadAim, 0, ""},
        {ShootTraceType::Straight, 0, ""},  // the first hit
        {ShootTraceType::Homing, 0.7f, "eventOnDestruct"},
        {ShootTraceType::Straight, 0, ""},
    };
    for (const auto& [mode, aside, events] : cases) {
        gun->BulletTraceMode = mode;
        EXPECT_TRUE(gun->TryAttack(target->Position() + glm::vec3(aside, 0, 0)));
        rig.Wait(1.4);
        EXPECT_EQ(rig.Heard(), events) << Host::Format("{0} {1}", mode, aside);
        // A shot must be gone before the next is fired, whether it hit or missed. Otherwise a late
        // hit would be counted for the wrong case.
        EXPECT_FALSE(Host::SceneObject::FindFirst<EnemyProjectile>());
    }
}

TEST(Shots, OfABadAimMissByAsMuchAtAnyFrameRate) {
    const auto velocityAt = [](int framesPerSecond) {
        StealthRig rig(Listed(Watchman({0, 0, 3}, 0), R"({"$name": "Target", "$position": [0, 1.45, 10]})"));
        const auto target = rig.Named("Target").Self()->Place();
        const auto shot = rig.The<EnemyAttack>()->MakeAttack(target->Position(), {0.3f, 0, 0});
        // Target and mode are set on this one shot and not on the gun, before the first frame
        // moves it.
        shot->TargetToTrace = target;
        shot->BulletTraceMode = ShootTraceType::BadAim;
        // A fifth of a second passes at any rate: 6 frames at 30, 12 at 60 and 48 at 240. The loop
        // is stepped directly because the length of a frame is what varies.
        for (int frame = 0; frame < framesPerSecond / 5; ++frame) {
            Host::FrameLoop::Running().Run(1.0 / framesPerSecond);
        }
        return shot->MyRigidBody()->Velocity();
    };
    const glm::vec3 usual = velocityAt(60);
    for (const int rate : {30, 240}) {
        // Steering in steps cannot match exactly, so the velocities may differ by a fifth of the
        // usual speed.
        EXPECT_LT(glm::distance(velocityAt(rate), usual), 0.2f * glm::length(usual)) << rate;
    }
}

TEST(Shots, ThatFlyTogetherAllHitThePlayer) {
    StealthRig rig(Watchman({0, 0, 4}, 0));
    const auto player = rig.The<StealthPlayer>();
    rig.Note(player->OnDamagedAsObservable(), "hit");
    const auto gun = rig.The<EnemyAttack>();
    // Both shots leave in the same frame for the same point. Neither may swallow the other, and
    // the first hit must not shield him from the second.
    gun->ForceAttack(player->TransformCenter());
    gun->ForceAttack(player->TransformCenter());  // as by a second guard beside him
    rig.Wait(0.6);
    EXPECT_EQ(rig.Told(), "hit hit");
}

/// Sets the tin flying from a point, as a hand does when it lets go.
void Throw(StealthRig& rig, const glm::vec3& from, const glm::vec3& velocity) {
    // The body is made non-kinematic before it gets its velocity, so that physics carries it on
    // from there. The wait is part of the throw: at 6 m/s the tin covers up to 1.2 m before the
    // caller reads what was heard.
    const auto body = rig.The<Host::Body>("Tin");
    body->Place()->SetPose({from});
    body->SetIsKinematic(false);
    body->SetVelocity(velocity);
    rig.Wait(0.2);
}

TEST(Tin, StunsInFlightAndClattersWhenItIsFastEnough) {
    StealthRig rig(Listed(Watchman({0, 0, 5}, 0), R"({"$template": "Stealth/Tin", "$position": [1, 0.07, 2]})"));
    rig.Start();
    rig.Note(rig.Guard().OnDamagedAsObservable(), "stunned");
    rig.Note(rig.The<StealthSoundListener>()->OnSoundListenedAsObservable(), "heard");
    const auto body = rig.The<Host::Body>("Tin");
    // The tin settles within this second and turns kinematic, which is how it rests.
    rig.Wait(1);
    EXPECT_TRUE(body->IsKinematic());

    // The tin starts 2 cm above its resting height at 0.5 m/s, too slow to make a sound when it
    // lands.
    Throw(rig, {2, 0.09f, 3}, {0, -0.5f, 0});
    rig.Wait(1);
    EXPECT_EQ(rig.Told(), "");

    // The tin has come to rest again, so touching the guard must not stun him. The same contact in
    // flight does, as the throw below shows.
    body->Place()->SetPosition({0, 1, 4.7f});  // he walks into it
    rig.Wait(0.2);
    EXPECT_EQ(rig.Told(), "");

    Throw(rig, {0, 1, 4}, {0, 0, 6});
    EXPECT_EQ(rig.Told(), "stunned heard");

    rig.The<StealthThrowable>()->Respawn();
    EXPECT_EQ(body->Place()->Position(), glm::vec3(1, 0.07f, 2));
}

TEST(Tin, HeedsItsCooldownAndTheAccepter) {
    // The wall at z 3 is the one the throws reach. With m_needsAccepter set, it gives no sound
    // until it has a StealthThrowAccepter.
    StealthRig rig(Listed(Watchman({3, 0, 5}, 0), Wall(3), Wall(-3), R"({"$template": "Stealth/Tin", "$components": [
        {"$type": "StealthThrowable", "$part": true, "m_needsAccepter": true, "m_cooldownSoundCollision": 0.9}]})"));
    rig.Note(rig.The<StealthSoundListener>()->OnSoundListenedAsObservable(), "heard");
    // The comma runs the whole throw before Told is read. From z 2.4 the tin meets the wall's near
    // side at z 2.9 well within the 0.2 s.
    const auto throwAtTheWall = [&] { return Throw(rig, {0, 2, 2.4f}, {0, 0, 6}), rig.Told(); };
    EXPECT_EQ(throwAtTheWall(), "");
    rig.Named("Wall").Self()->Add<StealthThrowAccepter>();
    EXPECT_EQ(throwAtTheWall(), "heard");
    // This hit follows the last sound by about 0.2 s, inside the cooldown of 0.9. The silent first
    // hit started no cooldown, or the second would have been mute too.
    EXPECT_EQ(throwAtTheWall(), "");
}

TEST(Tin, FallsAndFliesAgainAfterItHasRested) {
    StealthRig rig(R"({"$template": "Stealth/Tin", "$position": [0.2, 0.07, 0.5]})", Device::Headset);
    // The tin is lifted after it has come to rest, held still and let go, so it must drop straight
    // back to the ground.
    rig.Play("wait: 1\nreach: right Tin\ngrip: right\nmove: right 0 1 0\nwait: 1\nlet go: right\nwait: 2");
    EXPECT_LT(rig.Named("Tin").Position().y, 0.1f);
    // Now the hand lets go right after a quick quarter turn, and the tin has to keep that swing.
    // It lands more than 2 m from the origin, having started about half a metre from it.
    rig.Play("reach: right Tin\ngrip: right\nmove: right 0 1 0\nturn: 90 0.2\nlet go: right\nwait: 2");
    EXPECT_GT(glm::length(rig.Named("Tin").Position()), 2);
}

TEST(Tin, StunsNobodyWhoWalksIntoItAlsoBesideAnother) {
    // The tins lie 0.12 m apart on the guard's way from z 5 to z 9, so he pushes into both. The
    // wait that follows lets them come to rest first.
    StealthRig rig(Listed(Watchman({0, 0, 5}, 0), R"({"$template": "Stealth/Tin", "$position": [-0.3, 0.07, 7]})",
                          R"({"$template": "Stealth/Tin", "$position": [-0.18, 0.07, 7]})"));
    rig.Wait(1.5);
    rig.Note(rig.Guard().OnDamagedAsObservable(), "stunned");
    rig.Guard().SetTargetAware({0, 0, 9}, LevelAwarenessType::Wander, false);
    rig.Wait(5);
    EXPECT_EQ(rig.Told(), "");
}

TEST(Tin, FallsWhenWhatItLiesOnIsTakenAwayHoweverSlowly) {
    // The text starts with the template's name and goes on with further fields, because it is put
    // in right after the template key below. This box is no StealthThrowable, so the upper tin has
    // to wake without help from what it lies on.
    const std::string box = R"("Objects/Prop", "$components": [
        {"$type": "InteractableObject", "$part": true, "m_Behaviours": "Grab"}])";
    for (const std::string& lower : {std::string(R"("Stealth/Tin")"), box}) {
        // The lower object is pulled away at once or after being held for 1.5 s. In both cases the
        // upper tin must notice and fall, even if it has long been at rest.
        for (const float seconds : {0.0f, 1.5f}) {
            SCOPED_TRACE(fmt::format("{} after {} s", lower, seconds));
            StealthRig rig(
                Listed(fmt::format(R"({{"$name": "Lower", "$position": [0.2, 0.07, 0.5], "$template": {}}})", lower),
                       R"({"$template": "Stealth/Tin", "$name": "Upper", "$position": [0.2, 0.21, 0.5]})"),
                Device::Headset);
            rig.Play(fmt::format("wait: 1\nreach: right Lower\ngrip: right\nwait: {}\nmove: right 0.3 0 0\nwait: 1",
                                 seconds));
            EXPECT_LT(rig.Named("Upper").Position().y, 0.1f);
        }
    }
}

TEST(Tin, InTheHandWhenTheMenuOpensComesToRestAfterwardsAndBlocksTheWay) {
    StealthRig rig(R"({"$template": "Stealth/Tin", "$id": "tin", "$position": [0, 0.07, 1], "$components": [
        {"$type": "PathObstacle"}, {"$type": "StealthThrowable", "$part": true, "m_navObstacle": "#tin"}]},
        {"$name": "Lookout", "$position": [0, 1.6, 5]})");
    const auto obstacle = rig.The<Host::PathObstacle>();
    rig.Play("point at: Tin\npress: right\nholds: RightHand Tin\nlook at: Lookout\nwait: 0.5");
    // The tin is its own obstacle through m_navObstacle. While it is carried it must not block
    // paths.
    EXPECT_FALSE(obstacle->IsEnabled());
    EXPECT_GT(rig.Named("Tin").Position().y, 0.5f);
    rig.Play("key: M\nreads: Paused\nrelease: right\nwait: 1");
    // The hand let go under the menu, so the tin hangs in the air until the game goes on. Only
    // then may it fall, rest and become an obstacle again.
    EXPECT_GT(rig.Named("Tin").Position().y, 0.5f);
    rig.Play("key: M\nnot reads: Paused\nwait: 4");
    EXPECT_LT(rig.Named("Tin").Position().y, 0.1f);
    EXPECT_TRUE(obstacle->IsEnabled());
}

TEST(ThrowableChecker, HangsAMarkerBelowEachLoaderAndTakesOnlyThoseAway) {
    // The loader lies two levels below the checker, beside a child named Shadow and near an empty
    // one, so the search has to go deeper than direct children and cope with objects that have
    // none.
    StealthRig rig(R"({"$name": "Marker", "$id": "marker"},
        {"$components": [{"$type": "StealthThrowableChecker", "m_target": "#marker"}], "$children": [
            {"$children": [{"$name": "Shadow"}, {"$name": "GlobalProp Loader 1", "$children": [{"$name": "Prop"}]}]}, {}]})");
    const Host::Transform& loader = rig.Named("GlobalProp Loader 1");
    rig.The<StealthThrowableChecker>()->StartCheck();
    EXPECT_EQ(loader.Children().size(), 2u);
    rig.The<StealthThrowableChecker>()->EndCheck();
    // The count goes from 1 to 2 and back. Looking for Prop makes sure that the marker was removed
    // and not the loader's own child.
    EXPECT_TRUE(loader.Children().size() == 1 && loader.Child("Prop"));
}

}  // namespace

}  // namespace Fennic::Solvane::Stealth
