/*
 * Drives the headset platform through a simulated headset: a test sets triggers, grips, sticks and
 * buttons of the controllers, runs a frame and reads what the platform makes of them. Besides the
 * mapping to buttons, it covers fingers, vibration, the recentre gesture, head tracking, the
 * origin and achievements. The fixture's Frame lasts a quarter of a second, so the times expected
 * for vibration are multiples of 0.25.
 */
#include "platform/devices/VRPlatformOculus.h"

#include "host/frame/Clock.h"
#include "host/headset/HeadsetAchievements.h"
#include "platform/PlayerRig.h"

#include <gtest/gtest.h>

namespace Fennic::Platform {
namespace {

using Host::HandControl;
using VRDefine::Buttons;
using VRDefine::FingerType;
using VRDefine::HandType;

class HeadsetPlatform : public testing::Test {
protected:
    using Controller = Host::SimulatedHeadset::Controller;

    void Frame() { rig.world.Run(1, 0.25); }

    /// Which buttons a control stands for: of that hand, and behind "|" also of both.
    std::string ButtonsOf(HandType hand, HandControl control) {
        Controller& controller = hand == HandType::Left ? rig.headset->left : rig.headset->right;
        // A copy of the whole controller, so that assigning it back releases the control whichever
        // way it was moved.
        const Controller before = controller;
        switch (control) {
            // Trigger, grip and stick are set as analogue values; the remaining controls are
            // pressed as buttons.
            case HandControl::Trigger:
                controller.trigger = 1;
                break;
            case HandControl::Grip:
                controller.gripValue = 1;
                break;
            case HandControl::StickUp:
                controller.stick = {0, 1};
                break;
            case HandControl::StickLeft:
                controller.stick = {-1, 0};
                break;
            default:
                controller.Press(control);
        }
        Frame();
        const std::string text = rig.Held(hand) + "| " + rig.Held(HandType::Both);
        controller = before;
        // The release needs a frame of its own. The check after it makes sure that nothing stays
        // held and slips into the text of the next control.
        Frame();
        EXPECT_EQ(rig.Held(hand), "");
        return text;
    }

    PlayerRig rig{{.device = "oculus"}};
    Host::Ref<BaseVRPlatform> platform = VRPlatformManager::Platform();
};

TEST_F(HeadsetPlatform, MapsControlsToButtons) {
    const auto left = [&](HandControl control) { return ButtonsOf(HandType::Left, control); };
    const auto right = [&](HandControl control) { return ButtonsOf(HandType::Right, control); };
    // Both leaves out the gestures: IndexGesture appears only for the single hand. The same holds
    // for MiddleGesture, ThumbGesture and OutGameMenu below.
    EXPECT_EQ(left(HandControl::Trigger), "TriggerOnly TriggerAction IndexGesture | TriggerOnly TriggerAction ");
    EXPECT_EQ(right(HandControl::Trigger), "TriggerOnly TriggerAction IndexGesture | TriggerOnly TriggerAction ");
    EXPECT_EQ(left(HandControl::Grip), "GripAction MiddleGesture | GripAction ");
    EXPECT_EQ(left(HandControl::PrimaryButton), "ThumbGesture Decide | Decide ");
    // On the right hand the primary button gives TriggerAction as well as Decide; on the left it
    // gives no TriggerAction.
    EXPECT_EQ(right(HandControl::PrimaryButton), "TriggerAction ThumbGesture Decide | TriggerAction Decide ");
    EXPECT_EQ(left(HandControl::SecondaryButton), "Cancel InGameMenu ThumbGesture | Cancel InGameMenu ");
    EXPECT_EQ(right(HandControl::SecondaryButton), "Cancel InGameMenu ThumbGesture | Cancel InGameMenu ");
    EXPECT_EQ(left(HandControl::Menu), "Cancel OutGameMenu | Cancel ");
    EXPECT_EQ(right(HandControl::Stick), "PositionReset ThumbGesture | PositionReset ");
    EXPECT_EQ(left(HandControl::StickUp), "Teleport MoveUp | Teleport MoveUp ");
    EXPECT_EQ(right(HandControl::StickLeft), "MoveLeft | MoveLeft ");
}

TEST_F(HeadsetPlatform, HoldsAButtonUntilItsLastControlIsReleased) {
    const auto change = [&] {
        Frame();
        // Stays empty in a frame in which the button neither went down nor came up.
        return std::string(platform->GetButtonPressed(HandType::Right, Buttons::TriggerAction) ? "down" : "") +
               (platform->GetButtonReleased(HandType::Right, Buttons::TriggerAction) ? "up" : "");
    };
    rig.headset->right.trigger = 1;
    EXPECT_EQ(change(), "down");
    // The trigger already holds TriggerAction, so a second control for the same button is no new
    // press. Likewise, letting go of it later is no release while the trigger is still pulled.
    rig.headset->right.Press(HandControl::PrimaryButton);
    EXPECT_EQ(change(), "");
    rig.headset->left.Press(HandControl::PrimaryButton);
    EXPECT_EQ(change(), "");
    // The right hand has held Decide since an earlier frame, yet the left hand's press counts as a
    // new one for Both.
    EXPECT_TRUE(platform->GetButtonPressed(HandType::Both, Buttons::Decide)) << "each hand has its own";
    rig.headset->right.Release(HandControl::PrimaryButton);
    EXPECT_EQ(change(), "");
    rig.headset->right.trigger = 0;
    EXPECT_EQ(change(), "up");
}

TEST_F(HeadsetPlatform, FeelsFingers) {
    // A touch without a press is enough for ThumbGesture and for a thumb curl of 1.
    rig.headset->left.Touch(HandControl::SecondaryButton);
    rig.headset->left.trigger = 0.4f;
    rig.headset->left.gripValue = 0.75f;
    Frame();
    EXPECT_TRUE(platform->GetTouch(HandType::Left, Buttons::ThumbGesture));
    EXPECT_FALSE(platform->GetTouch(HandType::Both, Buttons::ThumbGesture));
    EXPECT_EQ(platform->GetFingerCurl(HandType::Left, FingerType::Thumb), 1);
    // The curl is a step, not the analogue value: 0.4 on the trigger gives 0, while 0.75 on the
    // grip gives 1 for the middle finger. The ring finger stays at 0 in spite of the grip.
    EXPECT_EQ(platform->GetFingerCurl(HandType::Left, FingerType::Index), 0);
    EXPECT_EQ(platform->GetFingerCurl(HandType::Left, FingerType::Middle), 1);
    EXPECT_EQ(platform->GetFingerCurl(HandType::Left, FingerType::Ring), 0);
    // The axis passes on the analogue value that the curl hides. For Both, the gesture's axis is 0
    // although the left grip is at 0.75.
    EXPECT_FLOAT_EQ(platform->GetAxis1D(HandType::Left, Buttons::IndexGesture), 0.4f);
    EXPECT_FLOAT_EQ(platform->GetAxis1D(HandType::Both, Buttons::MiddleGesture), 0);
}

TEST_F(HeadsetPlatform, VibratesForAsLongAsAsked) {
    // Starts behind the entries that are already in the log and keeps its count between calls, so
    // each call returns only the new ones.
    auto log = [&, count = rig.headset->VibrationLog().size()]() mutable {
        std::string text;
        for (; count < rig.headset->VibrationLog().size(); ++count) {
            const auto& entry = rig.headset->VibrationLog()[count];
            text += fmt::format("{}{} ", entry.hand == Host::Hand::Left ? "L" : "R", entry.amplitude);
        }
        return text;
    };
    // The second round stops scaled time. The same text is expected, so a vibration has to follow
    // unscaled time.
    for (const float timeScale : {1.0f, 0.0f}) {
        Host::Clock::SetTimeScale(timeScale);
        Frame();
        platform->Vibrate(HandType::Left, 5, 0.5f, 1);
        std::string text = log();
        // 24 frames of 0.25 seconds make 6 seconds, one more than the vibration lasts, so anything
        // sent after its end would show up in the text.
        for (int frame = 1; frame <= 24; ++frame) {
            Frame();
            const std::string news = log();
            text += news.empty() ? "" : fmt::format("{}s {}", frame * 0.25, news);
        }
        // The vibration is sent at once, again after 2 and 4 seconds, and ended with amplitude 0
        // after 5.
        EXPECT_EQ(text, "L0.5 2s L0.5 4s L0.5 5s L0 ");
        platform->ForceStopVibrate(HandType::Left);
        // Discards what the stop may have logged, so that the next round starts with an empty
        // text.
        log();
    }
    platform->Vibrate(HandType::Both, 5, 0.5f, 1);
    platform->Vibrate(HandType::Right, 1, 1, 1);
    // Both starts the right hand before the left. The second call ends the running vibration on
    // the right with 0 before it starts its own.
    EXPECT_EQ(log(), "R0.5 L0.5 R0 R1 ");
    EXPECT_EQ(rig.headset->LastVibrationLength(), 1);  // so that it ends in time between two frames
    rig.world.Run(5);
    EXPECT_EQ(log(), "R0 ");
    platform->Vibrate(HandType::Left, 0, 1, 1);
    // The left hand is still vibrating from the call for Both. A length of 0 gives two entries,
    // both with amplitude 0 although 1 was asked for.
    EXPECT_EQ(log(), "L0 L0 ");
}

TEST(RecentreGesture, IsHeldForHalfASecondWhereTheHeadsetHasNoneOfItsOwn) {
    // The same steps run for two models; with the second one the log has to stay empty.
    for (const auto& [modelCode, expected] : {std::pair(4096, "0.75 "), std::pair(9, "")}) {
        PlayerRig rig({.device = "oculus", .modelCode = modelCode});
        // Counts the time within the current hold. The subscriber reads it by reference, so the
        // log shows when in the hold the event came.
        double seconds = 0;
        std::string log;
        const auto listening =
            rig.Hub()->PositionRecenteredObservable().Subscribe([&] { log += fmt::format("{} ", seconds); });
        Host::Clock::SetTimeScale(0);  // a menu may be open
        rig.world.Run();
        for (const double length : {0.5, 2.0}) {  // the first one is too short
            rig.headset->left.Press(HandControl::Stick);
            // The counter goes up after the frame, so a hold of 0.5 is two frames, at 0 and 0.25.
            // In the long hold the event comes in the fourth frame, at 0.75, and only once
            // although the stick stays pressed.
            for (seconds = 0; seconds < length; seconds += 0.25) {
                rig.world.Run(1, 0.25);
            }
            rig.headset->left.Release(HandControl::Stick);
            // A second with the stick released separates the two holds, so that they cannot add
            // up.
            rig.world.Run(4, 0.25);
        }
        EXPECT_EQ(log, expected);
    }
}

TEST_F(HeadsetPlatform, AsksWhetherToQuit) {
    platform.As<VRPlatformOculus>()->OnBackFromRoot();
    EXPECT_EQ(rig.headset->QuitDialogCount(), 1);
}

TEST_F(HeadsetPlatform, HoldsTheHeadStillWhileTrackingIsOff) {
    const auto seen = [&] {
        // The simulated head moves on by 1 with each call. While tracking is off the first step is
        // not seen; once it is on again, both steps show together as 2.
        rig.headset->head.position.x += 1;
        Frame();
        return Host::Headset::Head().position.x;
    };
    platform->SetHMDTrackingEnable(false);
    EXPECT_EQ(seen(), 0);
    platform->SetHMDTrackingEnable(true);
    EXPECT_EQ(seen(), 2);
}

TEST_F(HeadsetPlatform, SetsTheOrigin) {
    const auto origin = platform->OnTrackingOriginModeChangedAsObservable();
    platform->SetTrackingOrigin(VRDefine::TrackingOriginMode::Seated);
    // MAX is accepted and told as the mode, while the headset's own origin is Eye after the two
    // calls.
    platform->SetTrackingOrigin(VRDefine::TrackingOriginMode::MAX);
    EXPECT_EQ(Host::Headset::Origin(), Host::TrackingOrigin::Eye);
    EXPECT_EQ(origin.Value(), VRDefine::TrackingOriginMode::MAX);
    EXPECT_THROW(platform->SetTrackingOrigin(static_cast<VRDefine::TrackingOriginMode>(5)),
                 Host::ArgumentOutOfRangeException);
    // The refused value threw before it reached the observable, which keeps the last accepted
    // mode.
    EXPECT_EQ(origin.Value(), VRDefine::TrackingOriginMode::MAX);
}

TEST_F(HeadsetPlatform, UnlocksWhatTheTableNames) {
    platform->UnlockAchievement(7);
    // There is no entry for 8, which costs one line in the log and no exception; 7 stands for the
    // name seventh.
    platform->UnlockAchievement(8);
    rig.world.Run(3);
    const auto progress = Host::HeadsetAchievements::ProgressAsync({"seventh", "other"});
    // The answer takes frames to arrive, so some have to pass before the result is read.
    rig.world.Run(3);
    const auto rows = *progress.Result()->data;
    EXPECT_TRUE(rows.at(0).isUnlocked);
    EXPECT_FALSE(rows.at(1).isUnlocked);
    ASSERT_EQ(rig.log.size(), 1u);
    EXPECT_NE(rig.log[0].find("no achievement 8"), std::string::npos) << rig.log[0];
}

}  // namespace
}  // namespace Fennic::Platform
