/*
 * Simulated hands touch, grip and leave things, and the tests check the finger pose, opacity and
 * selection that result. Most scenes hold a single handle whose pose changer competes with the
 * hand's own gestures, and short strings of letters drive the hand through them. Later tests cover
 * lost tracking, laser pointing, dissolving, one-sided touch and the direct interactor with its
 * reticle.
 */
#include "engine/player/avatar/EntityAvatarPart.h"
#include "engine/player/avatar/HandPoseController.h"
#include "game/interaction/ControlRig.h"
#include "game/interaction/controls/CustomDirectInteractor.h"
#include "game/interaction/hands/AvatarHandVisibleController.h"
#include "game/interaction/hands/HandPoseChangers.h"

namespace Fennic::Solvane::Interaction {
namespace {

using enum Velin::HandPose;

constexpr glm::vec3 Spot{0, 1.4f, 0.6f};

// The hand is spawned with the scene, so a rig must exist before this is called, and the reference
// must not outlive it.
Velin::EntityAvatarPart& RightHand() {
    return *PlayerHands::SpawnedHand(PlayerHands::HandType::Right);
}

std::string Handle(std::string_view handView, bool overrides) {
    // The flag is written as true or false, which is valid JSON as it stands. The handle both
    // touches and selects through the same object, so the changer refers to it by "#Handle".
    return Thing("Handle", Spot,
                 fmt::format(R"({{"$type": "SimpleInteractable", "m_HandViewState": "{}"}},
        {{"$type": "InteractableHandPoseChanger", "m_interactable": "#Handle", "m_overrideInteractorSetting": {},
          "m_hoverHandPose": "Place", "m_selectHandPose": "GrabGunPressed"}})",
                             handView, overrides));
}

/// One letter for each deed: touch, grip, open the hand, leave, switch the thing off and on, destroy its changer.
void Do(ControlRig& rig, std::string_view deeds) {
    // Deeds follow one another without a settling wait, so a later one can meet a pose or fade
    // that is still changing. Any letter besides t, l, g, o and s ends in the last branch and
    // destroys the changer.
    for (const char deed : deeds) {
        if (deed == 't' || deed == 'l') {
            rig.PutHand(deed == 't' ? Spot : ControlRig::Away);
        } else if (deed == 'g' || deed == 'o') {
            rig.Play(deed == 'g' ? "grip: right" : "let go: right");
        } else if (deed == 's') {
            const auto handle = rig.Named("Handle").Self();
            handle->SetActive(false);
            handle->SetActive(true);
        } else {
            Host::DestroyNow(rig.The<HandPose::InteractableHandPoseChanger>());
        }
    }
    // Poses and opacity need this time to reach their final values, which the callers compare
    // exactly.
    rig.Wait(0.6);
}

TEST(Hands, ShowThePoseOfTheThingOrTheirOwnAndHideUnlessItSaysOtherwise) {
    for (const bool overrides : {true, false}) {
        // Both settings switch together: one round has a visible hand with the thing's poses, the
        // other a hidden hand with its own.
        ControlRig rig(Handle(overrides ? "Enable" : "Disable", overrides));
        const auto fingers = RightHand().HandPoseController;
        Do(rig, "t");
        EXPECT_EQ(fingers->StrongestPose(), overrides ? Place : GestureMiddle);
        // The hand moves away while still gripping, so the pose and the opacity of a held thing
        // must last beyond the touch.
        Do(rig, "gl");
        EXPECT_EQ(fingers->StrongestPose(), overrides ? GrabGunPressed : GrabGun);
        EXPECT_EQ(RightHand().LocalAlpha(), overrides ? 1 : 0);
        Do(rig, "to");
        EXPECT_EQ(fingers->StrongestPose(), overrides ? Place : GestureMiddle);
    }
}

TEST(Hands, GetTheirGesturesBackAndAreSeenAfterAnyOrder) {
    ControlRig rig(Handle("Disable", true));
    const auto fingers = RightHand().HandPoseController;
    // The orders differ in where the hand opens: on the thing ("tgol"), after leaving it ("tglo"),
    // or after the thing was switched off and on ("tgslo"). The last one destroys the changer,
    // which this rig cannot bring back, so it has to stay last.
    for (const char* deeds : {"tl", "tgol", "tglo", "tgogltol", "tgslo", "tgdlo"}) {
        SCOPED_TRACE(deeds);
        Do(rig, deeds);
        // No changer may leave an entry behind, or its pose would return on a later touch.
        EXPECT_EQ(fingers->ChangingCount(), 0);
        EXPECT_EQ(fingers->StrongestPose(), Neutral);
        EXPECT_EQ(RightHand().LocalAlpha(), 1);
        Do(rig, "g");
        // Gripping in empty air shows the hand's own gesture, which proves that its fingers obey
        // it again.
        EXPECT_EQ(fingers->StrongestPose(), GestureMiddle);
        Do(rig, "o");
    }
}

TEST(Hands, KeepWhatTheyHoldWhileTheyAreLostUntilTheyOpen) {
    ControlRig rig(Handle("Enable", true));
    // The reference reaches into the simulated headset, so assigning to it switches the tracking
    // of the right hand.
    bool& isTracked = Host::SimulatedHeadset::Current()->right.isTracked;
    Do(rig, "tg");
    // Losing the hand, finding it and losing it again must each leave the selection alone.
    for (const bool isSeen : {false, true, false}) {
        isTracked = isSeen;
        rig.Wait(0.3);
        EXPECT_TRUE(rig.Palm().HasSelection());
    }
    // The hand opens while it is lost. Only now may it drop the thing, and its palm goes inactive
    // along with that.
    Do(rig, "o");
    EXPECT_FALSE(rig.Palm().HasSelection());
    EXPECT_FALSE(rig.Palm().IsActiveAndEnabled());
    isTracked = true;
    rig.Wait(0.1);
    Do(rig, "g");
    EXPECT_TRUE(rig.Palm().HasSelection());
}

TEST(Hands, PointWhileTheirLaserHitsSomething) {
    ControlRig rig(
        R"({"$template": "Showroom/Button", "$position": [0, 1.6, 3]}, {"$name": "Sky", "$position": [3, 3, 3]})");
    rig.PutHand({0.2f, 1.3f, 0.3f});
    // Sky is an object without components, so the laser meets nothing there and the fingers relax.
    rig.Play("point at: Button\nfingers: right GestureMiddle\npoint at: Sky\nfingers: right Neutral");
}

TEST(Hands, AreFadedByADissolverUntilItLiftsItsCap) {
    ControlRig rig(R"({"$components": [{"$type": "AvatarHandDissolver", "m_handType": "Right", "m_shouldForce": true,
                                        "m_alphaType": "Type_Guide"}]})");
    // A cap of 0.25 limits the opacity to 0.25, while -1 means no cap and returns the hand to full
    // opacity.
    for (const auto [cap, alpha] : {std::pair(0.25f, 0.25f), {-1, 1}}) {
        rig.The<AvatarHandDissolver>()->SetHandAlpha(cap);
        rig.Wait(0.6);
        EXPECT_EQ(RightHand().LocalAlpha(), alpha);
    }
}

TEST(Hands, TouchAOneSidedThingOnlyFromThatSide) {
    ControlRig rig(Thing("Pane", Spot, R"({"$type": "HoverOnlyOneSideInteractable"})"));
    // The hand counts at 2 cm on the near side but not at 2 cm beyond. An offset of 0, exactly in
    // the plane, is not a touch either.
    for (const auto [offset, isTouched] : {std::pair(-0.02f, true), {0.02f, false}, {0, false}}) {
        rig.PutHand(Spot + glm::vec3(0, 0.02f, offset));
        EXPECT_EQ(rig.The<Host::Interactable>("Pane")->IsHovered(), isTouched) << offset;
    }
}

TEST(CustomDirectInteractor, TakesOnlyWhereAllowedAndShowsTheMarkThatItIsHanded) {
    ControlRig rig(Listed(Handle("Enable", true), R"({"$name": "Own", "$id": "own"},
        {"$name": "Toucher", "$components": [{"$type": "CustomDirectInteractor"},
                                             {"$type": "CustomDirectInteractorReticle", "m_interactorReticle": "#own"}]},
        {"$name": "Taker", "$components": [{"$type": "CustomDirectInteractor", "m_isSelectable": true}]})"));
    const auto handle = rig.The<Host::Interactable>("Handle");
    // "Toucher" leaves m_isSelectable unset, and so may touch the handle but not take it.
    EXPECT_FALSE(rig.The<Host::Interactor>("Toucher")->CanSelect(handle));
    EXPECT_TRUE(rig.The<Host::Interactor>("Taker")->CanSelect(handle));

    const auto reticle = rig.The<Reticle::CustomDirectInteractorReticle>();
    const auto mark = Host::SceneObject::Create("Mark");
    // The mark starts switched off, so it can only be visible below because attaching it switched
    // it on, in place of the reticle's own object.
    mark->SetActive(false);
    reticle->AttachCustomReticle(mark);
    EXPECT_TRUE(mark->IsActiveInHierarchy() && !reticle->InteractorReticle()->IsActiveInHierarchy());
    reticle->RemoveCustomReticle();
    EXPECT_FALSE(mark->IsActiveInHierarchy());
}

}  // namespace
}  // namespace Fennic::Solvane::Interaction
