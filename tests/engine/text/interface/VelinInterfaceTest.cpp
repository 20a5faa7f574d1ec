/*
 * Tests where the text interface places itself around the player, by turning the head or moving
 * the body and then reading the rotator's angles or the interface's position. The cases cover
 * following with a lag, snapping, pitch in steps, fixed angles, characters' heads and walls. Two
 * smaller tests cover the indicators of the forward mode and the single instance of the
 * notification displayer. Expected values rest on the layout and presets in TextRig.
 */
#include "engine/text/TextRig.h"

#include "app/playthrough/SimulatedPlayer.h"
#include "engine/characters/CharacterController.h"
#include "engine/entities/EntityCharacter.h"
#include "engine/text/interface/BaseNotificationDisplayer.h"
#include "host/animation/states/StateAnimator.h"
#include "host/objects/Destruction.h"

namespace Fennic::Velin {
namespace {

/// The rotator's pitch and yaw in the world, from -180 to 180.
float Pitch() {
    return Host::AngleDifference(0, TextRig::Interface().TransformRotator()->EulerAngles().x);
}
float Yaw() {
    return Host::AngleDifference(0, TextRig::Interface().TransformRotator()->EulerAngles().y);
}

// Positive pitch looks down. The one frame is enough for the pitch, which jumps, but not for the
// yaw, which follows over time.
void Look(TextRig& rig, float pitch, float yaw = 0) {
    rig.headset->head.rotation = Host::EulerRotation({pitch, yaw, 0});
    rig.Frames(1);
}

TEST(VelinInterface, FollowsTheHeadOnBothDevicesAndSnapsAfterAWarp) {
    for (const bool hasHeadset : {true, false}) {
        SCOPED_TRACE(hasHeadset);
        TextRig rig({.hasHeadset = hasHeadset});
        rig.Finish(Solvane::SimulatedPlayer::TurnAsync(4, 0.1f));
        rig.Wait(1);
        EXPECT_NEAR(Yaw(), 0, 0.01f);  // within the dead zone
        // Together with the first turn this makes 80 degrees. Right after the turn the rotator has
        // hardly moved, and three seconds later it has caught up.
        rig.Finish(Solvane::SimulatedPlayer::TurnAsync(76, 0.1f));
        EXPECT_LT(Yaw(), 10);
        rig.Wait(3);
        EXPECT_NEAR(Yaw(), 80, 2);

        TextRig::Player().RotateFixEntityPlayerToHead();  // the body turns, the view stays
        rig.Frames(1);
        EXPECT_NEAR(Yaw(), 80, 2);

        TextRig::Player().MoveToPositionRotation({5, 0, 5}, Host::EulerRotation({0, -90, 0}),
                                                 EntityPlayer::WarpMode::TeleportMove);
        rig.Frames(1);
        EXPECT_NEAR(Yaw(), -90, 1);
        rig.Wait(2);
        // Facing -90 degrees, ahead is along -x: 5 - 1.5 = 3.5. The height is the 1.6 of the eyes
        // less the adjuster's 0.3, which gives 1.3.
        EXPECT_TRUE(IsNear(TextRig::Windows().Place()->Position(), {3.5f, 1.3f, 5}, 0.05f));
    }
}

TEST(VelinInterface, IsAheadAtOnceAfterRecentring) {
    TextRig rig;
    Look(rig, 0, 20);
    rig.Wait(1);
    EXPECT_GT(Yaw(), 10);
    // The yaw is back at 0 after three frames, where normal following would take far longer.
    rig.headset->RecentreByUser();
    rig.Frames(3);
    EXPECT_NEAR(Yaw(), 0, 0.5f);
}

TEST(VelinInterface, ComesAfterHimWhereHisBodyStaysBehind) {
    TextRig rig;
    // While this token is held the body does not follow the head, so the interface must decide by
    // itself when he has gone too far.
    const auto still =
        rig.Locomotion().CreateReserveTokenLocomotionMode(LocomotionController::ModeReserveType::NoMoveBySequence);
    const auto placeAfter = [&](float aside) {
        rig.headset->head.position.x = aside;
        rig.Wait(2);
        return TextRig::Interface().Place()->Position().x;
    };
    EXPECT_NEAR(placeAfter(0.35f), 0, 0.01) << "he only leans";
    EXPECT_NEAR(placeAfter(0.8f), 0.8, 0.02);
    // Back at 0.5 he is only 0.3 from where the text stands, less than the lean of 0.35 that was
    // ignored before, so it stays at 0.8. Once the token is gone, the same head position brings it
    // to 0.5.
    EXPECT_NEAR(placeAfter(0.5f), 0.8, 0.02);
    still->Dispose();
    EXPECT_NEAR(placeAfter(0.5f), 0.5, 0.02);
}

TEST(VelinInterface, ComesDownWhenHeSits) {
    TextRig rig;
    // Eyes 0.2 m lower leave the height alone, and eyes 0.4 m lower take the text down with them.
    // Standing up again brings it back to 1.6.
    for (const auto& [eyes, text] : {std::pair(1.4f, 1.6f), {1.2f, 1.2f}, {1.6f, 1.6f}}) {
        rig.headset->head.position.y = eyes;
        rig.Wait(2);
        EXPECT_NEAR(TextRig::Interface().Place()->Position().y, text, 0.02) << eyes;
    }
}

TEST(VelinInterface, FollowsThePitchInSteps) {
    TextRig rig;
    VelinInterface& interface = TextRig::Interface();
    int warps = 0;
    const auto counting = interface.RotatorWarpedAsObservable().Subscribe([&] { ++warps; });
    // The order matters, since the step depends on the one before: 30 keeps the level step and 33
    // leaves it, but on the way back 24 still keeps 45 and 22 lets go. Changes to 45, to 0 and to
    // -45 make the three warps.
    for (const auto& [head, step] : {std::pair(30, 0), {33, 45}, {24, 45}, {22, 0}, {-22, 0}, {-23, -45}}) {
        Look(rig, static_cast<float>(head));
        EXPECT_NEAR(Pitch(), step, 0.01f) << head;
    }
    EXPECT_EQ(warps, 3);

    const auto window = rig.Show(1);
    rig.Wait(1);
    interface.ReserveIgnorePitch(&interface);
    Look(rig, 30);
    EXPECT_NEAR(Pitch(), -5, 0.01f);
    EXPECT_LT(window->Alpha(), 0.2f);  // it is not seen to jump
    interface.CancelIgnorePitch(&interface);
    rig.Frames(1);
    // In the list above a pitch of 30 stayed at 0. Here the nearest step is chosen afresh: 30 is
    // 15 away from 45 but 30 away from 0.
    EXPECT_NEAR(Pitch(), 45, 0.01f);  // without hysteresis

    interface.SetIsPitchAngleFixed(true);
    interface.SetPitchAngleOnFix(10);
    interface.SetIsYawAngleFixed(true);
    interface.SetYawAngleOnFix(-20);
    rig.Wait(1);
    EXPECT_NEAR(Pitch(), 10, 0.01f);
    EXPECT_NEAR(Yaw(), -20, 0.1f);
    // Without window following the pitch goes to 0, even though it is still fixed at 10.
    PlayerOptions().IsWindowFollow = false;
    rig.Frames(1);
    EXPECT_NEAR(Pitch(), 0, 0.01f);
}

TEST(VelinInterface, StaysInSightWhenHeLooksUpALittle) {
    // Follows from the adjuster's position in TextRig: 0.3 m down at 1.5 m ahead is atan(0.3 /
    // 1.5) = 11.31 degrees. It has to change along with that position.
    constexpr float Text = 11.31f;  // degrees below the rotator's pitch
    TextRig rig({.interface = R"("m_maxBelowView": 28)"});
    // On the step of 45 the text is at 56.31. With the head at 30 the limit is 30 + 28 = 58, so
    // nothing changes; at 24 it is 52, so the text is pulled up to there. At 22 the step falls
    // back to 0.
    for (const auto& [head, text] :
         {std::pair(45.0f, 45 + Text), {30.0f, 45 + Text}, {24.0f, 24.0f + 28}, {22.0f, Text}}) {
        Look(rig, head);
        EXPECT_NEAR(Pitch() + Text, text, 0.01f) << head;
    }
}

TEST(VelinInterface, FollowsThePitchWithoutStepsWhenTheirSizeIsZero) {
    TextRig rig({.interface = R"("_pitchBetween": 0, "_pitchBase": 0)"});
    Look(rig, 17);
    EXPECT_NEAR(Pitch(), 17, 0.01f);
}

TEST(VelinInterface, KeepsItsPlaceInAWindowUntilAChoiceOpens) {
    TextRig rig({.hasHeadset = false});
    VelinInterface& interface = TextRig::Interface();
    interface.SetIsPitchAngleFixed(true);  // only for headsets
    // On a screen the pitch is followed without steps, both down and up, so the text keeps its
    // place in the picture.
    for (const float down : {17.0f, -20.0f}) {
        const glm::vec3 ahead = Host::EulerRotation({down, 0, 0}) * Host::Axis::Forward;
        rig.Finish(Solvane::SimulatedPlayer::LookAtAsync(rig.Eye() + ahead));
        rig.Frames(1);
        EXPECT_NEAR(Pitch(), down, 1);
    }
    interface.ReserveIgnorePitch(&interface);
    rig.Frames(1);
    EXPECT_NEAR(Pitch(), -5, 0.1f);
}

TEST(VelinInterface, GivesWayToTheHeadsOfCharacters) {
    constexpr float Text = 11.31f;  // degrees below the view
    TextRig rig;
    // Puts the character at an angle and distance from the eye and returns how far below the level
    // view the text then is. The characters stay where they were put, so later calls depend on
    // earlier ones.
    const auto place = [&](int index, float pitch, float yaw, float distance) {
        const auto character = rig.Finish(VelinManager::Objects()->Characters()->GetOrLoadCharacterAsync(index));
        character->Spawn();
        character->Place()->SetPosition(rig.Eye() + Host::EulerRotation({pitch, yaw, 0}) * glm::vec3(0, 0, distance));
        rig.Frames(1);
        return Text + Pitch();
    };
    EXPECT_NEAR(place(1, 13, 6.5f, 3), Text, 0.1f);
    EXPECT_NEAR(place(1, 13, 0, 10.1f), Text, 0.1f);
    // The text keeps 8 degrees from a head, on the side where it already is: 9 + 8 = 17 and 13 - 8
    // = 5. Before that, 6.5 degrees aside or 10.1 m away was too far to matter.
    EXPECT_NEAR(place(1, 9, 0, 3), 17, 0.1f);
    EXPECT_NEAR(place(1, 13, 0, 3), 5, 0.1f);
    // Character 1 is still at 13, so passing below the new head, at 2 + 8 = 10, would come too
    // close to the first one. That leaves 2 - 8 = -6.
    EXPECT_NEAR(place(2, 2, 0, 3), -6, 0.1f);  // further up, although this head is above the text
}

TEST(VelinInterface, ForcesThePlateOnBehindAWall) {
    TextRig rig;
    const auto window = rig.Show(1);
    rig.Wait(1);
    const auto hasPlate = [&] {
        rig.Frames(1);
        return window->ObjectBack()->IsActiveSelf();
    };
    EXPECT_TRUE(hasPlate());
    // Battle takes the second entry of both preset lists in TextRig, which has no back and moves
    // the windows 0.1 m down.
    TextRig::Interface().SetPreset(VelinPreset::InterfaceType::Battle);
    EXPECT_FALSE(hasPlate());
    EXPECT_EQ(TextRig::Windows().Place()->LocalPosition().y, -0.1f);

    // The wall stands 1 m ahead, between the eye and the text at 1.5 m. As a trigger it does not
    // count; only when it is solid does it force the plate on, and a fixed yaw ends that again.
    const auto wall = rig.Trigger({0, 1.5f, 1}, {4, 3, 0.1f});
    EXPECT_FALSE(hasPlate());
    wall->SetIsTrigger(false);
    EXPECT_TRUE(hasPlate());
    TextRig::Interface().SetIsYawAngleFixed(true);
    EXPECT_FALSE(hasPlate());
}

TEST(UISequenceIndigator, BothKindsFollowTheForwardMode) {
    TextOptions options{.interface = R"("_sequenceIndigator": "#modes")"};
    options.rig.objects = R"(, {"$name": "Modes", "$id": "modes", "$components": [
        {"$type": "UISequenceIndigator", "_contentOnAutoProgress": "#auto", "_contentOnFastforward": "#fast"},
        {"$type": "StateAnimator", "m_chart": "Chart"},
        {"$type": "UISequenceAutoModeIndigator", "m_animator": "#modes", "m_triggerNameOn": "On", "m_triggerNameOff": "Off"}],
        "$children": [{"$name": "Auto", "$id": "auto"}, {"$name": "Fast", "$id": "fast"}]})";
    options.rig.catalogue = R"(, {"address": "Chart", "file": "chart.json", "type": "StateChart"})";
    options.rig.files = {{"chart.json", R"({"parameters": {"trigger": ["On", "Off"]}, "layers": []})"}};
    TextRig rig(options);
    const auto animator = TextRig::The<Host::StateAnimator>();
    using enum PlayerForwardType;
    // Each row starts from the mode of the row before. After HardSkip neither object is shown and
    // no trigger is set, nor is one set on the return to Normal.
    for (const auto& [mode, expected] :
         {std::pair(Auto, "Auto On "), {Normal, "Off "}, {FastForward, "Fast On "}, {HardSkip, ""}, {Normal, ""}}) {
        VelinManager::Sequence()->SetPlayerForwardMode(mode);
        std::string found;
        for (const std::string name : {"Auto", "Fast"}) {
            found += animator->Place()->Child(name)->Self()->IsActiveSelf() ? name + " " : "";
        }
        for (const std::string trigger : {"On", "Off"}) {
            found += animator->Get<bool>(trigger) ? trigger + " " : "";
            // The chart has no layers that could use up a trigger, so it would still be set in the
            // next row if it were not reset here.
            animator->Reset(trigger);
        }
        EXPECT_EQ(found, expected);
    }
}

// The smallest type that can be added to an object; its display does nothing, as the test looks
// only at which instance is kept.
class Displayer final : public BaseNotificationDisplayer {
    HOST_TYPE(Displayer, BaseNotificationDisplayer)
    Host::Task<> DisplayAsync(NotificationType, Host::TextRef, Host::TextRef, NotificationPresentation,
                              Host::CancellationToken) override {
        return {};
    }
};

TEST(BaseNotificationDisplayer, KeepsTheFirstForAsLongAsItExists) {
    TestWorld world;
    world.Know<Displayer>();
    const auto visor = Host::SceneObject::Create("Visor");
    const auto first = visor->Add<Displayer>();
    const auto second = visor->Add<Displayer>();
    world.Run();
    // The reference reads as null because the second displayer was removed while the world ran.
    EXPECT_FALSE(second);
    EXPECT_EQ(BaseNotificationDisplayer::Instance(), first);
    // Destroying the first one frees the place at once, so the third becomes the instance as soon
    // as it is added, without a frame in between.
    Host::DestroyNow(first.Get());
    const auto third = visor->Add<Displayer>();
    EXPECT_EQ(BaseNotificationDisplayer::Instance(), third);
}

}  // namespace
}  // namespace Fennic::Velin
