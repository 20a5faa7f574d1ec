/*
 * Checks where the player's eye, feet and view end up after warps, eased moves, attachment,
 * recentring and changes of eye height. A test sets the simulated head's pose in the room, lets
 * frames run so that the rig takes it in, calls the player, and compares world positions and
 * directions. The head's place in the room and the player's place in the world are separate, so
 * many tests put the head off centre to tell the two apart. Directions are yaws in degrees, with 0
 * ahead and 90 to the right.
 */
#include "engine/player/WalkingRig.h"
#include "foundation/data/ColorDefine.h"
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
        // World yaw of the tracking space after the warp. TeleportMove turns it until the head,
        // itself turned by 90, looks along the target: 180 + 90 is -90 again. ForceWarp gives the
        // space the target's -90, and the head ends at -90 + 90 = 0.
        float spaceYaw;
        float headYaw;
    } cases[] = {{WarpMode::TeleportMove, 180, -90}, {WarpMode::ForceWarp, -90, 0}};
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
        // The string fixes the order and the number of the events, and all four come within the
        // call, as no frame runs in between.
        EXPECT_EQ(events, "begun ended changed done");
        EXPECT_TRUE(IsNear(rig.Feet(), {5, 0, 3}));
        EXPECT_TRUE(IsNear(rig.Eye(), {5, 1.6f, 3}));
        EXPECT_TRUE(IsNear(TrackingSpace::Head().Forward(), Along(each.headYaw)));
        EXPECT_TRUE(IsNear(TrackingSpace::Root().Forward(), Along(each.spaceYaw)));
        EXPECT_TRUE(IsNear(rig.Player().Place()->Forward(), Along(-90)));
    }
}

// ---- Away from the middle of his room ----

struct Aside : testing::Test {
    Aside() {
        // This comes before the head moves; otherwise the body would follow it, and the offset on
        // which these tests rely would be gone.
        HoldStill(true);
        rig.headset->head = {{0.8f, 1.6f, 0.3f}, Yaw(40)};
        rig.Frames(2);
    }

    void HoldStill(bool isHeld) {
        using enum LocomotionController::ModeReserveType;
        rig.Locomotion().ReserveLocomotionMode(isHeld ? NoMoveBySequence : AllowByCommand, &rig.Player());
        rig.Frames(2);
    }

    WalkingRig rig;
};

TEST_F(Aside, HisStandpointIsBelowHisHead) {
    EXPECT_TRUE(IsNear(rig.Feet(), {0, 0, 0}));
    EXPECT_TRUE(IsNear(rig.Player().Standpoint()->Position(), {0.8f, 0, 0.3f}));
    EXPECT_TRUE(IsNear(rig.Player().Standpoint()->Forward(), Along(40)));
}

TEST_F(Aside, HeightScaleAndTurnsLeaveHimWhereHeStands) {
    rig.Player().SetEyePosition(1.5f, 1);
    EXPECT_TRUE(IsNear(rig.Eye(), {0.8f, 1.5f, 0.3f}));
    // Half the scale alone would draw the head's offset of 0.8 in to 0.4, so the player has to be
    // shifted for the eye to stay where it is.
    rig.Player().SetEyePosition(1.2f, 0.5f);
    EXPECT_TRUE(IsNear(rig.Eye(), {0.8f, 1.2f, 0.3f}));
    rig.Player().RotateTemporaryCameraPivotY(90, true);
    EXPECT_TRUE(IsNear(rig.Eye(), {0.8f, 1.2f, 0.3f}));
    EXPECT_TRUE(IsNear(TrackingSpace::Head().Forward(), Along(130)));
}

TEST_F(Aside, AnEasedMoveTakesHisViewAlong) {
    const auto move =
        rig.Player().MoveToAsync({EntityTargetType::World}, {{4, 0, 0}, Host::NoRotation}, ParamEntityEasing());
    rig.Frames(1);
    EXPECT_NEAR(rig.Eye().x - rig.Feet().x, 0.8, 0.01);
    rig.headset->head.position.z = 0;  // he steps meanwhile
    rig.Finish(move);
    // The goal counts for the feet: the eye ends at 4 + 0.8 in x, and at 0 in z because of the
    // step he took on the way.
    EXPECT_TRUE(IsNear(rig.Eye(), {4.8f, 1.6f, 0}));
}

TEST_F(Aside, HeRidesWithWhatHeIsAttachedTo) {
    for (const auto mode : {ObjectAttachModeType::Parentize, ObjectAttachModeType::Constraint}) {
        SCOPED_TRACE(Host::EnumText(mode));
        const auto cart = Host::SceneObject::Create("Cart")->Place();
        if (mode == ObjectAttachModeType::Parentize) {
            rig.Player().AttachParentizeTo(nullptr, cart, true);
        } else {
            rig.Player().AttachConstraintTo(nullptr, cart);
            rig.Player().RecalculateConstraintOffset();
        }
        rig.Frames(2);
        const glm::vec3 before = rig.Eye();
        const glm::vec3 look = TrackingSpace::Head().Forward();
        for (int frame = 0; frame < 10; ++frame) {
            cart->Translate({0.2f, 0.1f, 0}, Host::Space::World);
            rig.Frames(1);
            // Compared with the start and not with the last frame, so a lag or drift that builds
            // up fails: after the tenth step he must be 2 m along and 1 m up.
            ASSERT_TRUE(IsNear(rig.Eye(), before + glm::vec3(0.2f, 0.1f, 0) * (frame + 1.0f)));
        }
        cart->TurnAbout(rig.Feet(), Host::Axis::Up, 90);
        rig.Frames(1);
        EXPECT_TRUE(IsNear(TrackingSpace::Head().Forward(), Yaw(90) * look));
        rig.Player().Detach(true);
    }
}

TEST_F(Aside, RecentringMakesHimFaceAheadWhereHeStands) {
    rig.Player().MoveToPositionRotation({5, 0, 3}, Yaw(90), WarpMode::TeleportMove);
    HoldStill(false);
    const auto recentre = [&](bool isByHeadset) {
        if (isByHeadset) {
            rig.headset->RecentreByUser();
        } else {
            rig.Hub()->Recenter();
        }
        rig.Frames(2);
    };
    for (const bool isByHeadset : {true, false}) {
        SCOPED_TRACE(isByHeadset);
        // The eye now stands at another height and the view points elsewhere, so the recentring
        // has something to undo: the height returns to 1.6, while x and z stay.
        rig.headset->head.position += glm::vec3(0.9f, 0.2f, 0);
        rig.headset->head.rotation = Yaw(170) * rig.headset->head.rotation;
        rig.Frames(2);
        const glm::vec3 before = rig.Eye();
        recentre(isByHeadset);
        EXPECT_TRUE(IsNear(rig.Eye(), {before.x, 1.6f, before.z}));
        EXPECT_TRUE(IsNear(TrackingSpace::Head().Forward(), Along(90)));
    }

    // It also does so while he walks.
    rig.headset->left.stick = {0, 1};
    rig.Wait(0.5);
    rig.headset->head.position.z -= 0.3f;
    rig.Frames(1);
    const glm::vec3 before = rig.Eye();
    recentre(true);
    // He walks on during the two frames of the recentring, about 4 * 2 / 64 = 0.125 m. The
    // tolerance leaves room for that, but not for losing the step of 0.3 m.
    EXPECT_TRUE(IsNear(rig.Eye(), before, 0.2f));
    rig.headset->left.stick = {0, 0};
}

TEST(EntityPlayer, WithTheMouseHeArrivesFacingTheTarget) {
    WalkingRig rig({.hasHeadset = false});
    Host::InputDevices::Running().Receive(Host::MouseMoveEvent{.delta = {700, 300}});
    rig.Frames(2);
    // A precondition: if the mouse had not turned the view well away, arriving at the right yaw
    // would prove little.
    ASSERT_FALSE(IsNear(TrackingSpace::Head().Forward(), Along(0), 0.5f));
    rig.Player().MoveToPositionRotation({5, 0, 3}, Yaw(-90), WarpMode::ForceWarp);
    rig.Frames(2);
    EXPECT_TRUE(IsNear(rig.Eye(), {5, 1.6f, 3}));
    // With a headset, ForceWarp leaves the head's own turn on top of the target's. Here the
    // mouse's turn is dropped, and the view itself meets -90.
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
    // The goal lies 0.2 above the floor, yet the eye ends at 1.6, so he has been set down. With
    // the ground check off, further below, he stays at 0.2.
    EXPECT_TRUE(IsNear(rig.Eye(), {4, 1.6f, 0}));
    EXPECT_TRUE(IsNear(TrackingSpace::Head().Forward(), Along(90)));

    // A reset in the middle of a move lets go of him, too.
    rig.Player().MoveToAsync(world, {{8, 0, 0}, Yaw(0)}, ParamEntityEasing()).Forget();
    rig.Wait(0.25);
    rig.Player().ResetToInitial();
    EXPECT_TRUE(rig.Locomotion().IsAllowMove());

    rig.Locomotion().SetViewDownedForCrouch(true);
    rig.Player().SetEnableGroundCheck(false);
    // Without an easing the move is complete when the call returns, so no frame is needed before
    // the expectations. It also lifts the lowered view.
    rig.Player().MoveToAsync(world, {{1, 0.2f, 1}, Yaw(0)}).Forget();
    EXPECT_TRUE(IsNear(rig.Feet(), {1, 0.2f, 1}));
    EXPECT_FALSE(rig.Locomotion().IsViewDownedForCrouch());
}

TEST(EntityPlayer, AMoveAndATurnThatOverlapCountOnceEach) {
    const ParamEntityTarget world{EntityTargetType::World};
    ParamCoodinate step{{4, 0, 0}, Yaw(0)};
    step.IsKeepRotation = true;
    ParamCoodinate turn{{0, 0, 0}, Yaw(90)};
    turn.IsKeepPosition = true;
    constexpr ParamEntityEasing AtOnce{Host::Ease::Unset};
    constexpr ParamEntityEasing Slow{Host::Ease::Linear, 0.5f};
    constexpr ParamEntityEasing Slower{Host::Ease::Linear, 1.5f};
    const struct {
        const char* name;
        ParamCoodinate first, second;
        ParamEntityEasing ease;
    } cases[] = {{"a turn during a move", step, turn, AtOnce},
                 {"a step during a turn", turn, step, AtOnce},
                 {"both are slow", step, turn, Slower}};
    for (const auto& [name, first, second, ease] : cases) {
        SCOPED_TRACE(name);
        WalkingRig rig;
        const auto older = rig.Player().MoveToAsync(world, first, Slow);
        rig.Wait(0.25);
        const auto newer = rig.Player().MoveToAsync(world, second, ease);
        rig.Finish(older);
        // An instant second move is done by now, so he may walk. The slower one began at 0.25 s
        // and runs for 1.5 s, so it must go on holding him when the first ends at 0.5 s.
        EXPECT_EQ(rig.Locomotion().IsAllowMove(), newer.IsDone());
        rig.Finish(newer);
        EXPECT_TRUE(rig.Locomotion().IsAllowMove());
        EXPECT_TRUE(IsNear(rig.Eye(), {4, 1.6f, 0}));
        EXPECT_TRUE(IsNear(TrackingSpace::Head().Forward(), Along(90)));
    }
}

TEST(EntityPlayer, HisBodyFacesWhereHeLooksWithoutAJerkDuringAMove) {
    ParamCoodinate step{{4, 0, 0}, Yaw(0)};
    step.IsKeepRotation = true;
    const struct {
        const char* name;
        ParamCoodinate goal;
        float turn;
    } cases[] = {{"a move", step, 0}, {"a move with a turn", {{4, 0, 0}, Yaw(90)}, 90}};
    for (const auto& [name, goal, turn] : cases) {
        SCOPED_TRACE(name);
        WalkingRig rig;
        rig.headset->head.rotation = Yaw(60);
        rig.Frames(2);
        const auto move =
            rig.Player().MoveToAsync({EntityTargetType::World}, goal, ParamEntityEasing{Host::Ease::Linear, 1});
        rig.Wait(0.5);
        rig.Player().RotateFixEntityPlayerToHead();
        // Halfway through a linear second the turn stands at 45, so the view is at 60 + 45 = 105.
        // One frame adds 90 / 64, about 1.4 degrees, which the tolerance takes in. Turning the
        // body to the head must not show in the view, neither at once nor a frame later.
        EXPECT_TRUE(IsNear(TrackingSpace::Head().Forward(), Along(60 + turn / 2), 0.05f));
        rig.Frames(1);
        EXPECT_TRUE(IsNear(TrackingSpace::Head().Forward(), Along(60 + turn / 2), 0.05f));
        rig.Finish(move);
        EXPECT_TRUE(IsNear(TrackingSpace::Head().Forward(), Along(60 + turn)));
    }
}

TEST(EntityPlayer, HisEyeSinksScalesAndTurnsWhileHeIsHeldStill) {
    WalkingRig rig;
    const auto still =
        rig.Locomotion().CreateReserveTokenLocomotionMode(LocomotionController::ModeReserveType::NoMoveBySequence);
    rig.Locomotion().SetViewDownedForCrouch(true);
    rig.Wait(0.25);
    // Lowering takes the eye from 1.6 to 1.28 in half a second, so it is at 1.44 halfway.
    EXPECT_NEAR(rig.Eye().y, 1.44, 0.002);
    rig.Wait(0.5);
    EXPECT_NEAR(rig.Eye().y, 1.28, 0.002);

    // He crawls as well, and does not end in the ground.
    rig.headset->head.position.y -= 1.2f;
    rig.Wait(0.5);
    // 1.28 - 1.2 would leave 0.08; the eye is kept at 0.2 instead.
    EXPECT_NEAR(rig.Eye().y, 0.2, 0.002);
    rig.headset->head.position.y += 1.2f;
    rig.Wait(0.6);
    EXPECT_NEAR(rig.Eye().y, 1.28, 0.002);

    // Behind a fade he is up at once, and down again before it opens.
    VelinManager::Screen()->SetFadeColorSequenceNormal(ColorDefine::Black);
    rig.Locomotion().SetViewDownedForCrouch(false);
    rig.Frames(2);
    EXPECT_NEAR(rig.Eye().y, 1.6, 0.002);
    rig.Locomotion().SetViewDownedForCrouch(true);
    VelinManager::Screen()->SetFadeColorSequenceNormal(ColorDefine::TransparentBlack);
    rig.Frames(1);
    EXPECT_NEAR(rig.Eye().y, 1.28, 0.002);

    rig.Player().SetEyePosition(1.5f, 0.5f);
    rig.headset->head = {{0.4f, 1.6f, 0}, Yaw(70) * Host::AxisRotation(90, Host::Axis::Right)};
    rig.Frames(1);
    // The scale halves the head's 0.4 to 0.2, and the crouch still counts: 1.5 * 0.8 = 1.2, just
    // as 1.6 * 0.8 = 1.28.
    EXPECT_TRUE(IsNear(rig.Eye(), {0.2f, 1.2f, 0}));

    // He looks straight down, and the top of his head points where he faces.
    rig.Player().SetTemporaryCameraPivotForCentering(true);
    EXPECT_TRUE(IsNear(TrackingSpace::Head().Up(), Along(0)));
    // This drops the temporary centring, and the head's own yaw of 70 shows again.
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
    // The panel closes 10 / 64 of the gap in one frame of 1 / 64 s, while the hand pivot is there
    // at once. After 128 more frames at that rate nothing measurable remains.
    EXPECT_NEAR(panel->Position().x, 0.5 * 10 / 64, 0.002);
    rig.Wait(2);
    EXPECT_TRUE(IsNear(panel->Position(), {0.5f, 1.2f, 0}));
    // The panel faces from him towards the hand, level, and takes neither pitch nor roll from the
    // grip.
    EXPECT_TRUE(IsNear(panel->Forward(), Along(90)));
}

}  // namespace
}  // namespace Fennic::Velin
