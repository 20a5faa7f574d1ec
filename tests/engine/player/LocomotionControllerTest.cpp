/*
 * Drives the player's locomotion with simulated sticks, head poses and authored settings, and
 * checks how far he gets, which way he looks, how dark the view is and who may stop him. A test
 * sets an input, lets frames or seconds pass, and reads the result from the eye, the feet or the
 * controller. Reservations with levels decide whether he may move; they belong to an owner object
 * or to a token, and hold until they are given back or their owner is gone. At 64 frames a second
 * and 4 m/s, one frame of walking is 0.0625 m.
 */
#include "engine/commands/player/CommandChangeLocomotionMode.h"
#include "engine/core/hub/BusyLocker.h"
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/player/WalkingRig.h"
#include "engine/player/locomotion/LocomotionComponents.h"
#include "engine/rendering/VignetteContainer.h"
#include "engine/scenes/VelinSceneController.h"
#include "engine/state/StateConfig.h"
#include "engine/state/VelinStateController.h"
#include "host/input/DeviceEvents.h"
#include "host/input/InputDevices.h"
#include "host/objects/Destruction.h"
#include "host/picture/ScreenEffects.h"
#include "host/tweens/Tween.h"

namespace Fennic::Velin {
namespace {

using enum LocomotionController::ModeReserveType;
using Level = LocomotionController::ModeReserveType;
using Host::HandControl;

// Yaw as a signed turn from 0, so a turn to the left reads -30 and not 330.
float HeadYaw() {
    return Host::AngleDifference(0, TrackingSpace::Head().EulerAngles().y);
}

// ---- Who may move ----

TEST(Locomotion, TheHighestReservationSaysWhetherHeWalks) {
    // The highest level wins: DisableBySystem, then AllowByCommand, then NoMoveBySequence, and the
    // parameter's own flag only when nothing is reserved. So AllowByCommand lets him walk with the
    // flag off, and also against NoMoveBySequence. The busy state in the last row stops him even
    // then.
    const struct {
        std::vector<Level> reserved;
        BusyPriorityType busy;
        bool isEnabledByParameter;
        bool walks;
    } cases[] = {
        {{}, BusyPriorityType::Nothing, true, true},
        {{}, BusyPriorityType::Nothing, false, false},
        {{AllowByCommand}, BusyPriorityType::Nothing, false, true},
        {{NoMoveBySequence}, BusyPriorityType::Nothing, true, false},
        {{AllowByCommand, NoMoveBySequence}, BusyPriorityType::Nothing, true, true},
        {{DisableBySystem, AllowByCommand}, BusyPriorityType::Nothing, true, false},
        {{AllowByCommand}, BusyPriorityType::NoBlackout, true, false},
    };
    WalkingRig rig;
    rig.headset->left.stick = {0, 1};
    for (const auto& each : cases) {
        SCOPED_TRACE(&each - cases);
        const auto parameter = std::make_shared<DataLocomotionParameter>();
        parameter->EnableLocomotion = each.isEnabledByParameter;
        rig.Locomotion().SetParameterOverride(parameter, 0);
        std::vector<BusyLocker::Token> held;
        for (const Level level : each.reserved) {
            held.push_back(rig.Locomotion().CreateReserveTokenLocomotionMode(level));
        }
        if (each.busy != BusyPriorityType::Nothing) {
            held.push_back(VelinManager::Busy()->CreateToken(each.busy, nullptr));
        }
        const glm::vec3 before = rig.Feet();
        rig.Frames(8);
        EXPECT_EQ(rig.Feet().z > before.z, each.walks);
        // The rig serves all cases, so a token or parameter left behind would decide the next one.
        std::ranges::for_each(held, [](const auto& token) { token->Dispose(); });
        rig.Locomotion().RemoveParameterOverride(parameter, 0);
    }
}

TEST(Locomotion, TheTitleFreesHimOfOwnersButNotOfTokens) {
    WalkingRig rig;
    const auto token = rig.Locomotion().CreateReserveTokenLocomotionMode(NoMoveBySequence);
    rig.Locomotion().ReserveLocomotionMode(DisableBySystem, rig.floor);
    rig.Locomotion().ForceResetToInitialState();
    // DisableBySystem, the higher level, belonged to an owner and is gone; what remains is the
    // token's, until that is disposed of.
    EXPECT_EQ(rig.Locomotion().ReservesLocomotion().Value(), static_cast<int>(NoMoveBySequence));
    token->Dispose();
    EXPECT_EQ(rig.Locomotion().ReservesLocomotion().Value(), static_cast<int>(AllowByParameter));
}

TEST(Locomotion, TheCommandReservesForItsProcessor) {
    WalkingRig rig;
    const auto level = [&] { return static_cast<Level>(rig.Locomotion().ReservesLocomotion().Value()); };
    auto processor = std::make_shared<SequenceProcessor>();
    // CheckParameters turns the stored number into a level; 3 and 9 both come out as
    // AllowByCommand. The commands share one processor, so each reservation replaces the last. If
    // they added up, the DisableBySystem of the first row would outrank the second row.
    const std::pair<int, Level> storedByVersion0[] = {{0, DisableBySystem}, {1, AllowByCommand}, {2, NoMoveBySequence},
                                                      {4, DisableBySystem}, {3, AllowByCommand}, {9, AllowByCommand}};
    for (const auto& [stored, reserved] : storedByVersion0) {
        CommandChangeLocomotionMode command;
        command.IsReserve = true;
        command.ModeReserveType = stored;
        command.CheckParameters();
        rig.Finish(command.PlayAsync(*processor, {}));
        EXPECT_EQ(level(), reserved) << stored;
    }

    CommandChangeLocomotionMode command;
    // With IsReserve off the command releases, but only what its own processor holds: from another
    // processor it leaves the AllowByCommand of the last row in force.
    rig.Finish(command.PlayAsync(*std::make_shared<SequenceProcessor>(), {}));
    EXPECT_EQ(level(), AllowByCommand);
    rig.Finish(command.PlayAsync(*processor, {}));
    EXPECT_EQ(level(), AllowByParameter);

    command.IsReserve = true;
    rig.Finish(command.PlayAsync(*processor, {}));
    // The processor goes without a releasing command, and its reservation has to end with it.
    processor.reset();
    EXPECT_EQ(level(), AllowByParameter);
}

TEST(Locomotion, SettersLeaveNothingInForceInWhateverOrderTheyGo) {
    for (const int first : {0, 1}) {
        WalkingRig rig(
            {.rig = {.objects = R"(,
            {"$components": [{"$type": "LocomotionModeSetter", "m_noMoveOnStart": true},
                             {"$type": "LocomotionParameterSetter", "m_parameterData": "Slow"}]},
            {"$components": [{"$type": "LocomotionModeSetter", "m_noMoveOnStart": true},
                             {"$type": "LocomotionParameterSetter", "m_parameterData": "Fast", "m_priority": 2}]})",
                     .catalogue = R"(,
            {"address": "Slow", "file": "slow.json", "type": "DataLocomotionParameter"},
            {"address": "Fast", "file": "fast.json", "type": "DataLocomotionParameter"})",
                     .files = {{"slow.json", R"({"MoveSpeedRun": 1})"}, {"fast.json", R"({"MoveSpeedRun": 9})"}}}});
        const auto setters = Host::SceneObject::FindAll<LocomotionParameterSetter>();
        // Switching the component off does not withdraw its parameters: the Fast record, with its
        // priority of 2, stays in force.
        setters[1]->SetEnabled(false);
        EXPECT_EQ(rig.Locomotion().CurrentParameter()->MoveSpeedRun, 9);

        // The setter loses its record first and is then destroyed. After both, nothing of it may
        // remain, and the other one's speed counts: 9 if Slow goes first, 1 if Fast does.
        setters[first]->SetParameterData(nullptr);
        Host::DestroyNow(setters[first]->Self());
        EXPECT_EQ(rig.Locomotion().CurrentParameter()->MoveSpeedRun, first == 0 ? 9 : 1);
        // Both objects also forbid walking, so he stays held until the second is gone.
        EXPECT_FALSE(rig.Locomotion().IsAllowMove());
        Host::DestroyNow(setters[1 - first]->Self());
        EXPECT_EQ(rig.Locomotion().CurrentParameter(), rig.Locomotion().DefaultParameterData());
        EXPECT_TRUE(rig.Locomotion().IsAllowMove());
    }
}

// ---- The sticks ----

TEST(Locomotion, EachStickDoesWhatItsModeSays) {
    using enum StickManipulationModeType;
    // Aiming needs an upright player and AllowTeleport. If one is missing, TeleportOnly falls back
    // to walking with the left stick, while the right stick does nothing.
    const struct {
        StickManipulationModeType mode;
        bool isCrouched;
        bool allowsTeleport;
        std::string left;
        std::string right;
    } cases[] = {
        {Hybrid, false, true, "walks", "aims"},      {Hybrid, true, true, "walks", ""},
        {Hybrid, false, false, "walks", ""},         {MovementOnly, false, true, "walks", ""},
        {TeleportOnly, false, true, "aims", "aims"}, {TeleportOnly, true, true, "walks", ""},
        {TeleportOnly, false, false, "walks", ""},
    };
    WalkingRig rig;
    bool isAiming = false;
    const auto watching =
        rig.Locomotion().OnTeleportModeChangedAsObservable().Subscribe([&](bool is) { isAiming = is; });
    const auto pushForward = [&](Host::SimulatedHeadset::Controller& hand) {
        const glm::vec3 before = rig.Feet();
        hand.stick = {0, 1};
        rig.Frames(4);
        // Both answers are read while the stick is still held. The second after its release lets
        // the aiming, and what follows from it, run out before the next push.
        const std::string result = std::string(IsNear(rig.Feet(), before) ? "" : "walks") + (isAiming ? "aims" : "");
        hand.stick = {0, 0};
        rig.Wait(1);
        return result;
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(&each - cases);
        VelinManager::States()->Config()->Locomotion->StickManipulationMode = each.mode;
        rig.Locomotion().SetCrouch(each.isCrouched);
        rig.Locomotion().CurrentParameter()->AllowTeleport = each.allowsTeleport;
        EXPECT_EQ(pushForward(rig.headset->left), each.left);
        EXPECT_EQ(pushForward(rig.headset->right), each.right);
    }
}

TEST(Locomotion, HeWalksWhereHeFacesAsFastAsTheStickSays) {
    // Velocities are in metres per second. The head's pitch costs no speed: looking straight down
    // with a yaw of 90, he still goes 4 m/s along x. Speed is not proportional to the push, as
    // 0.475 gives 1. With the eyes at 1.4 he counts as crouched, and a full push gives 1 as well.
    const struct {
        glm::vec2 stick;
        glm::vec3 headAngles;
        float headHeight;
        glm::vec3 velocity;
    } cases[] = {
        {{0, 1}, {0, 0, 0}, 1.6f, {0, 0, 4}},     {{0, 0.475f}, {0, 0, 0}, 1.6f, {0, 0, 1}},
        {{1, 0}, {-30, 90, 0}, 1.6f, {0, 0, -4}}, {{0, 1}, {90, 90, 0}, 1.6f, {4, 0, 0}},
        {{0, -1}, {0, 0, 0}, 1.4f, {0, 0, -1}},
    };
    WalkingRig rig({.locomotion = R"("m_useCrouchByHeight": true)"});
    for (const auto& each : cases) {
        SCOPED_TRACE(&each - cases);
        rig.headset->head = {{0.3f, each.headHeight, 0}, Host::EulerRotation(each.headAngles)};
        rig.headset->left.stick = each.stick;
        // Half a second lets him get up to speed; the way covered in the following second then
        // equals the velocity.
        rig.Wait(0.5);
        const glm::vec3 before = rig.Eye();
        rig.Wait(1);
        EXPECT_TRUE(IsNear(rig.Eye() - before, each.velocity));
        EXPECT_TRUE(IsNear(rig.Eye() - rig.Feet(), {0, each.headHeight, 0}));
        rig.headset->left.stick = {0, 0};
        rig.Wait(1);
        EXPECT_EQ(rig.Locomotion().PlayerSpeed(), 0);
    }
}

TEST(Locomotion, HeKeepsToTheGroundOverStairsAndStopsAtAWall) {
    WalkingRig rig({.parameter = R"("MoveSpeedRun": 2)"});
    // Two steps of 0.18 lead up at z = 1 and z = 1.5, and down again behind. The near face of the
    // wall is at z = 5.
    rig.Box({0, 0.09f, 2}, {2, 0.18f, 2});
    rig.Box({0, 0.18f, 2}, {2, 0.36f, 1});
    rig.Box({0, 1, 5.1f}, {2, 2, 0.2f});
    rig.headset->left.stick = {0, 1};
    float highest = 0;
    // 256 frames are 4 s, or 8 m at 2 m/s, more than the way to the wall. He has to be on the
    // ground in each of them, also down the steps, where he could float for a moment.
    for (int frame = 0; frame < 256; ++frame) {
        rig.Frames(1);
        ASSERT_TRUE(rig.Player().CharaMove()->IsGrounded()) << "at z = " << rig.Feet().z;
        highest = std::max(highest, rig.Eye().y);
    }
    // On the upper step the eye is at 1.6 + 2 * 0.18 = 1.96.
    EXPECT_NEAR(highest, 1.96, 0.01);
    EXPECT_TRUE(IsNear(rig.Eye(), {0, 1.6f, 4.76f}));
}

TEST(Locomotion, WhoFallsOutOfTheWorldIsPutBack) {
    WalkingRig rig({.locomotion = R"("m_minimumYPosition": -5)",
                    .rig = {.catalogue = R"(, {"address": "Velin/Scenes/Pier", "file": "pier.json", "type": "Scene"})",
                            .files = {{"pier.json", R"({"$objects": [
        {"$components": [{"$type": "SceneDescriptorBackground", "m_playerSpawns": ["#spawn"]}]},
        {"$id": "spawn", "$position": [100, 2, 0], "$components": [{"$type": "Collider", "m_centre": [0, -0.5, 0]}]}]})"}}}});
    // Without a floor he falls from x = 9 until he is below -5, and is then set exactly on 0. The
    // floor has to return after that, or he would fall again.
    rig.floor->SetEnabled(false);
    rig.Player().ForceMove({9, 0, 0});
    ASSERT_TRUE(rig.WaitFor([&] { return rig.Feet().x == 0; })) << "at the origin, where no descriptor places him";
    rig.floor->SetEnabled(true);
    rig.Wait(1);
    EXPECT_TRUE(IsNear(rig.Eye(), {0, 1.6f, 0}));

    rig.floor->SetEnabled(false);
    // The scene that is loaded now names a spawn, which takes the place of the origin: the eye
    // ends at 2 + 1.6 = 3.6. He is moved to 0 first, so x > 50 can only mean that he was put back.
    rig.Finish(VelinManager::Scenes()->LoadSceneAsync("Pier", true));
    rig.Player().ForceMove({0, 0, 0});
    ASSERT_TRUE(rig.WaitFor([&] { return rig.Feet().x > 50; }));
    EXPECT_GT(rig.Darkness(), 0.5f);
    rig.Wait(1);
    EXPECT_TRUE(IsNear(rig.Eye(), {100, 3.6f, 0}));
}

TEST(Locomotion, ASnapTurnsOnceBehindAShortDarkness) {
    WalkingRig rig;
    rig.headset->head.position.x = 0.5f;
    rig.headset->right.stick = {-1, 0};
    rig.Frames(1);
    EXPECT_GT(rig.Darkness(), 0.75f);
    // The stick is held all this time; a second snap would show as -60.
    rig.Wait(1);
    EXPECT_EQ(rig.Darkness(), 0);
    EXPECT_NEAR(HeadYaw(), -30, 0.01);
    EXPECT_TRUE(IsNear(rig.Eye(), {0.5f, 1.6f, 0}));
    EXPECT_TRUE(IsNear(rig.Player().Place()->Forward(), TrackingSpace::Head().Forward()));
}

TEST(Locomotion, HeLeansTurnsAndLeapsWhileHeWalksWithoutAJerk) {
    constexpr float OneFrame = 4.0f / 64 + 0.01f;  // metres at a run
    WalkingRig rig({.parameter = R"("TeleportTimeMax": 0, "FadeDurationInTeleport": 0)"});
    rig.headset->left.stick = {0, 1};
    rig.Wait(0.5);
    rig.headset->head.position.x = 0.3f;
    rig.Frames(1);
    glm::vec3 before = rig.Eye();
    rig.headset->right.stick = {1, 0};
    rig.Frames(1);
    EXPECT_NEAR(HeadYaw(), 30, 0.01);
    // With the head 0.3 off centre, a turn of 30 about the room's middle would throw the eye by 2
    // * 0.3 * sin 15, about 0.16 m, more than OneFrame allows.
    EXPECT_TRUE(IsNear(rig.Eye(), before, OneFrame));

    rig.headset->right.stick = {0, 0};
    rig.Frames(1);
    rig.Player().MoveToPositionRotation({5, 0, 5}, Host::NoRotation);
    // Taken after the warp, so the next frame may add one step of walking but no late correction.
    before = rig.Eye();
    rig.Frames(1);
    EXPECT_TRUE(IsNear(rig.Eye(), before, OneFrame));
}

TEST(Locomotion, WhoOnlyLeapsStillWalksAboutHisRoom) {
    WalkingRig rig;
    VelinManager::States()->Config()->Locomotion->StickManipulationMode = StickManipulationModeType::TeleportOnly;
    rig.headset->head.position = {1.5f, 1.6f, 0};
    rig.Wait(0.5);
    EXPECT_TRUE(IsNear(rig.Feet(), {1.5f, 0, 0}));
    EXPECT_EQ(rig.Darkness(), 0);
}

TEST(Locomotion, WhoHasSteppedPastAThingIsPutBackInTheDark) {
    WalkingRig rig;
    // The box covers x from 0.3 to 1.3 and is 40 m long, so the body can neither follow the head
    // nor get round.
    rig.Box({0.8f, 0.5f, 0}, {1, 1, 40});
    for (const float aside : {0.95f, 1.9f}) {  // from where he was put back, he steps past it again
        SCOPED_TRACE(aside);
        // This is a place in the room, not in the world: after the first return, 1.9 is another
        // step of 0.95.
        rig.headset->head.position.x = aside;
        rig.Wait(0.5);
        ASSERT_GT(rig.Eye().x - rig.Feet().x, 0.8f);
        ASSERT_EQ(rig.Darkness(), 0);

        rig.headset->left.stick = {0, 1};
        rig.Frames(1);
        // The push of the stick brings the eye back over the feet, and the view is fully dark in
        // that same frame.
        EXPECT_NEAR(rig.Eye().x, rig.Feet().x, 0.01);
        EXPECT_EQ(rig.Darkness(), 1);
        // Tweens are on hold from here, so the dark has to clear without them.
        const auto menu = Host::HoldTweens();
        rig.Wait(0.5);
        EXPECT_EQ(rig.Darkness(), 0) << "also when a menu pauses the game meanwhile";
        rig.headset->left.stick = {0, 0};
        rig.Wait(0.5);
    }
}

TEST(Locomotion, ASmoothTurnEasesInAndOut) {
    WalkingRig rig;
    rig.Locomotion().SetTurnType(TurnModeType::Smooth);
    const auto turnedIn = [&](double seconds) {
        const float before = HeadYaw();
        rig.Wait(seconds);
        return Host::AngleDifference(before, HeadYaw());
    };
    rig.headset->right.stick = {1, 0};
    // Full speed is 180 degrees a second. Easing in over 0.4 s costs half of that time: 180 * 0.3
    // = 54. The next half second gives the full 90, and 0.15 s of easing out adds 13.5.
    EXPECT_NEAR(turnedIn(0.5), 180 * (0.5 - 0.4 / 2), 2);
    EXPECT_NEAR(turnedIn(0.5), 90, 0.1);
    rig.headset->right.stick = {0, 0};
    EXPECT_NEAR(turnedIn(1), 180 * 0.15 / 2, 2);

    rig.headset->right.stick = {1, 0};
    rig.Wait(0.5);
    // The stick is let go while this reservation holds him. Without it, the release would add the
    // 13.5 degrees of easing out.
    rig.Locomotion().ReserveLocomotionMode(DisableBySystem, rig.floor);
    rig.headset->right.stick = {0, 0};
    rig.Frames(1);
    rig.Locomotion().DisposeLocomotionMode(rig.floor);
    EXPECT_NEAR(turnedIn(1), 0, 0.1) << "a turn that a menu has broken off does not run out after it";
}

TEST(Locomotion, AClickOfTheStickLowersTheEyeUnlessThatIsLocked) {
    WalkingRig rig;
    LocomotionController& locomotion = rig.Locomotion();
    const auto isDownAfterClick = [&] {
        rig.headset->left.Press(HandControl::Stick);
        rig.Frames(2);
        rig.headset->left.Release(HandControl::Stick);
        rig.Frames(2);
        return locomotion.IsViewDownedForCrouch();
    };
    // The clicks build on each other: he is kept up by the first lock, then lowered and kept down
    // through a second click, raised once that lock is off, and left as he is under
    // NoMoveBySequence.
    locomotion.SetDisableCrouchable(true);
    EXPECT_FALSE(isDownAfterClick());
    locomotion.SetDisableCrouchable(false);
    locomotion.SetDisableStandable(true);
    EXPECT_TRUE(isDownAfterClick());
    EXPECT_TRUE(isDownAfterClick());
    locomotion.SetDisableStandable(false);
    EXPECT_FALSE(isDownAfterClick());
    locomotion.ReserveLocomotionMode(NoMoveBySequence, rig.floor);
    EXPECT_FALSE(isDownAfterClick());
}

TEST(Locomotion, HeCrouchesByHisKneesOrTheStick) {
    // One rig goes through the rows, and their order counts. Crouching begins between 1.46 and
    // 1.44 but ends only between 1.47 and 1.49, so a head near the limit does not flicker: 1.46 on
    // the way down is upright, while 1.47 on the way up is still crouched. The heights are those
    // in his real room, so the last two rows give the same answers at half the scale.
    const struct {
        const char* who;
        float eyes;  // above his real floor
        bool isDowned;
        float scale;
        bool isCrouched;
    } cases[] = {
        {"upright", 1.6f, false, 1, false},
        {"a little bent", 1.46f, false, 1, false},
        {"bent", 1.44f, false, 1, true},
        {"swaying", 1.47f, false, 1, true},
        {"up again", 1.49f, false, 1, false},
        {"by the stick", 1.6f, true, 1, true},
        {"risen from a chair", 2, false, 1, false},
        {"the same, by the stick", 2, true, 1, true},
        {"scaled down", 1.6f, false, 0.5f, false},
        {"scaled down and bent", 1.44f, false, 0.5f, true},
    };
    WalkingRig rig({.locomotion = R"("m_useCrouchByHeight": true)"});
    for (const auto& each : cases) {
        SCOPED_TRACE(each.who);
        ParamCoodinate size{{0, 0, 0}, Host::NoRotation, glm::vec3(each.scale)};
        size.IsKeepScale = false;
        rig.Player().MoveToAsync({EntityTargetType::World}, size).Forget();
        rig.headset->head.position.y = each.eyes;
        rig.Locomotion().SetViewDownedForCrouch(each.isDowned);
        rig.Wait(1);
        EXPECT_EQ(rig.Locomotion().IsCrouch(), each.isCrouched);
    }
}

TEST(Locomotion, RecentringByTheStickLeavesHimUprightUnlessHeCannotStand) {
    for (const bool isLow : {false, true}) {
        WalkingRig rig;
        rig.Locomotion().SetDisableStandable(isLow);
        rig.headset->left.Press(HandControl::Stick);
        // The stick stays pressed, and the view is lowered when the hub recentres. Only a player
        // who may not stand keeps it so.
        rig.Wait(0.25);
        EXPECT_TRUE(rig.Locomotion().IsViewDownedForCrouch());
        rig.Hub()->Recenter();
        rig.Wait(1);
        EXPECT_NEAR(rig.Eye().y, isLow ? 1.28 : 1.6, 0.01);
    }
}

// Options for a rig with a vignette container, whose three volumes are tied to it by the ids 0
// (locomotion), 1 (in-game) and 2 (preview). The locomotion record gives weight to the locomotion
// vignette alone, the stealth record to the in-game one as well.
WalkingOptions WithVignettes(bool hasHeadset) {
    return {.hasHeadset = hasHeadset,
            .hub = R"("m_vignetteContainer": "#vignettes")",
            .rig = {.objects = R"(,
        {"$id": "vignettes", "$components": [{"$type": "VignetteContainer", "m_vignetteParameterData": "Modes",
            "m_locomotionVignetteVolume": "#0", "m_inGameVignetteVolume": "#1", "m_previewVignetteVolume": "#2"}]},
        {"$id": "0", "$components": [{"$type": "ScreenVolume", "m_effects": [{"$type": "Vignette"}]}]},
        {"$id": "1", "$components": [{"$type": "ScreenVolume", "m_effects": [{"$type": "Vignette"}]}]},
        {"$id": "2", "$components": [{"$type": "ScreenVolume", "m_effects": [{"$type": "Vignette"}]}]})",
                    .catalogue = R"(, {"address": "Modes", "file": "modes.json", "type": "VignetteParameterData"})",
                    .files = {{"modes.json", R"({"m_locomotionVignetteParam":
                                              {"m_useLocomotionVignette": true, "m_locomotionVignetteWeight": 1},
                                              "m_stealthVignetteParam":
                                              {"m_useLocomotionVignette": true, "m_locomotionVignetteWeight": 1,
                                               "m_useInGameVignette": true, "m_inGameVignetteWeight": 1}})"}}}};
}

TEST(Locomotion, TheVignetteNarrowsTheViewWhileHeMoves) {
    WalkingRig rig(WithVignettes(true));
    const auto strengthAfter = [&](glm::vec2 stick) {
        rig.headset->left.stick = stick;
        rig.Wait(0.5);
        return VelinManager::VignetteContainer()->LocomotionVignette()->intensity.value;
    };
    EXPECT_NEAR(strengthAfter({0, 1}), 0.75, 0.05);
    EXPECT_NEAR(strengthAfter({0, 0}), 0, 0.05);
    EXPECT_NEAR(strengthAfter({0, 1}), 0.75, 0.05);
    rig.Locomotion().ReserveLocomotionMode(DisableBySystem, rig.floor);
    // The stick is pushed as before, but a player who may not move gets no vignette.
    EXPECT_NEAR(strengthAfter({0, 1}), 0, 0.05);
    rig.Locomotion().DisposeLocomotionMode(rig.floor);
    EXPECT_NEAR(strengthAfter({0, 1}), 0.75, 0.05);

    // The options write a new strength into the record. The view then also widens again from there, without a jump.
    strengthAfter({0, 0});
    VelinManager::States()->Config()->Locomotion->MovementVignetteStrength = 1;
    EXPECT_NEAR(strengthAfter({0, 1}), 1, 0.05);
    rig.headset->left.stick = {0, 0};
    rig.Frames(2);
    // Two frames after the release the value is still near the new 1. Had the widening begun at
    // the former 0.75, it would be below 0.8.
    EXPECT_GT(VelinManager::VignetteContainer()->LocomotionVignette()->intensity.value, 0.8f);
}

/// A guard's alarm stays as strong as it is while he walks, unless the vignette of his steps is the stronger one.
TEST(Locomotion, AMonitorsLighterVignetteGivesWayToThatOfTheStory) {
    for (const bool hasHeadset : {true, false}) {
        SCOPED_TRACE(hasHeadset);
        WalkingRig rig(WithVignettes(hasHeadset));
        const auto& vignettes = VelinManager::VignetteContainer();
        vignettes->ReserveVignetteMode(VignetteMode::Stealth, rig.floor);
        vignettes->StartVignette(0.5f, 0, 0.3f, VignetteElement::InGame, {});
        if (hasHeadset) {
            rig.headset->left.stick = {0, 1};
        } else {
            constexpr std::uint16_t KeyW = 26;
            Host::InputDevices::Running().Receive(Host::KeyEvent{KeyW, 'w', true});
        }
        rig.Wait(0.5);
        // With a headset the vignette of his steps reaches 0.75, and the in-game volume loses its
        // weight. On a monitor it stays at 0.3, and the in-game volume keeps its full weight.
        EXPECT_NEAR(vignettes->LocomotionVignette()->intensity.value, hasHeadset ? 0.75 : 0.3, 0.02);
        EXPECT_NEAR(vignettes->InGameVignetteVolume()->Weight(), hasHeadset ? 0 : 1, 0.02);
    }
}

TEST(CharacterMovement, MovesAndJumpsByItsOwnCallbacks) {
    WalkingRig rig({.rig = {.objects = R"(, {"$position": [5, 1.02, 0], "$components": [{"$type": "CapsuleMover"},
                                             {"$type": "CharacterMovement", "m_powerJump": 1}]})"}});
    const auto figure = rig.The<CharacterMovement>();
    figure->CallbackInputAxisX = [] { return 0.3f; };
    figure->CallbackInputJump = [] { return true; };
    // 29 frames are 0.453 s, about the time to the top of a 1 m jump at 9.81 m/s² (the root of 2 /
    // 9.81 is 0.452), so y is 1.02 + 1. In x, an input of 0.3 still gives 5 m/s.
    rig.Frames(29);
    EXPECT_TRUE(IsNear(figure->Position(), {5 + 5 * 29 / 64.0f, 2.02f, 0}, 0.05f));
}

// ---- Bad content ----

TEST(Locomotion, AuthoredZerosGiveNoNaNAndNoHang) {
    // Zero durations, speeds and arc settings, an arc whose gravity points up and, in the last
    // entry, no default parameter at all. Each rig then has to walk, turn, crouch and aim, so that
    // the settings come into use.
    const WalkingOptions cases[] = {
        {.locomotion = R"("m_threshouldMagnitudeRun": 0, "m_turnStartEaseTime": 0, "m_turnEndEaseTime": 0)",
         .parameter = R"("MoveSpeedTeleport": 0, "TeleportArcSourceAngleMin": 0, "TeleportArcSourceAngleMax": 0)",
         .player = R"("m_easeTimeCrouch": 0, "m_controlDistance": 0)",
         .adjuster = R"("m_wallHideFadeTime": 0, "m_outPlayFadeStartRadius": 1, "m_outPlayFadeEndRadius": 1)"},
        {.parameter = R"("TeleportArcGravity": [0, 9, 0], "TurnFadeDuration": 0)"},
        {.parameter = R"("TeleportArcVelocity": 0, "TeleportArcGravity": [0, 0, 0])"},
        {.parameter = R"("TeleportTimeMax": 0, "FadeDurationInTeleport": 0)", .arc = R"("m_arcSegments": 0)"},
        {.arc = R"("m_arcSegments": 1, "m_arcCastOffsetRate": 0, "m_arcPredictMaxTime": 0)"},
        {.locomotion = R"("m_defaultParameterData": null)"},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(&each - cases);
        WalkingRig rig(each);
        // What the start logs does not count; from here on the log has to stay empty.
        rig.log.clear();
        const bool hasParameter = static_cast<bool>(rig.Locomotion().CurrentParameter());
        rig.Locomotion().SetTurnType(TurnModeType::Smooth);
        rig.Locomotion().SetViewDownedForCrouch(true);
        rig.headset->left.stick = {0, 0.5f};
        rig.headset->right.stick = {0.4f, 0};
        rig.Wait(0.25);
        rig.Aim();
        rig.LetGo();
        rig.Wait(1);
        EXPECT_NEAR(rig.Eye().y, 1.28, 0.01);
        // Without a parameter he neither walks nor turns, though the eye still sinks to 1.28. NaN
        // compares as false, so a broken position fails here in the other cases.
        EXPECT_EQ(rig.Feet().z > 0.5f, hasParameter);
        EXPECT_EQ(HeadYaw() > 1, hasParameter);
        EXPECT_TRUE(IsNear(rig.Player().PivotUIFront()->Position(), rig.Eye(), 1));
        EXPECT_EQ(rig.Darkness(), 0);
        EXPECT_FALSE(rig.Locomotion().IsTeleportInProgress());
        EXPECT_EQ(rig.log, std::vector<std::string>());
    }
}

}  // namespace
}  // namespace Fennic::Velin
