/*
 * Plays avatar commands on an AvatarRig and reads the outcome from the worn avatar, the screen's
 * darkness or the current avatar index. Play starts a command and returns its task; rig.Finish
 * runs the rig until that task ends and passes on what it throws, while rig.Wait lets time pass
 * with the task still open. Commands in a test share one rig, so later steps build on what earlier
 * ones left.
 */
#include "engine/commands/character/AvatarCommands.h"

#include "engine/commands/PlayCommand.h"
#include "engine/commands/character/AvatarHandCommands.h"
#include "engine/commands/character/MotionCommands.h"
#include "engine/core/hub/VelinEvents.h"
#include "engine/player/avatar/AvatarRig.h"
#include "host/picture/visuals/SkinVisual.h"

namespace Fennic::Velin {
namespace {

// The table is played twice: first with no avatar worn, when each command just has to end without
// an error, then on a worn one.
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
    // One avatar goes through all rows, so their order counts: the row for trackingHand is false
    // beforehand because the row above it switched the hands to arm. Each effect must be there as
    // soon as play returns, with no frame run in between.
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

    // The end of the game has to undo all three changes: the pose, the gesture weight that
    // DisableGesture took to 0, and the shape raised by the morph.
    VelinManager::Events()->EndGameLifetime();
    EXPECT_EQ(hand->HandPoseController->StrongestPose(), HandPose::Neutral);
    EXPECT_EQ(hand->HandPoseController->gestureWeight, 1);
    EXPECT_EQ(hand->Self()->GetBelow<Host::SkinVisual>()->ShapeWeight(1), 0);
}

TEST(AvatarCommands, ArmsMoveBehindTheDitherAndWhereTheLastOrderSays) {
    AvatarRig rig;
    const auto avatar = rig.Wear(1);
    // Height 1 is ordered with a dither, height 2 without. The plain order does not move the arms
    // at once: they are still at 0 after 0.4 seconds and at 2 after 0.6, so it replaces the goal
    // of the change that is pending.
    for (const float height : {1.0f, 2.0f}) {
        rig.Finish(Play<CommandAvatarArmPosition>([&](auto& it) {
            it.AvatarArmPosition.y = height;
            it.IsDither = height == 1;
        }));
    }
    rig.Wait(0.4);
    EXPECT_EQ(avatar->ArmBasePosition().y, 0);
    rig.Wait(0.2);
    EXPECT_EQ(avatar->ArmBasePosition().y, 2);
}

TEST(AvatarCommands, AChangeEndsWithAClearScreenAlsoWhenASkipBeginsInItsFirstFade) {
    for (const bool skips : {false, true}) {
        AvatarRig rig;
        rig.Wear(1);
        const auto changing = Play<CommandChangeAvatar>([](auto& it) { it.AvatarIndex = 2; });
        // A quarter of a second ends inside the first fade: the screen is darkening, but the old
        // avatar is still worn.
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
        // Index 77 makes the change fail by itself, while index 2 is a good one that is cancelled
        // during its fade. Both must throw and still lift the darkness within two frames.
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

}  // namespace
}  // namespace Fennic::Velin
