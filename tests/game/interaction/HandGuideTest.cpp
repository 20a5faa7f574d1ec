/*
 * The first tests check the geometry of guide surfaces directly, comparing calculated hand poses
 * with sampled points and known angles. The rest build objects from JSON text, move simulated
 * hands to them and compare the tracked palm, the avatar's hand and the translucent ghost hand.
 * Both the ghost and the fade settings are read through the HandGuideManager instance, and the
 * avatar hands through PlayerHands, so each scene test builds its rig before it reads them.
 * Drawing in and fading run over frames, which is why frames pass between a movement and the check
 * of its result.
 */
#include "CountAllocations.h"
#include "engine/player/avatar/EntityAvatarPart.h"
#include "engine/player/avatar/HandPoseController.h"
#include "game/interaction/guide/GuideComponents.h"
#include "game/interaction/guide/HandGuideManager.h"
#include "game/interaction/guide/HandGuideProcessor.h"
#include "game/interaction/object/ObjectRig.h"
#include "host/animation/states/StateAnimator.h"
#include "host/frame/Clock.h"

#include <random>

namespace Fennic::Solvane::Interaction {
namespace {

using namespace Guide;
using enum Platform::VRDefine::HandType;

// ---- Surfaces ----

glm::vec3 Around(float degrees, float radius, float height = 0) {
    // The point starts on the +Z axis and turns about the up axis, so 0 degrees lies straight
    // ahead and the height survives the turn. Around(0, 0.3) is (0, 0, 0.3).
    return Host::AxisRotation(degrees, Host::Axis::Up) * glm::vec3(0, height, radius);
}

// A second description of a surface, written apart from the tested calculation so that the two can
// be compared. The normal takes a point in the same frame and need not have unit length, because
// only its direction is measured.
struct Surface {
    GuideSurfaceType type;
    std::function<glm::vec3(float u, float v)> point;  // in its frame, for u and v from 0 to 1
    std::function<glm::vec3(glm::vec3 point)> normal;
};

TEST(GuideSurface, NoPointOfItIsNearerToTheHandThanTheAnswer) {
    using enum GuideSurfaceType;
    // One setting serves all six surface types, since only SurfaceType changes between them. Both
    // offsets are non-zero, so an answer that ignored the offset frame and used the object's own
    // would fail.
    GuideSurfaceSetting setting{.PositionOffset = {0.1f, 0.2f, 0},
                                .RotationOffset = {20, 0, 50},
                                .Line_PositionA = {-0.2f, 0, 0},
                                .Line_PositionB = {0.2f, 0, 0.1f},
                                .Plane_Radius = 0.3f,
                                .Plane_Quad = {0.4f, 0.2f},
                                .Arc_Radius = 0.3f,
                                .Arc_CenterDegree = 30,
                                .Arc_Degree = 90,
                                .Cylinder_HeightA = -0.1f,
                                .Cylinder_RadiusA = 0.3f,
                                .Cylinder_HeightB = 0.1f,
                                .Cylinder_RadiusB = 0.1f,
                                .Sphere_Radius = 0.25f};
    const auto up = [](glm::vec3) { return Host::Axis::Up; };
    const auto outwards = [](glm::vec3 point) { return point; };
    // These formulas repeat the numbers of the setting by hand, so a change there must be made
    // here too. The arc is centred on 30 degrees and spans 90, hence 90 * u - 15, from -15 to 75.
    // The cylinder narrows from radius 0.3 to 0.1 while it rises by 0.2, so its side slopes at 45
    // degrees and its normal is the sum of equal parts outwards and up.
    const Surface surfaces[] = {
        {Line, [](float u, float) { return glm::vec3(0.4f * u - 0.2f, 0, 0.1f * u); }, up},
        {PlaneCircle, [](float u, float v) { return Around(360 * u, 0.3f * v); }, up},
        {PlaneQuad, [](float u, float v) { return glm::vec3(0.4f * u - 0.2f, 0, 0.2f * v - 0.1f); }, up},
        {Arc, [](float u, float) { return Around(90 * u - 15, 0.3f); }, outwards},
        {Cylinder, [](float u, float v) { return Around(360 * u, 0.3f - 0.2f * v, 0.2f * v - 0.1f); },
         [](glm::vec3 point) { return Host::Normalised(glm::vec3(point.x, 0, point.z)) + Host::Axis::Up; }},
        {Sphere,
         [](float u, float v) { return Host::EulerRotation({180 * v - 90, 360 * u, 0}) * glm::vec3(0, 0, 0.25f); },
         outwards},
    };
    const Host::Pose object{{1, 2, 3}, Host::EulerRotation({10, 70, 0})};
    const Host::Pose frame = CalculateTransform(object, setting.PositionOffset, setting.RotationOffset);
    // A fixed seed repeats the same hands on each run, so a failure can be reproduced.
    std::mt19937 random(1);
    const auto any = [&] {
        std::uniform_real_distribution<float> between(-0.5f, 0.5f);
        // Braces evaluate the three draws from left to right, whereas function arguments would
        // leave their order open.
        return glm::vec3{between(random), between(random), between(random)};
    };

    for (const Surface& surface : surfaces) {
        SCOPED_TRACE(Host::EnumText(surface.type));
        setting.SurfaceType = surface.type;
        for (int round = 0; round < 10; ++round) {
            // Positions lie up to 0.5 from the frame's origin on each axis, and the same draw
            // times 360 gives angles from -180 to 180 degrees. Even rounds test a left hand and
            // odd rounds a right one.
            const GuidedHand hand{{frame.position + any(), Host::EulerRotation(any() * 360.0f)}, round % 2 == 0};
            const Host::Pose answer = CalculateNearestPose(setting, object, hand).value();
            float nearestToHand = 100;
            float nearestToAnswer = 100;
            // One counter walks a grid of 61 by 61 points: the remainder gives u and the whole
            // quotient gives v, each in steps of 1/60. Sample 62, for instance, has u = 1/60 and v
            // = 1/60. Both ends, 0 and 1, are included.
            for (int sample = 0; sample < 61 * 61; ++sample) {
                const glm::vec3 point =
                    frame.position + frame.rotation * surface.point(sample % 61 / 60.0f, sample / 61 / 60.0f);
                nearestToHand = std::min(nearestToHand, glm::distance(point, hand.pose.position));
                nearestToAnswer = std::min(nearestToAnswer, glm::distance(point, answer.position));
            }
            // Each sample lies on the surface, so the truly nearest point cannot be farther away
            // than the best sample. The small allowance covers rounding.
            EXPECT_LE(glm::distance(answer.position, hand.pose.position), nearestToHand + 1e-5f);
            // This check keeps the answer on the surface; without it, returning the hand's own
            // position would pass the one above. The coarsest spacing is 6 degrees on a radius of
            // 0.3, about 0.031, so a point on the surface is at most about 0.016 from a sample.
            EXPECT_LT(nearestToAnswer, 0.02);
            // The normals are written in the surface's frame, so the answer is taken back into
            // that frame first and the normal is turned out again for the comparison.
            const glm::vec3 normal = surface.normal(glm::inverse(frame.rotation) * (answer.position - frame.position));
            EXPECT_LT(Host::Angle(GuidedHand{answer, hand.isLeft}.BackAxis(), frame.rotation * normal), 0.2);
        }
    }
}

TEST(GuideSurface, HasNoAnswerWhereNoPointIsNearestAndTurnsTheSecondAxis) {
    using enum GuideSurfaceType;
    // Object and hand both have their default poses, so the hand sits at the very centre, where no
    // single point is nearest. The result must then be empty instead of an arbitrary pick, and the
    // same holds for the number 9 cast to a surface type.
    for (const GuideSurfaceType type : {Arc, Cylinder, Sphere, GuideSurfaceType(9)}) {
        EXPECT_FALSE(CalculateNearestPose({.SurfaceType = type, .Cylinder_HeightB = 1, .Sphere_Radius = 1}, {}, {}));
    }
    // The hand is tilted by 70 degrees. A tolerance of 0 leaves the forward axis where it was, 30
    // lets it turn by the full 30, and 80, which is more than the tilt, leaves it unturned again.
    for (const auto& [fuzzy, expected] : {std::pair{0, 0}, {30, 30}, {80, 0}}) {
        const GuidedHand hand{{{}, Host::EulerRotation({70, 0, 0})}, false, true};
        const glm::quat turned = CalculateSurfaceQuaternion(hand, Host::Axis::Forward, Host::Axis::Right, fuzzy);
        EXPECT_NEAR(Host::Angle(turned * Host::Axis::Forward, Host::Axis::Forward), expected, 0.1) << fuzzy;
    }
}

// ---- Guided hands ----

/// An object whose guide is a disc of 10 cm at the height of its origin.
std::string Guided(std::string_view name, const glm::vec3& place, std::string_view mode, std::string_view module = "") {
    // Doubled braces stand for single ones in a format text, so {{{}}} wraps its argument in JSON
    // braces. Mode and module are therefore passed as bare members, and an empty text gives an
    // empty object.
    return Prop(name, place, fmt::format(R"("m_HasGuideInteraction": true, "m_HandGuide": {{{}}})", module),
                fmt::format(R"({{"$type": "HandGuideProcessor", "m_guideMode": {{{}}}, "m_settings": [{{
                    "SurfaceType": "PlaneCircle", "Plane_Radius": 0.1, "CheckLeft": true, "CheckRight": true}}]}})",
                            mode));
}

// Five centimetres over the disc is near enough to be guided, yet far enough that a hand drawn
// onto the disc is clearly apart from the palm.
constexpr glm::vec3 Above{0, 0.05f, 0};

// This is the place of the hand that the player sees. It parts from rig.Palm() once a guide draws
// it in, and the tests measure that difference.
glm::vec3 AvatarHand(Platform::VRDefine::HandType side) {
    return PlayerHands::SpawnedHand(side)->Place()->Position();
}

// The result is a share of the ghost's full opacity, from 0 for none to 1 for fully shown. An
// inactive ghost counts as 0 whatever its material still holds. Only the right hand's ghost is
// read.
float GhostAlpha() {
    const HandGuideManager::References& hand = HandGuideManager::Instance()->RightHand;
    return hand.Ghost->IsActiveSelf() ? hand.GhostMaterial->GetColor("_BaseColor").a / hand.GhostColor.a : 0;
}

TEST(HandGuide, ShowsTheGhostAndDrawsTheHandInAsItsModeSays) {
    struct Case {
        const char* name;
        const char* mode;
        const char* module;
        const char* seen;  // on a touch, on a grab, and after the hand has moved aside
    };
    // Each text holds three pairs of ghost and hand. "Normal" shows the ghost on a touch while the
    // hand stays free, swaps it for a drawn hand on a grab, and then keeps that hand in place.
    // "Free" differs only in the last pair, where the hand slides along with the palm.
    const Case cases[] = {
        {"Normal", "", "", "ghost free, none drawn, none locked"},
        {"Free", R"("LockStyle": "FreeHand")", "", "ghost free, none drawn, none drawn"},
        {"Unseen", R"("GuideStyle": "InvisibleGuide")", "", "none free, none drawn, none locked"},
        {"LeftOnly", R"("EnableRight": false)", "", "none free, none free, none free"},
        {"HoverSelect", "", R"("m_hoverSelect": true)", "none drawn, none drawn, none locked"},
        {"OnlyHover", "", R"("m_onlyHover": true, "m_hoverSelect": true)", "ghost free, none free, none free"},
    };
    // Subtracting the array's start gives the index of the case, which works only while the case
    // is passed by reference to the array's own element. The objects stand 0.4 apart, so the third
    // is 0.8 to the side.
    const auto placeOf = [&](const Case& each) { return Front + glm::vec3(0.4f * (&each - cases), 0, 0); };
    // The empty first object lets each later one be added with a comma in front.
    std::string objects = "{}";
    for (const Case& each : cases) {
        objects += ", " + Guided(each.name, placeOf(each), each.mode, each.module);
    }
    ObjectRig rig(objects);
    for (const Case& each : cases) {
        const auto seen = [&] {
            rig.Wait(0.4);
            const glm::vec3 off = rig.Palm().Place()->Position() - AvatarHand(Right);
            // A hand on the palm is free, and one exactly 5 cm below it is drawn in. Anything else
            // counts as locked: after the palm moves 4 cm aside, a hand that stayed put is 4 cm
            // off from the drawn position.
            const char* const hand = glm::length(off) < 0.001f            ? "free"
                                     : glm::distance(off, Above) < 0.001f ? "drawn"
                                                                          : "locked";
            return fmt::format("{} {}", GhostAlpha() == 1 ? "ghost" : GhostAlpha() == 0 ? "none" : "half", hand);
        };
        rig.PutHand(placeOf(each) + Above);
        std::string all = seen();
        rig.SetGrip(true);
        all += ", " + seen();
        rig.PutHand(placeOf(each) + Above + glm::vec3(0.04f, 0, 0));
        EXPECT_EQ(all + ", " + seen(), each.seen) << each.name;
        rig.Leave();
    }
}

TEST(HandGuide, TheGhostFadesInAndGlidesSixtyCentimetresInASecond) {
    ObjectRig rig(Guided("Plate", Front, ""));
    const auto ghost = [] { return HandGuideManager::Instance()->RightHand.GhostHandJoint->Place()->Position().x; };
    // The last argument is the number of frames to run, here few enough to catch the ghost half
    // faded in.
    rig.PutHand(Front + Above + glm::vec3(-0.05f, 0, 0), Hand::Right, 10);
    EXPECT_NEAR(GhostAlpha(), 0.5, 0.15);
    rig.PutHand(Front + Above + glm::vec3(0.05f, 0, 0), Hand::Right, 3);
    // Three frames carry the ghost from -0.05 to -0.02, so it covers 0.01 a frame, which is 0.6 in
    // a second of 60 frames.
    EXPECT_NEAR(ghost(), -0.02, 0.001);
    rig.Frames(8);
    // Eight more frames would allow 0.08 but only 0.07 is left, so this also shows that the ghost
    // stops at its target.
    EXPECT_NEAR(ghost(), 0.05, 0.001);
    Host::Clock::SetTimeScale(0.5f);  // as in frames that are half as long
    rig.PutHand(Front + Above + glm::vec3(-0.05f, 0, 0), Hand::Right, 4);
    // At half speed a frame covers 0.005, so four frames bring the ghost from 0.05 to 0.03.
    EXPECT_NEAR(ghost(), 0.03, 0.001);
}

TEST(HandGuide, OfTwoHandsInOneGuideTheLaterIsDrawnInAlsoWithoutFadeTimes) {
    ObjectRig rig(Guided("Plate", Front, "", R"("m_hoverSelect": true)"));
    HandGuideManager::Animations& animations = HandGuideManager::Instance()->AnimationSettings;
    // These are the manager's own settings, held by reference. With both times at zero the
    // movement has to be complete at once, with no duration by which progress could be divided.
    animations.RealHandMoveTime = animations.ShowGhostHandTime = 0;
    // A drawn hand lies at the height of the disc, while a free one stays 5 cm above it.
    const auto isDrawnIn = [](auto side) { return std::abs(AvatarHand(side).y - Front.y) < 0.001f; };
    rig.PutHand(Front + Above, Hand::Left);
    rig.PutHand(Front + Above);
    EXPECT_TRUE(isDrawnIn(Right) && !isDrawnIn(Left));
    // Once the later hand has gone, the guide must fall back to the one that is still there.
    rig.PutHand(rig.Away);
    EXPECT_TRUE(isDrawnIn(Left));
}

TEST(HandGuide, FollowsTheWiredEventsOfAnyInteractableToItsBestWeightedSurface) {
    const auto call = [](const char* event, const char* operation) {
        // This wires one event of the interactable to the processor on the same object.
        // "m_hoverEntered" with "HoverEnter" calls OnGuide_XRTKHoverEnter, and "pass" hands the
        // event's arguments on.
        return fmt::format(R"("{}": [{{"to": "#Rail", "call": "OnGuide_XRTK{}", "pass": true}}])", event, operation);
    };
    // The second disc lies 10 cm below the first, accepts right hands only and has a ScoreRate of
    // 0.1.
    ObjectRig rig(
        Thing("Rail", Front,
              Listed(R"({"$type": "HandGuideProcessor", "m_guideMode": {"DualGuide": true, "NoInterpolate": true},
        "m_settings": [{"SurfaceType": "PlaneCircle", "Plane_Radius": 0.1, "CheckLeft": true, "CheckRight": true},
                       {"SurfaceType": "PlaneCircle", "Plane_Radius": 0.1, "CheckRight": true, "ScoreRate": 0.1,
                        "PositionOffset": [0, -0.1, 0]}]},
        {"$type": "SimpleInteractable", "m_SelectMode": "Several")",
                     call("m_hoverEntered", "HoverEnter"), call("m_hoverExited", "HoverExit"),
                     call("m_selectEntered", "SelectEnter"), call("m_selectExited", "SelectExit") + "}")));
    const auto ghost = [] { return HandGuideManager::Instance()->RightHand.GhostHandJoint->Place()->Position(); };
    rig.PutHand(Front + glm::vec3(-0.04f, 0.02f, 0), Hand::Right, 30);
    // The ghost crosses 8 cm within two frames. At the usual 1 cm a frame it would have covered
    // only 2 cm, so NoInterpolate has to be at work.
    rig.PutHand(Front + glm::vec3(0.04f, 0.02f, 0), Hand::Right, 2);
    EXPECT_NEAR(ghost().x, 0.04, 0.001);

    rig.The<HandGuideProcessor>("Rail")->OnGuide_RightEnableForceDisableGhost();
    rig.SetGrip(true);
    EXPECT_EQ(GhostAlpha(), 0);
    rig.Take(Front + glm::vec3(0, 0.02f, 0), Hand::Left);
    rig.Wait(0.4);
    EXPECT_NEAR(AvatarHand(Left).y, Front.y, 0.001);
    // The right hand is 2 cm above the first disc and 12 cm above the second, yet it goes to the
    // second because of that disc's ScoreRate. The left hand can only use the first.
    EXPECT_NEAR(AvatarHand(Right).y, Front.y - 0.1f, 0.001);

    rig.Leave(Hand::Left);
    rig.Leave();
    for (const auto side : {Left, Right}) {
        // A score of -1 stands for a side that no longer has a guide here, so both hands must have
        // been let out completely.
        EXPECT_EQ(rig.The<HandGuideProcessor>("Rail")->GetDrawScore(side), -1);
    }
}

TEST(HandGuide, TwoHandsInTwoGuidesBothGetTheirGesturesBack) {
    ObjectRig rig(Guided("Plate", Front, R"("HandPose": "Place")"),
                  Guided("Handle", Side, R"("HandPose": "GrabGunPressed")"));
    rig.Take(Front, Hand::Left);
    rig.Take(Side);
    rig.Play("fingers: left Place\nfingers: right GrabGunPressed");
    rig.Leave(Hand::Left);
    // The handle is destroyed while the right hand still holds it. The gesture must return all the
    // same, although the guide that set it is gone.
    Host::DestroyNow(rig.Named("Handle").Self());
    rig.Leave();
    rig.Play("fingers: left Neutral\nfingers: right Neutral");
    for (const auto side : {Left, Right}) {
        EXPECT_EQ(PlayerHands::SpawnedHand(side)->HandPoseController->gestureWeight, 1);
    }
}

TEST(HandGuide, AHandAmongTenObjectsWithAGhostAllocatesNothing) {
    std::string objects = "{}";
    for (int i = 0; i < 10; ++i) {
        // The ten discs start 5 mm apart, 4.5 cm from first to last, so with a radius of 10 cm the
        // hand is above all of them at once.
        objects += ", " + Guided(fmt::format("Plate{}", i), Front + glm::vec3(0.005f * i, 0, 0), "");
    }
    ObjectRig rig(objects);
    rig.PutHand(Front + Above);
    // The long wait lets the fade and any first-time allocations finish before counting begins.
    rig.Wait(3);
    // Without a visible ghost the count of zero would prove nothing, so the test stops here if it
    // is missing.
    ASSERT_EQ(GhostAlpha(), 1);
    EXPECT_EQ(AllocationsOf([&] { rig.Wait(1); }), 0);
}

TEST(HandGuidePoseController, PlaysEachSidesOwnStateAndBeginsAnewWhenEnabled) {
    // The text closes an object that each use below opens with its own name and id, so the two
    // models differ in nothing else.
    const std::string model = R"("$components": [{"$type": "StateAnimator", "m_chart": "Poses"}]})";
    ControlRig rig(
        Listed(R"({"$name": "Left", "$id": "left", )" + model, R"({"$name": "Right", "$id": "right", )" + model,
               R"({"$components": [{"$type": "HandGuidePoseController", "m_initialFlag": 9,
                              "m_leftGhostHand": "#left", "m_rightRealHand": "#right", "m_initialLeftPose": "Open"}]})"),
        Device::Headset,
        {{"poses/catalogue.json", "", R"([{"address": "Poses", "file": "chart.json", "type": "StateChart"}])"},
         {"poses/chart.json", "", R"({"layers": [{"start": "root|Rur_Avatar_m_001", "states": {
                        "root|Rur_Avatar_m_001": {}, "root|Rur_Avatar_m_003": {}, "root|Rur_Avatar_m_010": {}}}]})"}});
    const auto plays = [&](const char* name, const char* number) {
        // A pose set from outside reaches the animator within these two frames; reading the state
        // straight away could still give the old one.
        rig.Frames(2);
        return rig.The<Host::StateAnimator>(name)->Current().Is(fmt::format("root|Rur_Avatar_m_{}", number));
    };
    const auto poses = rig.The<HandGuidePoseController>();
    poses->SetPoseLeft(HandGuidePoseController::Pose(9));
    poses->SetPoseRight(HandGuidePoseController::Pose::Grip);
    EXPECT_TRUE(plays("Left", "001") && plays("Right", "010"));
    // Switching the controller off and on drops both poses that were set. The left model takes its
    // initial pose "Open", state 003, and the right one, which has none given, goes to 001.
    poses->SetEnabled(false);
    poses->SetEnabled(true);
    EXPECT_TRUE(plays("Left", "003") && plays("Right", "001"));
}

TEST(GuideInteractableProcessor, SwitchesItsGuideAndItsModelsOffAtTheFirstSelect) {
    ObjectRig rig(Thing("Hint", Side, R"({"$type": "SimpleInteractable"})"),
                  R"({"$name": "Model", "$id": "Model", "$components": [{"$type": "StateAnimator"}]})",
                  Thing("Handle", Front, R"({"$type": "SimpleInteractable"},
                      {"$type": "HandGuidePoseController", "m_initialFlag": "RightGhostHand", "m_rightGhostHand": "#Model"},
                      {"$type": "GuideInteractableFacade", "m_targetInteractable": "#Handle", "m_disableAfterTargetSelected": true},
                      {"$type": "GuideInteractableProcessor", "m_guideInteractableFacade": "#Handle", "m_guideInteractables": ["#Hint"],
                       "m_targetInteractorLayerMask": ["RightHand"],
                       "m_targetSelectEntered": [{"to": "#Handle", "call": "SetDrawFlag", "with": "None"}]})"));
    // The first value tells whether the hint can be used, the second whether the model can be
    // found, which it cannot once it is switched off.
    const auto isOn = [&] { return std::pair{rig.The<Host::Interactable>("Hint")->IsEnabled(), !!FindNamed("Model")}; };
    rig.Take(Front, Hand::Left);
    rig.Leave(Hand::Left);
    // The layer mask names only the right hand, so a select by the left one must change nothing.
    EXPECT_EQ(isOn(), std::pair(true, true));
    rig.Take(Front);
    // The first right-handed select disables the hint and also fires the wired SetDrawFlag call
    // with "None", which puts the model away.
    EXPECT_EQ(isOn(), std::pair(false, false));
}

}  // namespace
}  // namespace Fennic::Solvane::Interaction
