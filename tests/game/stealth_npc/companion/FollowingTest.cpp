/*
 * Plays scenes in which the cat follows the player, leads him to a point while he stands in a
 * guidance zone, looks at what he holds and speaks idle lines. The tests lay ground or objects
 * into a CatRig, move the player, the cat or her target, let frames pass, and then read her place,
 * her state or what the rig was told. The numbers hang together: she rests about 1.08 m from the
 * player, and limits such as 1.1 m and 1.25 m lie just beyond that, so a new stopping distance
 * would shift them too.
 */
#include "CountAllocations.h"
#include "engine/characters/CharaAnimController.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/player/PlayerMath.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/text/interface/BaseGameMenuController.h"
#include "game/menus/pause/PauseSystem.h"
#include "game/stealth_npc/companion/CatRig.h"
#include "game/stealth_npc/npc/NPCTalkPanelController.h"
#include "host/navigation/PathWalker.h"
#include "host/physics/Queries.h"

namespace Fennic::Solvane::Lily {
namespace {

using Velin::PlayerMath::Flat;

// Casts from one metre above the feet to one metre below, so feet at height 0.5 find ground
// between 1.5 and -0.5. The caller must know that there is ground in that span. Triggers are
// ignored, or the box of a zone could pass for the floor.
float GroundBelow(const glm::vec3& feet) {
    return Host::Physics::Cast({feet + Host::Axis::Up, -Host::Axis::Up}, 2,
                               {.triggers = Host::Physics::Triggers::Ignore})
        ->point.y;
}

bool IsGuidanceSwitchOn() {
    return VelinManager::States()->EvtState().GetSwitch(Story::GuidanceEvtSwitch);
}

TEST(Companion, FollowsRoundACornerAndUpARampAndStopsNearThePlayer) {
    // The wall fills x from -3 to 3 and z from 1.8 to 2.2 across the straight way. Behind it the
    // ramp climbs about 1 m between z 4.5 and 9.5 and meets the platform, whose top is at height
    // 1.
    CatRig rig({.ground = Listed(OpenGround, Slab({0, 1, 2}, {6, 2, 0.4f}), Slab({0, 0.4f, 7}, {3, 0.2f, 5.2f}, -11.3f),
                                 Slab({0, 0.5f, 10.5f}, {3, 1, 2}))});
    rig.PutPlayer({0, 1, 10.8f});
    int turningFrames = 0;
    for (int frame = 0; frame < 540; ++frame) {
        const Host::Pose before = rig.Cat().Place()->GetPose();
        rig.Frames(1);
        const glm::vec3 step = Flat(rig.Feet() - before.position);
        if (step == glm::vec3(0)) {
            // A frame without a step may still turn her, and such frames are counted to prove that
            // she turns on the spot.
            turningFrames += before.rotation != rig.Cat().Place()->Rotation();
        } else {
            // The step is held against the way she faced when the frame began, because she may
            // turn further within the same frame.
            ASSERT_LT(Host::Angle(step, before.rotation * Host::Axis::Forward), 1) << "she walks sideways";
        }
        ASSERT_NEAR(rig.Feet().y, GroundBelow(rig.Feet()), 0.03f);
        ASSERT_FALSE(std::abs(rig.Feet().x) < 3 && std::abs(rig.Feet().z - 2) < 0.2f) << "she is in the wall";
    }
    EXPECT_GT(turningFrames, 3);
    EXPECT_NEAR(rig.Cat().ToPlayerDistance(), 1.08f, 0.03f);
    EXPECT_GT(rig.Feet().y, 0.9f);

    const glm::vec3 rest = rig.Feet();
    // The case without a walk has to come first, as both cases measure from the same resting
    // place. She rests near z 9.72, so the player goes to about 10.97 and then 11.12, still on the
    // platform, which ends at 11.5.
    for (const auto [distance, walks] : {std::pair(1.25f, false), {1.4f, true}}) {
        rig.PutPlayer({rest.x, 1, rest.z + distance});
        rig.Wait(1);
        EXPECT_EQ(rig.Feet() != rest, walks) << distance;
    }
}

TEST(Companion, IsHeldByThePauseAndByHerSwitchAndWalksWithoutAllocating) {
    CatRig rig;
    const std::function<void(bool)> holds[] = {
        [](bool isOn) { Pause::PauseSystem::Instance()->ChangePauseState(Pause::PauseType::SystemMenu, isOn); },
        [](bool isOn) { CatRig::SetSwitch(Story::AIStopperFileSwitch, isOn); },
    };
    // The goal is far enough away that she is still walking through both holds. Were she to arrive
    // early, the last check of the loop would fail for want of any way left.
    rig.PutPlayer({0, 0, 11});
    for (const auto& hold : holds) {
        rig.Wait(0.3);
        hold(true);
        const glm::vec3 held = rig.Feet();
        rig.Wait(0.3);
        EXPECT_EQ(rig.Feet(), held);
        hold(false);
        rig.Wait(0.1);
        EXPECT_GT(rig.Feet().z, held.z);
    }

    FollowUpMover mover({}, rig.The<Host::PathWalker>("Cat"));
    mover.SetTarget(Story::Player().Place());
    // The first update stays outside the count, so that only a later update has to do without
    // allocations. No frame of the rig runs in between, so the step checked below comes from this
    // mover alone.
    mover.Update();
    const glm::vec3 before = rig.Feet();
    EXPECT_EQ(AllocationsOf([&] { mover.Update(); }), 0);
    EXPECT_NE(rig.Feet(), before);
}

TEST(Companion, WaitsWhereHerWayEndsShortOfThePlayer) {
    // The ground ends at z 3 while the player stands at z 8, so no path reaches him. She has to
    // stop near the edge, at about 2.7.
    CatRig rig({.ground = Slab({0, -0.5f, 0}, {6, 1, 6})});
    rig.PutPlayer({1, 0, 8});
    rig.Wait(2);
    const Host::Pose rest = rig.Cat().Place()->GetPose();
    rig.Wait(0.5);
    EXPECT_NEAR(rest.position.z, 2.7f, 0.2f);
    // Place and rotation are compared exactly, so even a slight shuffle or turn towards the player
    // she can't reach would fail.
    EXPECT_TRUE(rig.Feet() == rest.position && rig.Cat().Place()->Rotation() == rest.rotation);
    EXPECT_TRUE(rig.Cat().IsEnabledTalkUI());
}

TEST(Companion, StandsWhenHerTargetIsDestroyedOnTheWay) {
    CatRig rig({.objects = R"({"$name": "Mouse", "$position": [0, 0, 11]})"});
    rig.Cat().SetFollowTarget(&rig.Named("Mouse"));
    rig.Wait(0.5);
    EXPECT_FALSE(rig.Cat().IsEnabledTalkUI());
    Host::Destroy(rig.Named("Mouse").Self());
    // She must notice by herself that the target is gone. Nobody calls SetFollowTarget until after
    // she has been seen to stand.
    rig.Frames(2);
    EXPECT_TRUE(rig.Cat().IsEnabledTalkUI());

    rig.Cat().SetFollowTarget(Story::Player().Place());
    EXPECT_TRUE(rig.Cat().IsPlayerFollowing());
}

TEST(Companion, WithoutAWalkerRefusesATarget) {
    CatRig rig;
    const auto lame = Host::SceneObject::Create("Lame")->Add<FollowerLily>();
    EXPECT_THROW(lame->SetFollowTarget(Story::Player().Place()), std::bad_optional_access);
    // The error text is compared as a whole after three frames, so the missing walker has to be
    // reported once and not again in each frame.
    lame->OnWakeEntityChara();
    rig.Frames(3);
    EXPECT_EQ(
        std::exchange(rig.errors, ""),
        "EmptyReferenceException: FollowerLilyのm_agentが指定されていません (m_agent of FollowerLily is not set)\n");
}

TEST(Companion, ReachesThePlayerWithDistancesOfZero) {
    CatRig rig;
    FollowUpMover::Parameter parameter;
    for (const char* const name : {"m_moveLimitDistance", "m_stateChangeLimitDistance", "m_variableSpeedDistance"}) {
        // The cast is allowed because the parameter itself is not const. All three distances
        // become zero, which would make a speed scaled by distance divide by zero if that case
        // were not handled.
        const_cast<float&>(ContentCheck::FieldOf<float>(parameter, name)) = 0;
    }
    EXPECT_EQ(parameter.GetSmoothSpeed(0, 2), 2);

    FollowUpMover mover(parameter, rig.The<Host::PathWalker>("Cat"));
    mover.SetTarget(Story::Player().Place());
    for (int frame = 0; frame < 300; ++frame) {
        mover.Update();
    }
    EXPECT_LT(rig.Cat().ToPlayerDistance(), 0.1f);
}

TEST(Companion, IsPlacedOnTheFirstSideOfThePlayerThatHasGround) {
    const auto island = [](const glm::vec3& place) { return Slab(place - glm::vec3(0, 0.5f, 0), {1.2f, 1, 1.2f}); };
    // With the player at x -10 both sides have ground, and the one at +0.9 wins. At -3 only the
    // side at -0.9 has an island. At 4 neither side does, but there is one 2 m behind him. At 11
    // there is none near, so she lands on his own spot.
    CatRig rig({.ground = Listed(island({-9.1f, 0, -0.3f}), island({-10.9f, 0, -0.3f}), island({-3.9f, 0, -0.3f}),
                                 island({4, 0, -2}))});
    const struct {
        float playerX;
        glm::vec3 place;
        float within;
    } cases[] = {{-10, {-9.1f, 0, -0.3f}, 0.05f},
                 {-3, {-3.9f, 0, -0.3f}, 0.05f},
                 {4, {4, 0, -2}, 0.4f},
                 {11, {11, 0, 0}, 0.05f}};
    for (const auto& [playerX, place, within] : cases) {
        rig.PutPlayer({playerX, 0, 0});
        rig.Cat().PlaceBesidePlayer();
        EXPECT_LT(glm::distance(rig.Feet(), place), within) << playerX;
    }
}

TEST(Companion, ComesAlongAfterATeleportAndFromTooFar) {
    CatRig rig({.objects = R"({"$name": "Goal", "$position": [0, 0, 3]})"});
    rig.Play("aim at: Goal\nteleport:");
    rig.Frames(2);
    EXPECT_LT(glm::distance(rig.Feet(), Story::Player().Place()->PointToWorld({0.9f, 0, -0.3f})), 0.3f);

    // She is now about 100 m off, and a single frame has to bring her back. The place beside him,
    // 0.9 m across and 0.3 m back, is 0.95 m away, which is just under the limit of 1.
    rig.Cat().Place()->SetPosition({0, 0, 104});
    rig.Frames(1);
    EXPECT_LT(rig.Cat().ToPlayerDistance(), 1);
}

TEST(Companion, WalksInADreamOnlyOnTheDreamsGround) {
    CatRig rig;
    // The open ground does not belong to the dream, so she stays exactly where she is until the
    // dream ends, and then walks on without a new target.
    VelinManager::Scenes()->SetExtendedDream(true);
    const glm::vec3 start = rig.Feet();
    rig.PutPlayer({0, 0, 5});
    rig.Wait(0.5);
    EXPECT_EQ(rig.Feet(), start);
    VelinManager::Scenes()->SetExtendedDream(false);
    rig.Wait(0.5);
    EXPECT_GT(rig.Feet().z, 0);
}

TEST(Companion, ShowsHerTalkMarkOnlyWhileSheStands) {
    CatRig rig;
    // Serious mode keeps a gaze from making her ask for a pat, so that here it does nothing but
    // open the talk mark.
    rig.SetSwitch(Story::SeriousModeFileSwitch, true);
    const auto mark = rig.Cat().Self()->GetBelow<NPC::NPCTalkPanelController>();
    const auto isOpen = [&] { return mark->State() == NPC::NPCTalkPanelController::FadeState::Opened; };
    rig.Cat().Place()->SetPosition({0, 0, 1.2f});
    rig.GazeAtHer();
    rig.RunUntil(isOpen);
    // Turned by 180 degrees she already faces the player, and at 2.2 m she is too far off to
    // stand. She therefore walks at once, and the mark has to go within four frames.
    rig.Cat().Place()->SetPose({{0, 0, 2.2f}, Host::AxisRotation(180, Host::Axis::Up)});
    rig.Frames(4);
    EXPECT_FALSE(isOpen());
    rig.RunUntil(isOpen);
    EXPECT_LT(rig.Cat().ToPlayerDistance(), 1.1f);
}

// ---- Guidance ----

std::string Zone(std::string_view mode) {
    // The trigger covers z from 3 to 7, so a player at 4 is inside, one at 1 is outside, and Goal
    // at 6.5 lies within. The text is a bare run of objects, to which callers may append more
    // after a comma.
    return fmt::format(R"({{"$name": "Zone", "$position": [0, 1, 5], "$components": [
        {{"$type": "Collider", "m_isTrigger": true, "m_size": [4, 3, 4]}},
        {{"$type": "LilyGuidance", "m_guidancePoint": "#point", "m_callFacial": "DefaultWorried", "m_callMotion": "Call",
          "m_mode": "{}"}}]}},
        {{"$name": "Point", "$id": "point", "$position": [0, 0, 10], "$rotation": [0, -90, 0]}},
        {{"$name": "Goal", "$position": [0, 0, 6.5]}})",
                       mode);
}

TEST(Guidance, LeadsToThePointTurnsHerThereAndEndsWithTheZone) {
    for (const auto& [mode, facing] :
         {std::pair("CallPlayer", -Host::Axis::Forward), {"LookDirection", -Host::Axis::Right}}) {
        SCOPED_TRACE(mode);
        CatRig rig({.objects = Zone(mode)});
        // While this token lives, guidance must not begin although the player already stands in
        // the zone. It has to begin after the token is disposed, without his entering again.
        const auto busy = VelinManager::Busy()->CreateToken(Velin::BusyPriorityType::NoBlackout, {});
        rig.PutPlayer({0, 0, 4});
        rig.Wait(0.2);
        EXPECT_FALSE(IsGuidanceSwitchOn());
        busy->Dispose();
        rig.Play("wears: Cat Frown");
        EXPECT_TRUE(IsGuidanceSwitchOn());
        EXPECT_LE(glm::distance(rig.Feet(), {0, 0, 10}), 0.1f);
        EXPECT_LT(Host::Angle(rig.Cat().Place()->Forward(), facing), 2);
        const auto& anim = *rig.The<Velin::CharaAnimController>("Cat");
        // In LookDirection she looks at her default target and faces along the point's own
        // rotation. In CallPlayer she has another target and faces back along z, where the player
        // stands.
        EXPECT_EQ(anim.LookAtTarget == anim.LookAtDefault, mode == std::string("LookDirection"));

        rig.PutPlayer({0, 0, 1});
        rig.Play("companion: beside Player");
        EXPECT_FALSE(IsGuidanceSwitchOn());
        EXPECT_EQ(rig.Told(), "Guidance Follow");
    }
}

/// Returns how far that leg turns within half a second, in degrees.
float Swing(CatRig& rig, std::string_view leg) {
    // The swing is the largest angle away from the pose at the start, not between the two
    // extremes, so a still leg gives 0. Calling this lets 30 frames pass, which later waits have
    // to reckon with.
    const glm::quat before = rig.Named(leg).LocalRotation();
    float swing = 0;
    for (int frame = 0; frame < 30; ++frame) {
        rig.Frames(1);
        swing = std::max(swing, Host::Angle(before, rig.Named(leg).LocalRotation()));
    }
    return swing;
}

TEST(Guidance, WalksTheLastMetreToo) {
    for (const bool hasAskedForAPat : {false, true}) {
        CatRig rig({.objects = Zone("LookDirection")});
        if (hasAskedForAPat) {
            rig.Cat().ChangeWaitPattedState();
        }
        rig.PutPlayer({0, 0, 4});
        // From here about 0.7 m remain, less than the distance at which she stops behind a player.
        // Her legs must still move, whether or not she was waiting for a pat before.
        rig.RunUntil([&] { return rig.Feet().z >= 9.3f; });
        EXPECT_GT(Swing(rig, "ForelegL"), 30) << hasAskedForAPat;
    }
}

TEST(Guidance, GoesOnAfterADreamWithoutGround) {
    CatRig rig({.objects = Zone("CallPlayer")});
    rig.PutPlayer({0, 0, 4});
    rig.RunUntil([&] { return rig.Feet().z > 5; });
    VelinManager::Scenes()->SetExtendedDream(true);
    rig.Frames(3);
    VelinManager::Scenes()->SetExtendedDream(false);
    rig.Wait(4);
    EXPECT_GT(rig.Feet().z, 9.8f);
}

TEST(Guidance, HaltsDuringASequenceAndGoesOnInHerOwnPose) {
    // The trailing comma lets this command stand in front of the wait command, and an empty pose
    // leaves the wait alone in the list.
    const std::string sit = R"({"$type": "CommandCharacterMotion", "MotionName": "Sit",
                                "TargetEntities": [{"Type": "Character", "PrimaryIndex": 3}]},)";
    for (const std::string& pose : {std::string(), sit}) {
        CatRig rig({.objects = Zone("CallPlayer") + R"(, {"$name": "Talk", "$components": [
            {"$type": "SequenceComponentEmbed", "m_commands": [)" +
                               pose + R"({"$type": "CommandWaitFrame", "FrameCount": 120}]}]})"});
        const auto talk = [&] {
            rig.The<Velin::BaseSequenceComponent>("Talk")->Play();
            rig.Wait(1);
        };
        rig.PutPlayer({0, 0, 4});
        rig.RunUntil([&] { return rig.Feet().z > 5; });
        talk();
        EXPECT_EQ(rig.Named("Crown").Position().y > 0.42f, !pose.empty()) << "Only the sequence lets her sit.";
        // The sequence lasts 120 frames, or 2 s. One second has passed and Swing takes another
        // half, so this still falls within it. After the next wait it is over, and she has to be
        // walking again.
        EXPECT_LT(Swing(rig, "ForelegL"), 10);
        rig.Wait(1);
        EXPECT_GT(Swing(rig, "ForelegL"), 30);

        rig.Wait(6);
        EXPECT_GT(Swing(rig, "ForelegR"), 20) << "She does not call him.";
        talk();
        rig.Wait(1.5);
        EXPECT_GT(Swing(rig, "ForelegR"), 20) << "She no longer calls him.";
    }
}

TEST(Guidance, TakesHerAlongWithAPlayerWhoOvertakesHerAndEndsWithADestroyedZone) {
    CatRig rig({.objects = Zone("CallPlayer")});
    rig.PutPlayer({0, 0, 3.5f});
    rig.Play("companion: Guidance\naim at: Goal");
    // She is put behind the player, so that only being taken along by his teleport can bring her
    // past z 5. Goal lies inside the zone, so the guidance itself goes on.
    rig.Cat().Place()->SetPosition({0, 0, -10});
    rig.Play("teleport:");
    EXPECT_GT(rig.Feet().z, 5);

    Host::Destroy(rig.Named("Zone").Self());
    rig.Frames(2);
    EXPECT_FALSE(IsGuidanceSwitchOn());
    EXPECT_TRUE(rig.Cat().IsPlayerFollowing());
}

TEST(Guidance, TheSecondOfTwoZonesTakesOverWhenTheFirstIsLeft) {
    const auto zone = [](std::string_view name, float z, float pointX) {
        return fmt::format(R"({{"$name": "{0}", "$position": [0, 1, {1}], "$components": [
            {{"$type": "Collider", "m_isTrigger": true, "m_size": [4, 3, 4]}},
            {{"$type": "LilyGuidance", "m_guidancePoint": "#{0}Point", "m_callFacial": "DefaultSmile", "m_callMotion": "Call"}}]}},
            {{"$id": "{0}Point", "$position": [{2}, 0, 8]}})",
                           name, z, pointX);
    };
    CatRig rig({.objects = Listed(zone("First", 3, -4), zone("Second", 6, 4))});
    // The first zone spans z 1 to 5 and the second 4 to 8. At 2 only the first holds him, at 4.5
    // both do and the first keeps her, and at 6 only the second is left, so she crosses from x -4
    // to 4.
    for (const auto& [playerZ, catX] : {std::pair(2.0f, -4.0f), {4.5f, -4}, {6, 4}}) {
        rig.PutPlayer({0, 0, playerZ});
        rig.Wait(7);
        EXPECT_NEAR(rig.Feet().x, catX, 0.2f) << playerZ;
        EXPECT_TRUE(IsGuidanceSwitchOn());
    }
    rig.PutPlayer({0, 0, 10});
    rig.Wait(1);
    EXPECT_FALSE(IsGuidanceSwitchOn());
    EXPECT_TRUE(rig.Cat().IsPlayerFollowing());
}

// ---- Looking and talking ----

TEST(Companion, LooksAtTheFirstThingThatHeHoldsAndThenAtHisFace) {
    const auto thing = [](std::string_view name, float x) {
        return Interaction::Thing(name, {x, 1.3f, 0.4f}, R"({"$type": "SimpleInteractable"})");
    };
    CatRig rig({.objects = Listed(thing("Cup", -0.2f), thing("Key", 0.2f))});
    const std::pair<const char*, const char*> steps[] = {
        {"wait: 0.1", "Head"},
        {"reach: left Cup\ngrip: left", "Cup"},
        {"reach: right Key\ngrip: right", "Cup"},
        {"let go: left", "Key"},
        {"let go: right", "Head"},
    };
    // The steps build on each other: gripping the Key does not draw her eyes from the Cup, but
    // letting go of the Cup passes them on to the Key that is still held.
    for (const auto& [deed, target] : steps) {
        rig.Play(deed);
        EXPECT_EQ(rig.The<Velin::CharaAnimController>("Cat")->LookAtTarget->ObjectName(), target) << deed;
    }
}

TEST(Companion, SaysEachIdleLineAfterALongerPauseButNoneWhileSheWalksOrAMenuIsOpen) {
    CatRig rig({.settings = R"("m_idleTalkSetting":
        {"coolTime": 0.1, "coolTimeGrowth": 0.2, "lotteryInterval": 0.3, "lotteryProbability": 100},)"});
    std::string lastLine;
    int lastPause = 0;
    for (int line = 0; line < 4; ++line) {
        rig.RunUntil([&] { return !rig.Cat().IsSequencePlaying(); });
        // Empties the record, so that what is read after the pause names just the one line that
        // ended it.
        rig.Told();
        int pause = 0;
        for (; !rig.Cat().IsSequencePlaying(); ++pause) {
            rig.Frames(1);
        }
        // One more frame gives the rig's late update the chance to note the line, which lasts 20
        // frames and so is still playing.
        rig.Frames(1);
        const std::string said = rig.Told();
        EXPECT_TRUE((said == "Fish" || said == "Sill") && said != lastLine) << said;
        EXPECT_GT(pause, lastPause);
        lastLine = said;
        lastPause = pause;
    }

    rig.PutPlayer({0, 0, 11});
    rig.Wait(2);
    EXPECT_EQ(rig.Told(), "");

    // The menu opens while she still walks. Opened after her arrival, it would leave a gap in
    // which she might speak.
    VelinManager::InventoryMenuController()->Open();
    rig.RunUntil([&] { return rig.Cat().ToPlayerDistance() < 1.1f; });
    rig.Wait(1);
    EXPECT_EQ(rig.Told(), "");
    VelinManager::InventoryMenuController()->ForceClose();
    rig.Wait(2);
    EXPECT_NE(rig.Told(), "");
}

}  // namespace
}  // namespace Fennic::Solvane::Lily
