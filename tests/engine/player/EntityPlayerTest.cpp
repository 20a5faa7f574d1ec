#include "engine/player/WalkingRig.h"
#include "host/input/DeviceEvents.h"
#include "host/input/InputDevices.h"
#include "host/interaction/RigTeleport.h"

namespace Fennic::Velin {
namespace {

using WarpMode = EntityPlayer::WarpMode;

glm::quat Yaw(float degrees) {
    return Host::AxisRotation(degrees, Host::Axis::Up);
}

glm::vec3 Along(float degrees) {
    return Yaw(degrees) * Host::Axis::Forward;
}

TEST(EntityPlayer, WarpsWithTheHeadOffTheOriginAndTurned) {
    // The head stands half a metre to the right of the origin, and looks to the right. The target faces left.
    const struct {
        WarpMode mode;
        float spaceYaw;
        float headYaw;
        glm::vec3 head;
    } cases[] = {{WarpMode::TeleportMove, 180, -90, {5, 1.6f, 3}}, {WarpMode::ForceWarp, -90, 0, {5.5f, 1.6f, 3.5f}}};
    for (const auto& each : cases) {
        SCOPED_TRACE(Host::EnumText(each.mode));
        WalkingRig rig;
        rig.headset->head = {{0.5f, 1.6f, 0}, Yaw(90)};
        rig.Frames(2);
        std::string events;
        const auto jumps = rig.The<Host::RigTeleport>();
        jumps->BegunAsObservable().Subscribe([&] { events += "begun "; }).AddTo(&rig.Player());
        jumps->EndedAsObservable().Subscribe([&] { events += "ended "; }).AddTo(&rig.Player());
        rig.Player().PlayerTransformChangedAsObservable().Subscribe([&] { events += "changed "; }).AddTo(&rig.Player());
        rig.Player().PlayerTransformInitializedAsObservable().Subscribe([&] { events += "done"; }).AddTo(&rig.Player());

        rig.Player().MoveToPositionRotation({5, 0, 3}, Yaw(-90), each.mode);
        EXPECT_EQ(events, "begun ended changed done");
        EXPECT_TRUE(IsNear(rig.Feet(), {5, 0, 3}));
        EXPECT_TRUE(IsNear(rig.Eye(), each.head));
        EXPECT_TRUE(IsNear(TrackingSpace::Head().Forward(), Along(each.headYaw)));
        EXPECT_TRUE(IsNear(TrackingSpace::Root().Forward(), Along(each.spaceYaw)));
        EXPECT_TRUE(IsNear(rig.Player().Place()->Forward(), Along(each.spaceYaw)));
    }
}

TEST(EntityPlayer, WithTheMouseHeArrivesFacingTheTarget) {
    WalkingRig rig({.hasHeadset = false});
    Host::InputDevices::Running().Receive(Host::MouseMoveEvent{.delta = {140, 60}});
    rig.Frames(2);
    ASSERT_FALSE(IsNear(TrackingSpace::Head().Forward(), Along(0), 0.5f));
    rig.Player().MoveToPositionRotation({5, 0, 3}, Yaw(-90), WarpMode::ForceWarp);
    rig.Frames(2);
    EXPECT_TRUE(IsNear(rig.Eye(), {5, 1.6f, 3}));
    EXPECT_TRUE(IsNear(TrackingSpace::Head().Forward(), Along(-90)));
    EXPECT_TRUE(IsNear(rig.Player().PivotHandRight()->Forward(), Along(-90)));
}

TEST(EntityPlayer, AScriptedMoveHoldsHimStillAndEndsOnTheGround) {
    WalkingRig rig;
    const ParamEntityTarget world{EntityTargetType::World};
    const auto move = rig.Player().MoveToAsync(world, {{4, 0.2f, 0}, Yaw(90)}, ParamEntityEasing());
    rig.Wait(0.25);
    EXPECT_FALSE(rig.Locomotion().IsAllowMove());
    EXPECT_TRUE(IsNear(rig.Eye(), rig.Feet() + glm::vec3(0, 1.6f, 0)));
    rig.Finish(move);
    EXPECT_TRUE(rig.Locomotion().IsAllowMove());
    EXPECT_TRUE(IsNear(rig.Eye(), {4, 1.6f, 0}));
    EXPECT_TRUE(IsNear(TrackingSpace::Head().Forward(), Along(90)));

    // A reset in the middle of a move lets go of him, too.
    rig.Player().MoveToAsync(world, {{8, 0, 0}, Yaw(0)}, ParamEntityEasing()).Forget();
    rig.Wait(0.25);
    rig.Player().ResetToInitial();
    EXPECT_TRUE(rig.Locomotion().IsAllowMove());

    rig.Locomotion().SetViewDownedForCrouch(true);
    rig.Player().SetEnableGroundCheck(false);
    rig.Player().MoveToAsync(world, {{1, 0.2f, 1}, Yaw(0)}).Forget();
    EXPECT_TRUE(IsNear(rig.Feet(), {1, 0.2f, 1}));
    EXPECT_FALSE(rig.Locomotion().IsViewDownedForCrouch());
}

TEST(EntityPlayer, HisEyeSinksScalesAndTurnsWhileHeIsHeldStill) {
    WalkingRig rig;
    const auto still =
        rig.Locomotion().CreateReserveTokenLocomotionMode(LocomotionController::ModeReserveType::NoMoveBySequence);
    rig.Locomotion().SetViewDownedForCrouch(true);
    rig.Wait(0.25);
    EXPECT_NEAR(rig.Eye().y, 1.44, 0.002);
    rig.Wait(0.5);
    EXPECT_NEAR(rig.Eye().y, 1.28, 0.002);

    rig.Player().SetEyePosition(1.5f, 0.5f);
    rig.headset->head = {{0.4f, 1.6f, 0}, Yaw(70) * Host::AxisRotation(90, Host::Axis::Right)};
    rig.Frames(1);
    EXPECT_TRUE(IsNear(rig.Eye(), {0.2f, 1.2f, 0}));

    // He looks straight down, and the top of his head points where he faces.
    rig.Player().SetTemporaryCameraPivotForCentering(true);
    EXPECT_TRUE(IsNear(TrackingSpace::Head().Up(), Along(0)));
    rig.Hub()->OnHardwareRecentered();
    EXPECT_TRUE(IsNear(TrackingSpace::Head().Up(), Along(70)));
}

TEST(EntityPlayer, PanelPivotsTrailAndStayUpright) {
    WalkingRig rig;
    rig.Wait(4);
    rig.headset->right.grip = {{0.5f, 1.2f, 0}, Host::EulerRotation({40, 10, 30})};
    rig.Frames(1);
    const auto panel = rig.Player().GetPivotTransform(static_cast<int>(EntityPlayer::PivotType::UIRightHand));
    EXPECT_TRUE(IsNear(rig.Player().PivotHandRight()->Position(), {0.5f, 1.2f, 0}));
    EXPECT_NEAR(panel->Position().x, 0.5 * 10 / 64, 0.002);
    rig.Wait(2);
    EXPECT_TRUE(IsNear(panel->Position(), {0.5f, 1.2f, 0}));
    EXPECT_TRUE(IsNear(panel->Forward(), Along(90)));
}

}  // namespace
}  // namespace Fennic::Velin
