/*
 * Runs the rays, movers, rotater and colour tween of the puzzles over simulated time, and compares
 * where they end up and which events they raised. In the ray test one PuzzleRaycaster feeds the
 * receivers, the tail and the validator, and the receivers hear of changes, not of a steady ray.
 * Frames or Wait has to run between a request and its check, since the devices work as time
 * passes.
 */
#include "game/devices/DeviceRig.h"
#include "game/devices/puzzle/rays/MaterialColorTween.h"
#include "game/devices/puzzle/rays/PuzzleMovers.h"
#include "game/devices/puzzle/rays/PuzzleRaycaster.h"
#include "host/picture/materials/Material.h"
#include "host/picture/visuals/Visual.h"

namespace Fennic::Solvane::Puzzle {
namespace {

TEST(PuzzleRaycaster, TellsReceiversWhenItComesAndGoes) {
    const char* const receiver = R"({"$type": "PuzzleReceivedRayChecker"})";
    // Nothing hangs 5 units above the ray, which is also how far a ray goes when it meets nothing,
    // so the tail belongs there on a miss. The Wall's own ray meets nothing either and ends at
    // (-1, 5, 5).
    ControlRig rig(Listed(Thing("A", {0, 5, 1}, receiver), Thing("B", {1, 5, 0}, receiver),
                          Thing("Wall", {-1, 5, 0}, R"({"$type": "SimplePuzzleRaycaster", "m_ray": "#Wall"})"),
                          Object("Nothing", "", {0, 10, 0}), R"({"$name": "Ray", "$id": "Ray", "$position": [0, 5, 0],
        "$rotation": [-90, 0, 0], "$children": [{"$name": "Tail", "$id": "Tail"}], "$components": [
            {"$type": "PuzzleRaycaster", "m_ray": "#Ray"},
            {"$type": "PrismLaserRaycastTail", "m_raycaster": "#Ray", "m_tail": "#Tail"},
            {"$type": "PuzzleRaycastValidator", "m_raycaster": "#Ray", "m_targets": ["#B"]}]})"));
    for (const std::string name : {"A", "B"}) {
        rig.Watch<>(*rig.The<PuzzleReceivedRayChecker>(name), {"m_successEvent", "m_failureEvent"}, name + ".");
    }
    const auto ray = rig.The<PuzzleRaycaster>();
    const std::tuple<std::string_view, bool, const char*> cases[] = {
        {"A", true, "A.success"},    {"A", true, ""},           {"B", true, "A.failure B.success"},
        {"Wall", true, "B.failure"}, {"A", true, "A.success"},  {"Nothing", true, ""},
        {"A", true, "A.success"},    {"A", false, "A.failure"}, {"A", false, ""},
        {"A", true, "A.success"},
    };
    for (const auto& [aim, isOn, notices] : cases) {
        ray->Place()->LookAt(rig.Named(aim).Position());
        ray->SetRaycastEnable(isOn);
        // The validator's own cast must not keep the news from the receivers.
        EXPECT_EQ(rig.The<PuzzleRaycastValidator>()->Validate(), aim == "B");
        rig.Frames(3);
        EXPECT_EQ(rig.Heard(), notices) << aim;
        EXPECT_LT(glm::distance(rig.Named("Tail").Position(), rig.Named(aim).Position()), 0.04f) << aim;
    }
    EXPECT_EQ(rig.The<SimplePuzzleRaycaster>()->Value().m_point, glm::vec3(-1, 5, 5));

    // A receiver that is switched off under the ray, and on again, has to end up lit.
    const Host::Ref<Host::SceneObject> a = rig.Named("A").Self();
    // Both notices are read together at the end, so what counts is their order: the failure from
    // looking away must not come after the success.
    a->SetActive(false);
    ray->Place()->LookAt(rig.Named("Wall").Position());
    rig.Frames(3);
    ray->Place()->LookAt(a->Place()->Position());
    a->SetActive(true);
    rig.Frames(3);
    EXPECT_EQ(rig.Heard(), "A.failure A.success");

    // SendFailureEvent tells A and forgets it. The cast into the void and the switch-off that
    // follow would report the loss again if A were still remembered.
    ray->SendFailureEvent();
    ray->Place()->LookAt({0, 10, 0});
    ray->RaycastRecursively();
    ray->SetRaycastEnable(false);
    rig.Frames(3);
    EXPECT_EQ(rig.Heard(), "A.failure") << "the forgotten receiver hears no second one";
}

TEST(PuzzleMovers, StopAtTheirLimitsAndSaySoOnce) {
    ControlRig rig(
        Listed(Object("Mirror", R"({"$type": "PuzzleFreeRotater", "m_rotateSpeed": 90})"),
               Object("Shutter", R"({"$type": "PuzzlePositionMover", "m_moveSpeed": 3, "m_moveDownLimit": -0.25})")));
    const auto mirror = rig.The<PuzzleFreeRotater>();
    const auto shutter = rig.The<PuzzlePositionMover>();
    rig.Watch<>(*mirror, {"m_stoppedEvent"});
    rig.Watch<>(*shutter, {"m_stoppedEvent"});

    mirror->ActivateRotateUp();
    shutter->ActivateMoveUp();
    // A second at these speeds would reach 90 degrees and 3 units, so 60 and 1 are the upper
    // limits when none is authored. Reaching them raises nothing.
    rig.Wait(1);
    EXPECT_NEAR(mirror->Place()->EulerAngles().z, 60, 0.01f);
    EXPECT_NEAR(shutter->Place()->Position().y, 1, 1e-4f);
    EXPECT_EQ(rig.Heard(), "");

    mirror->ActivateRotateDown();
    shutter->ActivateMoveDown();
    // Half a second takes the mirror from 60 to 15, and would take the shutter from 1 to -0.5,
    // past its limit of -0.25. The second wait shows that both have come to rest.
    rig.Wait(0.5);
    mirror->DeactivateRotate();
    shutter->DeactivateMove();
    rig.Wait(0.5);
    EXPECT_NEAR(mirror->Place()->EulerAngles().z, 15, 0.01f);
    EXPECT_NEAR(shutter->Place()->Position().y, -0.25f, 1e-4f);
    EXPECT_EQ(rig.Heard(), "stopped stopped");
}

TEST(PuzzleRotater, FinishesTheUnitThatItIsIn) {
    ControlRig rig(Object("Prism", R"({"$type": "PuzzleRotater", "m_axis": "Y"})"));
    const auto prism = rig.The<PuzzleRotater>();
    rig.Watch<>(*prism, {"m_stoppedEvent"});
    struct Case {
        float secondsPerUnit;
        int framesHeld;
        int units;
    };
    // A unit is 90 degrees and is finished even when rotation is switched off within it: 36 frames
    // end in the second half-second unit, 80 in the third. With a time of 0 or 0.001 a frame turns
    // just one unit. With no frame held, the prism stays put but still reports its stop.
    for (const auto [secondsPerUnit, framesHeld, units] :
         {Case{0.5f, 0, 0}, {0.5f, 1, 1}, {0.5f, 36, 2}, {0.5f, 80, 3}, {0, 3, 3}, {0.001f, 2, 2}}) {
        const float before = prism->Place()->EulerAngles().y;
        Field<float>(prism, "m_rotateTime") = secondsPerUnit;
        prism->SetRotateActive(true);
        rig.Frames(framesHeld);
        prism->SetRotateActive(false);
        // The wait outlasts the longest unit, 0.5 seconds. Angles are compared around the circle,
        // since three units from 270 lead to 540, which is the same as 180.
        rig.Wait(0.6);
        EXPECT_NEAR(Host::AngleDifference(before + 90.0f * units, prism->Place()->EulerAngles().y), 0, 0.01f)
            << framesHeld;
        EXPECT_EQ(rig.Heard(), "stopped") << framesHeld;
    }
}

TEST(MaterialColorTween, FadesItsPropertyAndGivesThatBack) {
    ControlRig rig(R"({"$name": "Gem", "$id": "Gem", "$active": false, "$components": [
        {"$type": "MeshVisual", "m_materials": ["Pictures/Plain"]},
        {"$type": "MaterialColorTween", "m_renderer": "#Gem", "m_property": "_EmissionColor", "m_color": [1, 0, 0]}]})");
    const auto tween = rig.The<MaterialColorTween>();
    const auto material = tween->Self()->Get<Host::Visual>()->SharedMaterial();
    const Host::Color authored = material->GetColor("_EmissionColor");
    // Run comes while the gem is switched off, yet the fade is half done after half a second of
    // being active. Cancel then leaves the colour where it stands.
    tween->Run();
    tween->Self()->SetActive(true);
    rig.Wait(0.5);
    tween->Cancel();
    rig.Wait(1);
    EXPECT_NEAR(material->GetColor("_EmissionColor").r, 0.5f, 0.06f);

    tween->Run();
    // Only the component goes, with its fade under way, and that puts the authored colour back,
    // which Cancel did not.
    Host::Destroy(tween);
    rig.Wait(0.5);
    EXPECT_EQ(material->GetColor("_EmissionColor"), authored);
}

}  // namespace
}  // namespace Fennic::Solvane::Puzzle
