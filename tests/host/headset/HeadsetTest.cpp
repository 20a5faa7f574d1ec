/*
 * Drives the static Headset interface with a simulated device and checks what the game sees of it.
 * A test changes the fields of a SimulatedHeadset and then calls Frame, since poses, buttons and
 * replies reach the game only with a frame. The device is present for as long as its object lives,
 * so some tests act before it is made or after it has gone. Poses are compared as rounded text,
 * which leaves room for small errors of rotation.
 */
#include "host/headset/Headset.h"

#include "TestWorld.h"
#include "host/base/Math.h"
#include "host/frame/Clock.h"
#include "host/headset/HeadsetAchievements.h"
#include "host/headset/HeadsetRig.h"
#include "host/headset/SimulatedHeadset.h"
#include "host/objects/SceneObject.h"
#include "host/objects/Transform.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

constexpr double FrameSeconds = 0.02;

std::string PoseText(const Pose& pose) {
    // Adding 0.0f turns a negative zero into a plain one, which would otherwise print as "-0.0".
    // AngleDifference gives the yaw as a signed turn, so 270 degrees reads as -90.
    return fmt::format("{:.1f} {:.1f} {:.1f}, yaw {:.0f}", pose.position.x + 0.0f, pose.position.y, pose.position.z,
                       AngleDifference(0, EulerAngles(pose.rotation).y));
}

/// Looks when pointers and hands do.
class EarlyWatcher : public Component {
    // The order number decides when in the frame OnFrame runs, and the test of the rig depends on
    // its coming after the rig has moved its anchors.
    HOST_TYPE(EarlyWatcher, Component, HOST_ORDER(-20))

public:
    void OnFrame() override { seen = watched->LocalPosition(); }

    Ref<Transform> watched;
    static inline glm::vec3 seen;
};

class HeadsetTest : public testing::Test {
protected:
    // The type has to be known to the world before a test adds it to an object.
    HeadsetTest() { m_world.Know<EarlyWatcher>(); }
    void Frame() { m_world.Run(1, FrameSeconds); }

private:
    TestWorld m_world;
};

TEST_F(HeadsetTest, Recentring) {
    SimulatedHeadset headset;
    headset.head = {{1, 1.6f, 2}, EulerRotation({20, 90, 0})};
    headset.left.grip.position = {1, 1.2f, 3};
    // Before the first frame the pose is still zero, although the device already has one.
    EXPECT_EQ(PoseText(Headset::Head()), "0.0 0.0 0.0, yaw 0");
    Frame();
    EXPECT_EQ(PoseText(Headset::Head()), "1.0 1.6 2.0, yaw 90");

    Headset::Recentre();
    Frame();
    EXPECT_EQ(PoseText(Headset::Head()), "0.0 1.6 0.0, yaw 0");
    // The hand was one unit along z from the head. The head's yaw of 90 degrees is now taken as 0,
    // which turns that offset by -90 degrees and puts it at -1 along x. Heights stay as they are.
    EXPECT_EQ(PoseText(Headset::Grip(Hand::Left)), "-1.0 1.2 0.0, yaw -90");
    // Only recentring by the user is counted, not the game's own call.
    EXPECT_EQ(Headset::RecentreCount(), 0);

    headset.head.position.x = 5;
    headset.RecentreByUser();
    Frame();
    EXPECT_EQ(PoseText(Headset::Head()), "0.0 1.6 0.0, yaw 0");
    EXPECT_EQ(Headset::RecentreCount(), 1);

    Headset::SetOrigin(TrackingOrigin::Eye);
    Frame();
    // With the origin at the eyes the height goes too; the recentred place and yaw remain.
    EXPECT_EQ(PoseText(Headset::Head()), "0.0 0.0 0.0, yaw 0");
}

TEST_F(HeadsetTest, TrackingThatIsOffFreezesTheHeadAlone) {
    SimulatedHeadset headset;
    headset.head.position = {1, 1, 1};
    Frame();
    Headset::SetPositionTracking(false);
    Headset::SetRotationTracking(false);
    headset.head = {{2, 2, 2}, EulerRotation({0, 45, 0})};
    headset.right.grip.position = {3, 3, 3};
    Frame();
    EXPECT_EQ(PoseText(Headset::Head()), "1.0 1.0 1.0, yaw 0");
    EXPECT_EQ(PoseText(Headset::Grip(Hand::Right)), "3.0 3.0 3.0, yaw 0");
    Headset::SetPositionTracking(true);
    Frame();
    // The yaw is still 0 and not 45, because turning is switched on separately and is still off.
    EXPECT_EQ(PoseText(Headset::Head()), "2.0 2.0 2.0, yaw 0");
}

TEST_F(HeadsetTest, ControlsShowTheirEdgesForOneFrame) {
    SimulatedHeadset headset;
    // Three digits: went down, is held, went up. So "110" is the frame of the press, "010" any
    // frame in between and "001" the frame of the release.
    const auto state = [](Hand hand, HandControl control) {
        return fmt::format("{:d}{:d}{:d}", Headset::WentDown(hand, control), Headset::IsHeld(hand, control),
                           Headset::WentUp(hand, control));
    };
    headset.left.Press(HandControl::Menu);
    headset.left.Touch(HandControl::Stick);
    headset.left.stick = {-0.2f, 0.5f};
    // Exactly half counts as pressed, while the 0.49 of the grip does not. The stick follows suit:
    // 0.5 upwards is a press, 0.2 to the left is none.
    headset.right.trigger = 0.5f;
    headset.right.gripValue = 0.49f;
    Frame();
    EXPECT_EQ(state(Hand::Left, HandControl::Menu), "110");
    EXPECT_EQ(state(Hand::Left, HandControl::StickUp), "110");
    EXPECT_EQ(state(Hand::Left, HandControl::StickLeft), "000");
    EXPECT_EQ(state(Hand::Right, HandControl::Trigger), "110");
    // For both hands together, one of them is enough.
    EXPECT_EQ(state(Hand::Both, HandControl::Trigger), "110");
    EXPECT_EQ(state(Hand::Left, HandControl::Trigger), "000");
    EXPECT_EQ(state(Hand::Right, HandControl::Grip), "000");
    EXPECT_TRUE(Headset::IsTouched(Hand::Both, HandControl::Stick));
    EXPECT_EQ(Headset::Stick(Hand::Both), glm::vec2(-0.2f, 0.5f));
    Frame();
    headset.left.Release(HandControl::Menu);
    // The release is already set on the device, but the state was read in the frame before, so it
    // still shows as held.
    EXPECT_EQ(state(Hand::Left, HandControl::Menu), "010");
    Frame();
    EXPECT_EQ(state(Hand::Left, HandControl::Menu), "001");
}

TEST_F(HeadsetTest, TheLastVibrationWinsAndImpulsesEndInRealTime) {
    Headset::SetVibration(Hand::Both, 1, 1);  // nobody there
    SimulatedHeadset headset;
    // The game's time stands still, so only real time can end the impulse.
    Clock::SetTimeScale(0);
    Frame();
    const auto left = [&] { return headset.VibrationNow(Hand::Left).amplitude; };

    Headset::SendImpulse(Hand::Both, 0.5f, 0.04f);
    Frame();
    EXPECT_EQ(left(), 0.5f);
    Headset::SetVibration(Hand::Right, 0.3f, 2.0f);
    Frame();
    // Two frames of 0.02 seconds have used up the impulse of 0.04.
    EXPECT_EQ(left(), 0.0f);
    Frame();
    using Vibration = SimulatedHeadset::Vibration;
    // The impulse was for both hands, but its end must not stop the newer vibration on the right.
    // The frequency of 2 has been limited to 1.
    EXPECT_EQ(headset.VibrationNow(Hand::Right), (Vibration{Hand::Right, 0.3f, 1.0f}));
    // Two for the impulse, one for each hand, then the new vibration on the right and the end on
    // the left. A frame without a change adds none.
    EXPECT_EQ(headset.VibrationLog().size(), 4u);
}

TEST_F(HeadsetTest, Achievements) {
    // The request has begun before this is called, as it is the argument; the frame then lets the
    // device answer. The tests run from the outside in, since data may only be read from a reply
    // that exists and has no error.
    const auto unlocked = [this](auto request) {
        Frame();
        const auto reply = request.Result();
        return !reply                        ? "missing"
               : !reply->error.empty()       ? "error"
               : !reply->data                ? "no data"
               : reply->data->isJustUnlocked ? "unlocked"
                                             : "not unlocked";
    };
    EXPECT_STREQ(unlocked(HeadsetAchievements::UnlockAsync("first")), "missing");

    SimulatedHeadset headset;
    headset.achievementGoals["steps"] = 10;
    EXPECT_STREQ(unlocked(HeadsetAchievements::UnlockAsync("first")), "unlocked");
    EXPECT_STREQ(unlocked(HeadsetAchievements::UnlockAsync("first")), "not unlocked");
    EXPECT_STREQ(unlocked(HeadsetAchievements::AddCountAsync("steps", 9)), "not unlocked");
    // 9 and 1 reach the goal of 10, and the step that reaches it is the one that reports the
    // unlocking.
    EXPECT_STREQ(unlocked(HeadsetAchievements::AddCountAsync("steps", 1)), "unlocked");

    const auto progress = HeadsetAchievements::ProgressAsync({"steps", "other"});
    Frame();
    const auto records = progress.Result()->data.value();
    EXPECT_EQ(records.at(0).count, 10u);
    // Records come in the order of the names asked for, and a name without any progress still gets
    // one.
    EXPECT_FALSE(records.at(1).isUnlocked);

    headset.replies = SimulatedHeadset::Replies::Error;
    EXPECT_STREQ(unlocked(HeadsetAchievements::UnlockAsync("second")), "error");
    headset.replies = SimulatedHeadset::Replies::WithoutData;
    EXPECT_STREQ(unlocked(HeadsetAchievements::UnlockAsync("second")), "no data");
    headset.replies = SimulatedHeadset::Replies::Good;
    // "unlocked" means just now, so neither of the two bad replies before has unlocked it behind
    // the game's back.
    EXPECT_STREQ(unlocked(HeadsetAchievements::UnlockAsync("second")), "unlocked");
}

TEST_F(HeadsetTest, ARigFollowsWhatIsTracked) {
    const auto rig = SceneObject::Create("Rig")->Add<HeadsetRig>();
    const auto anchor = [&](const char* field) {
        const auto object = SceneObject::Create(field);
        object->Place()->SetParent(rig->Place());
        object->Place()->SetLocalPosition({9, 9, 9});
        // Fills the rig's field by its name, as no setter is used. The cast below is not checked,
        // so the field must really be a Ref to a Transform.
        const auto place = TypeOf<HeadsetRig>().FindField(&*rig, field);
        *static_cast<Ref<Transform>*>(place.value) = object->Place();
        return Ref<Transform>(object->Place());
    };
    const auto head = anchor("m_head");
    const auto leftHand = anchor("m_leftHand");
    Frame();
    // Without a headset the rig leaves its anchors where they were put.
    EXPECT_EQ(head->LocalPosition(), glm::vec3(9, 9, 9));

    SimulatedHeadset headset;
    headset.head.position = {1, 2, 3};
    headset.left.isTracked = false;
    SceneObject::Create("Early")->Add<EarlyWatcher>()->watched = head;
    Frame();
    EXPECT_EQ(head->LocalPosition(), glm::vec3(1, 2, 3));
    // The watcher saw the new place in the same frame, so the rig moves its anchors before
    // components of that order look at them.
    EXPECT_EQ(EarlyWatcher::seen, glm::vec3(1, 2, 3));
    // An untracked hand keeps its last place and does not jump to zero.
    EXPECT_EQ(leftHand->LocalPosition(), glm::vec3(9, 9, 9));
}

TEST_F(HeadsetTest, TheProgramStartsWithoutOne) {
    EXPECT_FALSE(Headset::IsPresent() || Headset::IsRunning() || Headset::IsReady());
    std::string heard;
    const Subscription listening =
        Headset::SoundOutputChangedAsObservable().Subscribe([&](const std::string& id) { heard += id + "."; });
    Headset::Picture().cpuLevel = 4;
    {
        // The headset comes with this object and goes at the end of the block, which the game
        // notices in the frame after it.
        const SimulatedHeadset headset;
        Frame();
        EXPECT_TRUE(Headset::IsPresent() && Headset::IsRunning() && Headset::IsReady());
        EXPECT_EQ(Headset::ModelCode(), 9);
        EXPECT_EQ(Headset::SoundOutput(), "headset");
    }
    Frame();
    EXPECT_FALSE(Headset::IsPresent());
    EXPECT_FALSE(Headset::IsTracked(Hand::Both));
    // Two messages: "headset" when the device came, and an empty name when it went.
    EXPECT_EQ(heard, "headset..");
    // Set before there was a device, and kept through its coming and going.
    EXPECT_EQ(Headset::Picture().cpuLevel, 4);
}

}  // namespace
}  // namespace Host
