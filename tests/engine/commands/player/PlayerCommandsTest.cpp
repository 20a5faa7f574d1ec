/*
 * Plays single player commands and reads their effect off the player's scale, heading, feet and
 * eyes. Play makes a command and lets a lambda fill in its fields, and Finish brings it to its
 * end. The commands of a test share one rig, so each starts from the state that the one before has
 * left.
 */
#include "engine/commands/player/PlayerCommands.h"

#include "engine/commands/PlayCommand.h"
#include "engine/player/avatar/AvatarRig.h"

namespace Fennic::Velin {
namespace {

TEST(PlayerCommands, ThePlayAreaScalesPlayerAndAvatarAndBack) {
    AvatarRig rig;
    const auto setArea = [&](bool isGrabbable) {
        rig.Finish(Play<CommandPlayAreaMode>([&](auto& it) { it.GrabbableAreaFlg = isGrabbable; }));
    };
    setArea(true);
    EXPECT_EQ(rig.Player().PlayerScale(), 1) << "he wears no avatar";

    const auto avatar = rig.Wear(2);
    // Gives the scales of the player and of his avatar, after two frames in which they can follow
    // a change.
    const auto scales = [&] {
        rig.Frames(2);
        return std::pair(rig.Player().PlayerScale(), avatar->Place()->LocalScale().x);
    };
    setArea(true);
    EXPECT_EQ(scales(), std::pair(1.7f, 1.7f));
    // The default interrupts the scale of the play area without ending it: the player goes from
    // 1.7 to 0.5, and the restoring brings 1.7 back.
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
    // With four zeros this has no length and cannot be normalised to a rotation, so the command
    // has to leave the heading alone.
    const glm::quat zeros{0, 0, 0, 0};
    const glm::quat right = Host::EulerRotation({0, 30, 0});
    WalkingRig rig;
    // The rows build on each other: 30 and 30 more make 60, the zeros and Nothing keep it, and the
    // reset goes to 0 despite the rotation it is given.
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
        // He is put 0.3 above the ground, well over the tolerance of 0.05, so staying and being
        // set down cannot be confused.
        rig.Player().MoveToPositionRotation({0, 0.3f, 0}, Host::NoRotation);
        rig.Player().MoveToGround();
        EXPECT_NEAR(rig.Feet().y, isChecked ? 0 : 0.3f, 0.05f);
    }
}

TEST(PlayerCommands, CrouchHimPastTheLocksAndChangeOnlyTheLocksThatTheyName) {
    WalkingRig rig;
    // One field of a pair says that the command names the lock, the other gives the value. The
    // second command names only standing, so the crouch lock of the first must last.
    rig.Finish(Play<CommandCrouchDisable>([](auto& it) { it.SetCrouchDisable = it.CrouchDisable = true; }));
    rig.Finish(Play<CommandCrouchDisable>([](auto& it) { it.SetStandDisable = it.StandDisable = true; }));
    EXPECT_TRUE(rig.Locomotion().IsDisableCrouchable() && rig.Locomotion().IsDisableStandable());
    // Both locks are on, and the command moves him all the same: down to 1.28, which is 0.8 of
    // 1.6, and up again.
    for (const auto& [isCrouch, eye] : {std::pair(true, 1.28f), {false, 1.6f}}) {
        rig.Finish(Play<CommandPlayerCrouchSet>([&](auto& it) { it.IsCrouch = isCrouch; }));
        rig.Wait(0.6);
        EXPECT_NEAR(rig.Eye().y, eye, 0.05f);
    }
}

TEST(PlayerCommands, DoNotLowerHimWhoDucksInHisRoom) {
    WalkingRig rig({.locomotion = R"("m_useCrouchByHeight": true)"});
    // In the first row he has ducked to 1.1 himself, so the command does not lower him further,
    // and he rises to the full 1.6. In the second he stands, is lowered to 1.28 and stays there,
    // as his real height does not change.
    for (const auto& [eyes, eyesInTheGame, eyesAfterRising] : {std::tuple(1.1f, 1.1f, 1.6f), {1.6f, 1.28f, 1.28f}}) {
        rig.headset->head.position.y = eyes;
        rig.Wait(0.6);
        rig.Finish(Play<CommandPlayerCrouchSet>([](auto& it) { it.IsCrouch = true; }));
        rig.Wait(0.6);
        EXPECT_NEAR(rig.Eye().y, eyesInTheGame, 0.01f);
        rig.headset->head.position.y = 1.6f;
        rig.Wait(0.6);
        EXPECT_NEAR(rig.Eye().y, eyesAfterRising, 0.01f);
    }
}

}  // namespace
}  // namespace Fennic::Velin
