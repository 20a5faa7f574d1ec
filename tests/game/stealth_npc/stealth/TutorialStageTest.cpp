/*
 * Plays the pieces of the tutorial stage in small scenes: a sentry drone, a drone that follows
 * noises, a leader who waits for the player, and passages that keep him crouched. Stage adds a
 * short sequence for each given name and notes that name when the sequence ends, so Told shows
 * which sequences a component has played and in what order. Hits on the player are noted into the
 * same record where shots matter. Each step reads the record, which leaves it empty for the next
 * one.
 */
#include "StealthRig.h"
#include "engine/core/hub/VelinManager.h"
#include "engine/player/locomotion/LocomotionController.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "game/stealth_npc/stealth/senses/EnemyAttack.h"
#include "game/stealth_npc/stealth/stages/DroneMovement.h"
#include "game/stealth_npc/stealth/stages/tutorial/St00Crouching.h"
#include "game/stealth_npc/stealth/stages/tutorial/St00Drones.h"
#include "game/stealth_npc/stealth/stages/tutorial/St00LilyMovement.h"
#include "host/animation/states/StateAnimator.h"
#include "host/physics/Collider.h"

namespace Fennic::Solvane::Stealth {
namespace {

/// A scene with parallel sequences that end with their input. Each one's end is noted by its name.
struct Stage : StealthRig {
    // The base builds the scene from the objects and the sequences together, and only then can the
    // body find the sequences and subscribe. The names serve as ids too, so a component in the
    // objects refers to them as "#spotted" for the name "spotted".
    Stage(const std::string& objects, std::vector<std::string> names, const std::string& sceneEntities = "")
        : StealthRig(objects + SequencesOf(names), Device::Mouse, sceneEntities) {
        for (const std::string& name : names) {
            Note(The<Velin::BaseSequenceComponent>(name)->OnEndAsObservable(), name);
        }
    }

    // It is static because it runs while the base is still being built. Each piece begins with a
    // comma to follow the caller's objects, and without names the result is empty.
    static std::string SequencesOf(const std::vector<std::string>& names) {
        std::string objects;
        for (const std::string& name : names) {
            objects +=
                fmt::format(R"(, {{"$name": "{0}", "$id": "{0}", "$components": [{{"$type": "SequenceComponentEmbed",
                "m_processParallelly": true, "m_commands": [{{"$type": "CommandWaitFrame", "FrameCount": 2}}]}}]}})",
                            name);
        }
        return objects;
    }
};

// The scene needs a sequence named "spotted" from the Stage, while "#sneak" and "#centre" come
// from the rig. The area covers the player's starting place but begins inactive, so that a test
// can set up his posture or wait for a turn before he counts as inside.
std::string Sentry(std::string_view lookTargets, std::string_view areaFields = R"("m_checkLookTarget": false)") {
    return fmt::format(R"({{"$template": "Stealth/Drone", "$id": "drone", "$position": [0, 2, 6], "$components": [
            {{"$type": "DroneMovement", "m_restDuration": 1, "m_rotateDuration": 0.5, "m_aimDuration": 0.5, "m_lookAtTargets": [{}],
              "m_enemyAttack": "#drone", "m_shootTarget": "#centre", "m_animator": "#drone"}}]}},
        {{"$name": "Area", "$id": "area", "$active": false, "$position": [0, 1, 0], "$components": [
            {{"$type": "Collider", "m_isTrigger": true, "m_size": [2, 2, 2]}},
            {{"$type": "St00Drone01Area", "m_droneMovement": "#drone", "m_collider": "#area", "m_sequence": "#spotted",
              "m_stealthPlayer": "#sneak", {}}}]}})",
                       lookTargets, areaFields);
}

TEST(Sentry, SweepsBreaksOffToFireOnceAndGoesOn) {
    Stage rig(Sentry(R"("#south", "#east", "#north")"), {"spotted"});
    const auto drone = rig.The<DroneMovement>();
    // It waits for a turn to begin before it waits for the end, since otherwise a drone at rest
    // would pass at once with the target it already has. It also checks that the drone really
    // faces its target.
    const auto nextRest = [&] {
        rig.RunUntil([&] { return drone->IsRotating(); });
        rig.RunUntil([&] { return !drone->IsRotating(); });
        const auto target = drone->CurrentLookAt();
        EXPECT_LT(Host::Angle(drone->Place()->Forward(), target->Position() - drone->Place()->Position()), 0.1f);
        return target->ObjectName();
    };
    // The sweep begins at the first target, South, so the first turn ends at East.
    EXPECT_EQ(nextRest(), "East");
    rig.Note(rig.The<StealthPlayer>()->OnDamagedAsObservable(), "hit");
    drone->StartAimPlayer();
    rig.Wait(0.2);
    rig.SetPaused(true);
    // The aim takes 0.5 s, of which 0.2 s have passed. The menu stays open for longer than the
    // rest, so a drone still aiming shows that its time stood still.
    rig.Wait(1);
    EXPECT_TRUE(drone->IsAimingPlayer());
    rig.SetPaused(false);
    rig.RunUntil([&] { return !drone->IsAimingPlayer(); });
    // After the shot the sweep goes on from East to North and then wraps round to South. It does
    // not start over.
    EXPECT_EQ(nextRest(), "North");
    EXPECT_EQ(nextRest(), "South");
    // The record is read two turns after the shot, so a second one in that time would show up
    // here.
    EXPECT_EQ(rig.Told(), "hit");
}

TEST(Sentry, ItsAreaNoticesThePlayerOnlyWhileItIsWatched) {
    // Crouching hides him only if the area is told so. With the look check on, what counts is
    // whether the drone is looking at the area's own target: it starts at South, so an area tied
    // to East notices nobody.
    const std::tuple<const char*, const char*, bool, bool> cases[] = {
        {"", R"("m_dontDetectWhenCrouch": true)", false, true},  // without look targets it still aims
        {"", R"("m_dontDetectWhenCrouch": true)", true, false},
        {"", R"("m_dontDetectWhenCrouch": false)", true, true},
        {R"("#south")", R"("m_checkLookTarget": true, "m_target": "#south")", false, true},
        {R"("#south")", R"("m_checkLookTarget": true, "m_target": "#east")", false, false},
    };
    for (const auto& [targets, fields, isCrouching, isNoticed] : cases) {
        Stage rig(Sentry(targets, fields), {"spotted"});
        rig.Play(isCrouching ? "crouch:\nwait: 0.5" : "wait: 0");
        rig.The<St00Drone01Area>()->Self()->SetActive(true);
        rig.Wait(0.3);
        EXPECT_EQ(rig.The<DroneMovement>()->IsAimingPlayer(), isNoticed) << fields << isCrouching;
        EXPECT_EQ(rig.Told(), isNoticed ? "spotted" : "");
    }

    // He is already inside when the turn ends, so the area has to keep checking and not just react
    // to his entry. The turn takes 0.5 s: after 0.2 s it still hides him, and after 0.7 s it is
    // over.
    Stage rig(Sentry(R"("#south", "#east")", R"("m_dontDetectWhenRotating": true)"), {"spotted"});
    rig.RunUntil([&] { return rig.The<DroneMovement>()->IsRotating(); });
    rig.The<St00Drone01Area>()->Self()->SetActive(true);
    rig.Wait(0.2);
    EXPECT_EQ(rig.Told(), "");
    rig.Wait(0.5);
    EXPECT_EQ(rig.Told(), "spotted");
}

TEST(ListeningDrone, FliesOnlyToANoiseInItsArea) {
    using enum St00Drone03Movement::DroneState;
    const std::string scene = R"({"$template": "Showroom/Lures/ListeningDrone", "$position": [0, 0, 3],
        "$components": [{"$type": "ObjectReferenceResolverSceneProp", "$part": true, "m_targetBackground": "Test"}], "$children": [
        {"$name": "Clapper", "$id": "clapper", "$components": [{"$type": "EntityProp", "m_spawnOnStart": true},
            {"$type": "StateAnimator", "m_chart": "Showroom/Lures/SignalStates"}]},
        {"$part": "Drone", "$components": [{"$type": "St00Drone03Movement", "$part": true, "m_shootTarget": "#centre",
                                            "m_moveSequence": "#moves", "m_failedSequence": "#fails"}]}]})";
    // The first noise is at the bell and makes the clapper strike, the second is elsewhere in the
    // area. The drone must fly to either of them.
    for (const auto [noise, isBell] : {std::pair(glm::vec3(-2.5f, 1, 4), true), {{-2, 0, 2}, false}}) {
        Stage rig(scene, {"moves", "fails"}, R"("#clapper")");
        const auto drone = rig.The<St00Drone03Movement>();
        rig.Note(rig.The<StealthPlayer>()->OnDamagedAsObservable(), "hit");
        // The noise lies outside the drone's area. The second comes 0.2 s after the first and is
        // ignored, while the third comes 1.2 s after it and fails again, so repeated noises do not
        // pile up sequences.
        for (const auto [wait, told] : {std::pair(0.2, "fails"), {1, ""}, {0.2, "fails"}}) {
            rig.MakeNoise({2, 0, 3});
            rig.Wait(wait);
            EXPECT_EQ(rig.Told(), told);
        }
        if (isBell) {
            // Before the drone has been lured away, going there gets him shot. The same walk after
            // its flight, at the end of the pass, brings no hit.
            rig.Play("walk to: Barred\nwait: 0.5");
            EXPECT_EQ(rig.Told(), "hit");
        }

        rig.MakeNoise(noise);
        rig.Frames(2);
        EXPECT_EQ(rig.The<Host::StateAnimator>("Clapper")->Current().Is("Hit"), isBell);
        rig.Play(isBell ? "hears: SE_showroom_bell_middle" : "not hears: SE_showroom_bell_middle");
        rig.RunUntil([&] { return drone->State() == End; });
        // The drone must stop at the exact place of the noise, so there is no tolerance.
        EXPECT_EQ(drone->Place()->Position(), noise);
        // Once the drone has reached its end, it no longer answers noises. Had it done so, "fails"
        // would stand beside the "moves" of its flight.
        rig.MakeNoise({2, 0, 3});
        rig.Play("walk to: Barred\nwait: 0.5");
        EXPECT_EQ(rig.Told(), "moves");
    }
}

TEST(Leader, WaitsForThePlayerAndAtHerWaitPointsAndEndsOnce) {
    using enum St00LilyMovement::State;
    Stage rig(
        R"({"$id": "way", "$components": [{"$type": "SplinePath", "m_points": [[0, 1.4, 1], [0, 1.4, 4], [0, 1.4, 7]]}]},
        {"$name": "Leader", "$components": [{"$type": "St00LilyMovement", "m_path": "#way", "m_player": "#sneak", "m_look": 0.5,
            "m_speed": 2, "m_maxSpeed": 2, "m_accelaration": 9, "m_waitRurDistance": 3, "m_restartDistance": 1.5,
            "m_lilyWaitPoints": [1], "m_waiRurFirstSequence": "#first", "m_waitRurSequence": "#again",
            "m_restartSequence": "#on", "m_waitEventSequence": "#point", "m_endSequence": "#end"}]})",
        {"first", "again", "on", "point", "end"});
    const auto leader = rig.The<St00LilyMovement>();
    // She begins in WaitEvent without playing a sequence. EndWait(-1) releases that first wait and
    // EndWait(0) the one at the first entry of m_lilyWaitPoints. After that she gets ahead and
    // waits for the player: "first" is played the first time and "again" the next, with "on"
    // whenever he has caught up and she restarts.
    const std::tuple<std::function<void()>, St00LilyMovement::State, const char*> steps[] = {
        {[] {}, WaitEvent, ""},
        {[&] { leader->EndWait(-1); }, WaitEvent, "point"},
        {[&] { leader->EndWait(0); }, WaitRur, "first"},
        {[&] { rig.Play("walk to: Leader"); }, WaitRur, "on again"},
        {[&] { rig.Play("walk to: Leader"); }, End, "on end"},
    };
    for (const auto& [deed, state, told] : steps) {
        deed();
        // At 2 m/s the whole path of 6 m takes about 3 s, so 2.5 s are enough for the part of it
        // that a step covers.
        rig.Wait(2.5);
        EXPECT_EQ(std::pair(leader->CurrentState(), rig.Told()), std::pair(state, std::string(told)));
    }
    EXPECT_LT(glm::distance(leader->Place()->Position(), {0, 1.4f, 7}), 0.01f);
}

TEST(CrouchArea, BarsWhoStandsAndKeepsHimDownUntilHeLeaves) {
    Stage rig(R"({"$name": "Arch", "$id": "arch", "$position": [0, 1, 2], "$components": [
            {"$type": "Collider", "m_isTrigger": true, "m_size": [2, 2, 1]}, {"$type": "St00CrouchAreaTrigger"},
            {"$type": "St00CrouchEvent", "m_player": "#sneak", "m_trigger": "#arch", "m_collider": "#bar",
             "m_crouchSequence": "#down", "m_standSequence": "#up"},
            {"$type": "St00CrouchDetector", "m_crouchSequence": "#down", "m_standSequence": "#up"}]},
        {"$id": "bar", "$position": [0, 1, 2], "$components": [{"$type": "Collider", "m_size": [2, 2, 1]}]},
        {"$name": "Beyond", "$position": [0, 0, 3.5]})",
              {"down", "up"});
    const auto area = rig.The<St00CrouchAreaTrigger>();
    rig.The<St00CrouchDetector>()->Play();
    rig.The<St00CrouchEvent>()->EnableCrouchSequence();
    // Upright, he is stopped by the solid bar that fills the arch, so he never gets into the
    // trigger.
    rig.Play("walk: 4");
    EXPECT_FALSE(area->IsAreaEnter());
    // The second crouch asks him to stand up under the arch, which is refused. It plays nothing,
    // so the record has a single "up" before the "down".
    rig.Play("crouch:\nwait: 0.5\nwalk to: Arch\ncrouch:\nwait: 0.5\ncrouches:");
    EXPECT_EQ(rig.Told(), "up down");
    // Standing up and crouching beyond the arch plays neither sequence, and coming back crouched
    // does not repeat "down".
    rig.Play("walk to: Beyond\ncrouch:\nnot crouches:\nwait: 0.5\ncrouch:\nwait: 0.5\nwalk to: Arch");
    EXPECT_EQ(rig.Told(), "");

    // This changes the view directly and so gets past the refusal, as a player's own body would.
    // The detector must still notice that he stands.
    Velin::VelinManager::Locomotion()->SetViewDownedForCrouch(false);  // as if he really stood up
    rig.Wait(1);
    EXPECT_EQ(rig.Told(), "up");
    // He is still under the arch, so the hold has to end with the area itself and not only when he
    // leaves.
    area->SetEnabled(false);
    EXPECT_FALSE(Velin::VelinManager::Locomotion()->IsDisableStandable());
}

TEST(CrouchArea, APassageCanBeMadeOfTwo) {
    // The text ends with a comma, so that parts can be strung together in front of a last object.
    const auto part = [](std::string_view name, float z) {
        return fmt::format(R"({{"$name": "{}", "$position": [0, 1, {}], "$components": [
            {{"$type": "Collider", "m_isTrigger": true, "m_size": [2, 2, 2]}}, {{"$type": "St00CrouchAreaTrigger"}}]}},)",
                           name, z);
    };
    Stage rig(part("First", 2) + part("Second", 3.5f) + R"({"$name": "Beyond", "$position": [0, 0, 6]})", {});
    const auto isKeptDown = [] { return Velin::VelinManager::Locomotion()->IsDisableStandable(); };
    // The parts overlap between z 2.5 and 3, so he enters the second before he leaves the first.
    // Leaving the first must not lift the hold of the second.
    rig.Play("walk to: Second");
    EXPECT_TRUE(isKeptDown());
    const auto second = rig.The<St00CrouchAreaTrigger>("Second");
    second->Self()->SetActive(false);
    // If the first part still counted him as inside, the hold would outlast the second one.
    EXPECT_FALSE(isKeptDown()) << "the first one was left on the way";
    // Switching the part on again while he stands in it prepares the last step, where the hold
    // must end because he walks out.
    second->Self()->SetActive(true);
    rig.Play("walk to: Beyond");
    EXPECT_FALSE(isKeptDown());
}

}  // namespace

}  // namespace Fennic::Solvane::Stealth
