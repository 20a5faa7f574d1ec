#include "engine/commands/character/AvatarCommands.h"

#include "engine/commands/PlayCommand.h"
#include "engine/commands/character/AvatarHandCommands.h"
#include "engine/commands/character/MotionCommands.h"
#include "engine/commands/player/PlayerCommands.h"
#include "engine/core/hub/VelinEvents.h"
#include "engine/player/avatar/AvatarRig.h"
#include "host/picture/visuals/SkinVisual.h"

namespace Fennic::Velin {
namespace {

TEST(AvatarCommands, ChangeTheAvatarThatHeWearsAndDoNothingWithoutOne) {
    using Avatar = const EntityAvatarParent&;
    const struct {
        Host::Task<> (*play)();
        bool (*shows)(Avatar);
    } cases[] = {{[] { return Play<CommandAvatarArmPosition>([](auto& it) { it.AvatarArmPosition.y = 1; }); },
                  [](Avatar it) { return it.ArmBasePosition().y == 1; }},
                 {[] { return Play<CommandAvatarRotation>([](auto& it) { it.IsRotateAvatarBody = true; }); },
                  [](Avatar it) { return !it.IsUpdateBodyRots(); }},
                 {[] {
                      return Play<CommandAvatarRotation>([](auto& it) {
                          it.IsRotateAvatarBody = it.IsSetYawAngle = true;
                          it.YawAngleOnFix = 90;
                      });
                  },
                  [](Avatar it) { return it.Chest()->Place()->Forward().x > 0.99f; }},
                 {[] { return Play<CommandAvatarAdditionalMorph>([](auto& it) { it.HandTargetIndex = 0; }); },
                  [](Avatar it) { return it.HandLeft()->Self()->GetBelow<Host::SkinVisual>()->ShapeWeight(1) == 100; }},
                 {[] { return Play<CommandAvatarHandPose>([](auto& it) { it.DisableGesture = true; }); },
                  [](Avatar it) { return it.HandLeft()->HandPoseController->gestureWeight == 0; }},
                 {[] { return Play<CommandAvatarChangeHandMode>(); },
                  [](Avatar it) { return it.CurrentHandMode() == HandMode::arm; }},
                 {[] { return Play<CommandAvatarHandReset>(); },
                  [](Avatar it) { return it.CurrentHandMode() == HandMode::trackingHand; }},
                 {[] { return Play<CommandAvatarActive>(); }, [](Avatar it) { return !it.IsSpawned(); }}};

    AvatarRig rig;
    rig.Finish(Play<CommandAvatarMotion>());
    for (const auto& each : cases) {
        rig.Finish(each.play());
    }
    const auto avatar = rig.Wear(1);
    for (int row = 0; const auto& [play, shows] : cases) {
        EXPECT_FALSE(shows(*avatar)) << row;
        EXPECT_TRUE(play().IsDone());
        EXPECT_TRUE(shows(*avatar)) << row++;
    }
}

TEST(AvatarCommands, TheNextGameBeginsWithOpenHandsOfTheirOwnShape) {
    AvatarRig rig;
    const auto hand = rig.Wear(1)->HandLeft();
    rig.Finish(Play<CommandAvatarAdditionalMorph>([](auto& it) { it.HandTargetIndex = 0; }));
    rig.Finish(Play<CommandAvatarHandPose>([](auto& it) {
        it.HandPose = HandPose::Place;
        it.Weight = 1;
        it.DisableGesture = true;
    }));
    EXPECT_EQ(hand->HandPoseController->StrongestPose(), HandPose::Place);

    VelinManager::Events()->EndGameLifetime();
    EXPECT_EQ(hand->HandPoseController->StrongestPose(), HandPose::Neutral);
    EXPECT_EQ(hand->HandPoseController->gestureWeight, 1);
    EXPECT_EQ(hand->Self()->GetBelow<Host::SkinVisual>()->ShapeWeight(1), 0);
}

TEST(AvatarCommands, ArmsMoveBehindTheDither) {
    AvatarRig rig;
    const auto avatar = rig.Wear(1);
    rig.Finish(Play<CommandAvatarArmPosition>([](auto& it) {
        it.AvatarArmPosition.y = 1;
        it.IsDither = true;
    }));
    rig.Wait(0.4);
    EXPECT_EQ(avatar->ArmBasePosition().y, 0);
    rig.Wait(0.2);
    EXPECT_EQ(avatar->ArmBasePosition().y, 1);
}

TEST(AvatarCommands, AChangeEndsWithAClearScreenAlsoWhenASkipBeginsInItsFirstFade) {
    for (const bool skips : {false, true}) {
        AvatarRig rig;
        rig.Wear(1);
        const auto changing = Play<CommandChangeAvatar>([](auto& it) { it.AvatarIndex = 2; });
        rig.Wait(0.25);
        EXPECT_GT(rig.Darkness(), 0.1f);
        EXPECT_EQ(rig.Avatars().CurrentIndex(), 1);
        if (skips) {
            VelinManager::Sequence()->SetPlayerForwardMode(PlayerForwardType::HardSkip);
        }
        rig.Finish(changing);
        EXPECT_EQ(rig.Avatars().CurrentIndex(), 2);
        EXPECT_EQ(rig.Darkness(), 0);
    }
}

TEST(AvatarCommands, AChangeThatFailsOrIsCancelledClearsTheScreen) {
    AvatarRig rig;
    rig.Wear(1);
    for (const bool fails : {true, false}) {
        const Host::CancellationSource cancel;
        const auto changing =
            Play<CommandChangeAvatar>([&](auto& it) { it.AvatarIndex = fails ? 77 : 2; }, cancel.Token());
        rig.Wait(0.25);
        if (!fails) {
            cancel.Cancel();
        }
        EXPECT_ANY_THROW(rig.Finish(changing));
        rig.Frames(2);
        EXPECT_EQ(rig.Darkness(), 0);
    }
}

TEST(PlayerCommands, ThePlayAreaScalesPlayerAndAvatarAndBack) {
    AvatarRig rig;
    const auto setArea = [&](bool isGrabbable) {
        rig.Finish(Play<CommandPlayAreaMode>([&](auto& it) { it.GrabbableAreaFlg = isGrabbable; }));
    };
    setArea(true);
    EXPECT_EQ(rig.Player().PlayerScale(), 1) << "he wears no avatar";

    const auto avatar = rig.Wear(2);
    const auto scales = [&] {
        rig.Frames(2);
        return std::pair(rig.Player().PlayerScale(), avatar->Place()->LocalScale().x);
    };
    setArea(true);
    EXPECT_EQ(scales(), std::pair(1.7f, 1.7f));
    VelinManager::Objects()->Scaler().SaveAndSetToDefault();
    EXPECT_EQ(scales(), std::pair(0.5f, 1.0f));
    VelinManager::Objects()->Scaler().RestoreSaved();
    EXPECT_EQ(scales(), std::pair(1.7f, 1.7f));
    setArea(false);
    EXPECT_EQ(scales(), std::pair(0.5f, 1.0f));
    setArea(true);
    AvatarRig::Avatars().ChangeAvatar(-1);
    EXPECT_EQ(scales(), std::pair(0.5f, 1.0f)) << "The scale ends with the avatar, also when no other follows.";
}

TEST(PlayerCommands, TurnTheViewAndARotationOfZerosIsNoTurn) {
    using enum CommandPlayerRotationOption::TypePlayerRotationFix;
    const glm::quat zeros{0, 0, 0, 0};
    const glm::quat right = Host::EulerRotation({0, 30, 0});
    WalkingRig rig;
    for (const auto& [fix, rotation, heading] : {std::tuple(SetTemporaryRotationAdvanced, right, 30),
                                                 {AddTemporaryRotationAdvanced, right, 60},
                                                 {AddTemporaryRotationAdvanced, zeros, 60},
                                                 {Nothing, right, 60},
                                                 {ResetTemporaryRotation, right, 0},
                                                 {SetTemporaryRotationAdvanced, zeros, 0}}) {
        rig.Finish(Play<CommandPlayerRotationOption>([&](auto& it) {
            it.RotationFix = fix;
            it.DestinationRotation = rotation;
        }));
        EXPECT_NEAR(Host::AngleDifference(0, TrackingSpace::Head().EulerAngles().y), heading, 0.1f);
    }
}

TEST(PlayerCommands, SayWhetherHeIsSetDownOnTheGround) {
    WalkingRig rig;
    for (const bool isChecked : {false, true}) {
        rig.Finish(Play<CommandChangeGroundCheck>([&](auto& it) { it.IsGroundCheckEnabled = isChecked; }));
        rig.Player().MoveToPositionRotation({0, 0.3f, 0}, Host::NoRotation);
        rig.Player().MoveToGround();
        EXPECT_NEAR(rig.Feet().y, isChecked ? 0 : 0.3f, 0.05f);
    }
}

TEST(PlayerCommands, CrouchHimPastTheLocksAndChangeOnlyTheLocksThatTheyName) {
    WalkingRig rig;
    rig.Finish(Play<CommandCrouchDisable>([](auto& it) { it.SetCrouchDisable = it.CrouchDisable = true; }));
    rig.Finish(Play<CommandCrouchDisable>([](auto& it) { it.SetStandDisable = it.StandDisable = true; }));
    EXPECT_TRUE(rig.Locomotion().IsDisableCrouchable() && rig.Locomotion().IsDisableStandable());
    for (const auto& [isCrouch, eye] : {std::pair(true, 1.28f), {false, 1.6f}}) {
        rig.Finish(Play<CommandPlayerCrouchSet>([&](auto& it) { it.IsCrouch = isCrouch; }));
        rig.Wait(0.6);
        EXPECT_NEAR(rig.Eye().y, eye, 0.05f);
    }
}

}  // namespace
}  // namespace Fennic::Velin
