/*
 * Drives the fingers and the wrist of avatar 1's right hand, either through the sensors of a
 * simulated controller or by setting pose weights directly. The weights decide on a strongest
 * pose, which bends the finger bone away from a root pose in proportion to its weight and may turn
 * the wrist. The tests read the result at these three places: the winning pose with its weight,
 * the bend of the bone and the yaw of the wrist. Since the poses bend by different angles, the
 * bend alone tells which one is in effect.
 */
#include "engine/player/avatar/AvatarRig.h"

namespace Fennic::Velin {
namespace {

using enum HandPose;
using Host::HandControl;

// The fields at its end are initialised in their order, and `avatar` has to come first, because
// `fingers` is a reference to a controller on that avatar's hand.
struct HandRig : AvatarRig {
    /// Degrees by which the finger is bent.
    float Bend() const { return Host::Angle(Host::NoRotation, fingers.HandTransforms[0]->LocalRotation()); }
    // The controller sits on a child of the wrist, hence the parent. The difference is signed, so
    // -70 is not read as 290.
    float WristYaw() const { return Host::AngleDifference(0, fingers.Place()->Parent()->EulerAngles().y); }

    /// "t" touches the thumb's sensor and "i" the index finger's; "I" and "M" press trigger and grip.
    void Feel(std::string_view sensors) {
        // Every call sets all four sensors, and those not named are released, so nothing is left
        // over from the case before.
        auto& controller = headset->right;
        sensors.contains('t') ? controller.Touch(HandControl::Stick) : controller.Leave(HandControl::Stick);
        sensors.contains('i') ? controller.Touch(HandControl::Trigger) : controller.Leave(HandControl::Trigger);
        controller.trigger = sensors.contains('I') ? 1 : 0;
        controller.gripValue = sensors.contains('M') ? 1 : 0;
        Frames(2);
    }

    /// The strongest pose with its weight: "Neutral 0.1".
    std::string Winner() const {
        // Gives an empty string when the strongest pose has no entry among the weights, which then
        // fails the comparison instead of crashing.
        for (const auto& [pose, data] : fingers.Weights().Entries()) {
            if (pose == fingers.StrongestPose()) {
                return fmt::format("{} {:.2}", Host::EnumText(pose), data.Weight);
            }
        }
        return {};
    }

    Host::Ref<EntityAvatarParent> avatar = Wear(1);
    HandPoseController& fingers = *avatar->HandRight()->HandPoseController;
};

TEST(HandPoseController, TurnsSensorsIntoGesturesByTheTableOfItsMode) {
    const struct {
        const char* sensors;
        const char* normal;
        const char* grabbable;
    } cases[] = {{"", "Neutral 0.1", "Neutral 0.1"},
                 {"t", "GestureThumb 0.95", "GestureThumb 0.95"},
                 {"M", "GestureMiddle 0.95", "GestureIndexMiddle 0.95"},
                 {"tM", "GestureThumbMiddle 0.95", "GestureAll 0.95"},
                 {"i", "GestureIndexMiddle 0.5", "GestureIndexMiddle 0.5"},
                 {"I", "GestureIndexMiddle 0.5", "GestureIndexMiddle 0.95"},
                 {"iM", "GestureIndexMiddle 0.95", "GestureIndexMiddle 0.95"},
                 {"ti", "GestureAll 0.5", "GestureAll 0.5"},
                 {"tI", "GestureAll 0.5", "GestureAll 0.95"},
                 {"tiM", "GestureAll 0.95", "GestureAll 0.95"}};
    HandRig rig;
    // Neutral has a weight of 0.1 and wins when no sensor speaks. Take "tI": in Normal the pressed
    // trigger with an open grip gives GestureAll just 0.5, in Grabbable the same press gives 0.95.
    // The grip alone bends the middle finger in Normal, and the index finger with it in Grabbable.
    for (const auto& [sensors, normal, grabbable] : cases) {
        rig.fingers.Mode = HandPoseController::GestureMode::Normal;
        rig.Feel(sensors);
        EXPECT_EQ(rig.Winner(), normal) << sensors;
        rig.fingers.Mode = HandPoseController::GestureMode::Grabbable;
        rig.Frames(1);
        EXPECT_EQ(rig.Winner(), grabbable) << sensors;
    }
    // The sensors were those of the right controller, so the left hand must not have moved.
    EXPECT_EQ(rig.avatar->HandLeft()->HandPoseController->StrongestPose(), Neutral);

    // Switched off, gestures keep their last weights until they are reset.
    rig.fingers.gestureWeight = 0.05f;
    rig.Feel("");
    // The sensors are released, but the last weight from "tiM" stays.
    EXPECT_EQ(rig.Winner(), "GestureAll 0.95");
    rig.fingers.ResetGesture();
    // Neutral keeps its 0.1 even when it is removed, so the hand still has a pose to fall back on.
    rig.fingers.RemoveWeight(Neutral);
    EXPECT_EQ(rig.Winner(), "Neutral 0.1");
}

TEST(HandPoseController, BendsTheFingersFromTheRootPoseTowardsTheStrongest) {
    HandRig rig;
    rig.Feel("tiM");
    rig.Wait(1);
    // The root pose is Neutral at 0 degrees, so GestureAll with its 106 degrees bends the finger
    // by 0.95 of them, about 100.7.
    EXPECT_NEAR(rig.Bend(), 0.95f * 106, 2);

    rig.fingers.UpdateWeight(Place, 1);
    rig.fingers.UpdateWeight(GrabGun, 1);  // of equal weights the earlier wins
    const float before = rig.Bend();
    rig.Wait(0.125);
    // The finger turns at 180 degrees per second: in 0.125 s it goes 22.5 degrees, from about
    // 100.7 to 78.2, on its way to the 60 of `Place`.
    EXPECT_NEAR(rig.Bend(), before - 180 * 0.125f, 0.1f);
    rig.Wait(1);
    EXPECT_NEAR(rig.Bend(), 60, 0.1f);

    rig.Feel("");
    rig.fingers.RemoveWeight(GrabGun);
    rig.fingers.UpdateWeight(Place, 0.5f);
    rig.fingers.SetRootPose(GestureThumb);
    rig.Wait(1);
    // The root is now 100 degrees and `Place` 60; at a weight of 0.5 the finger stops halfway, at
    // 80.
    EXPECT_NEAR(rig.Bend(), 80, 0.1f);
    // Takes the strongest pose in full, without regard to weight or easing, and does so within the
    // call.
    rig.fingers.ForceUpdateFinger();
    EXPECT_NEAR(rig.Bend(), 60, 0.1f);
}

TEST(HandPoseController, LeavesTheFingersAloneForAPoseThatIsTooShort) {
    HandRig rig;
    rig.fingers.UpdatePlacePose();
    // This pose has one rotation for two entries. It is skipped as a whole: even the bone that its
    // 3 degrees would fit stays at 60, and nothing is logged.
    rig.fingers.UpdateWeight(GrabGunPressed, 1);
    rig.Wait(0.5);
    rig.fingers.ForceUpdateFinger();
    rig.fingers.UpdateGrabGunPressedPose();
    EXPECT_NEAR(rig.Bend(), 60, 0.1f);
    EXPECT_TRUE(rig.log.empty());

    rig.fingers.SetGrabGunPressedPose();
    rig.fingers.UpdateNeutralPose();
    rig.Wait(0.5);
    EXPECT_NEAR(rig.Bend(), 60, 0.1f);
}

TEST(HandPoseController, TurnsTheWristAsFarAsAnOverrideWeighs) {
    HandRig rig;
    rig.headset->right.grip.rotation = Host::AxisRotation(20, Host::Axis::Up);
    // The wrist goes from the controller's 20 towards 80 by the weight: 1 gives 80 and 0.5 gives
    // 50. At 0.1 the pose merely equals Neutral, and the wrist stays at 20 instead of going to 26.
    for (const auto& [weight, yaw] : {std::pair(1.0f, 80.0f), {0.5f, 50.0f}, {0.1f, 20.0f}}) {
        rig.fingers.UpdateWeight(Place, weight, true, Host::AxisRotation(80, Host::Axis::Up));
        rig.Wait(1);
        EXPECT_NEAR(rig.WristYaw(), yaw, 0.1f) << weight;
    }
    // Without easing a single frame is enough for the wrist to arrive.
    rig.fingers.ShouldEasing = false;
    rig.fingers.SetRootRot(Host::AxisRotation(-70, Host::Axis::Up));
    rig.Frames(1);
    EXPECT_NEAR(rig.WristYaw(), -70, 0.1f);
    rig.fingers.ResetRootRot();
    rig.Frames(1);
    EXPECT_NEAR(rig.WristYaw(), 20, 0.1f);
}

TEST(HandPoseController, FindsOnlyTheBonesOfItsOwnHand) {
    HandRig rig;
    const auto own = rig.fingers.HandTransforms[0];
    // Brings a second set of bones with the same names into the scene, which the search below must
    // not pick up.
    rig.Wear(2);
    rig.fingers.FindBone();
    // The search replaces the two entries of the template by 19 slots. The one bone there is
    // belongs in slot 1, and a slot without a bone stays null.
    std::vector<Host::Ref<Host::Transform>> expected(19);
    expected[1] = own;
    EXPECT_EQ(rig.fingers.HandTransforms, expected);
}

}  // namespace
}  // namespace Fennic::Velin
