/*
 * Puts avatar 1 on a player, changes one thing about it, such as a hand mode, an alpha cap, the
 * tracking or the turn of the head, lets time pass and checks which parts show, how opaque they
 * are and where they stand. A check right after a call tells a switch at once from a fade, and a
 * wait of 0.6 s lets a fade end. Places are compared with the controllers, the eye or the feet of
 * the rig, so that a part that lags behind or keeps a stale offset is noticed.
 */
#include "CountAllocations.h"
#include "engine/player/avatar/AvatarRig.h"
#include "host/picture/visuals/SkinVisual.h"
#include "platform/tracking/HandObjectCollider.h"

namespace Fennic::Velin {
namespace {

using HandType = AvatarRig::HandType;

/// The limbs whose objects are active: "ARL" for arms, right and left.
std::string Shown(const EntityAvatarParent& avatar) {
    // The letters come in the fixed order A, R, L, whatever the order in which the limbs were
    // switched, so the expected strings have to keep it too.
    const auto letter = [](const auto& part, const char* name) { return part->IsActiveAndEnabled() ? name : ""; };
    return std::string(letter(avatar.Arms(), "A")) + letter(avatar.HandRight(), "R") + letter(avatar.HandLeft(), "L");
}

// The mesh sits on a child of the hand, so whether it is drawn is a separate question from whether
// the hand's own object is active.
Host::SkinVisual& SkinOf(const EntityAvatarPart& hand) {
    return *hand.Place()->Child("Skin")->Self()->Get<Host::SkinVisual>();
}

// The difference from 0 is signed: a body turned to the left gives -60 and not 300.
float ChestYaw(const EntityAvatarParent& avatar) {
    return Host::AngleDifference(0, avatar.Chest()->Place()->EulerAngles().y);
}

TEST(EntityAvatarParent, ShowsTheLimbsOfEachHandModeAtOnceOrByAFade) {
    using enum HandMode;
    AvatarRig rig;
    const auto avatar = rig.Wear(1);
    EXPECT_EQ(Shown(*avatar), "RL");
    for (const bool isDither : {false, true}) {
        // The list ends with the mode the avatar starts in, so the round with dither begins from
        // the same limbs as the one without.
        for (const auto& [mode, limbs] : std::vector<std::pair<HandMode, std::string>>{{arm, "A"},
                                                                                       {NoRightHand, "L"},
                                                                                       {armWithRightHand, "AR"},
                                                                                       {NoHand, ""},
                                                                                       {NoLeftHand, "R"},
                                                                                       {trackingHand, "RL"}}) {
            SCOPED_TRACE(fmt::format("{}, dither {}", Host::EnumText(mode), isDither));
            // Has to be read before the change: with dither the call itself must leave the alpha
            // as it is, and the fade moves it later.
            const float before = avatar->HandRight()->LocalAlpha();
            const float after = limbs.contains('R') ? 1 : 0;
            avatar->ChangeHandActiveMode(mode, isDither);
            EXPECT_EQ(avatar->HandRight()->LocalAlpha(), isDither ? before : after);
            rig.Wait(0.6);
            EXPECT_EQ(Shown(*avatar), limbs);
            EXPECT_EQ(avatar->HandRight()->LocalAlpha(), after);
        }
    }
    // Once the fades are over, the frames of a resting avatar must not allocate.
    EXPECT_EQ(AllocationsOf([&] { rig.Frames(3); }), 0);
}

TEST(EntityAvatarParent, ReturnsToTheLastRequestedModeWhenAllLocksAreGone) {
    AvatarRig rig;
    const auto avatar = rig.Wear(1);
    const auto door = Host::SceneObject::Create("Door");
    const auto lever = Host::SceneObject::Create("Lever");
    avatar->AddChangeHandActiveModeLock(door, {HandMode::NoHand});
    avatar->AddChangeHandActiveModeLock(door, {HandMode::NoLeftHand});  // replaces its own first lock
    avatar->AddChangeHandActiveModeLock(lever, {HandMode::arm});
    // Asked for while both locks hold, so it shows nothing yet and is kept as the mode to return
    // to.
    avatar->ChangeHandActiveMode(HandMode::NoRightHand, false, HandMeshMode::Additional, HandMeshMode::Additional);

    // Going and coming back in between must not make the lock's mode the one to return to.
    for (const bool isActive : {false, true}) {
        avatar->ChangeAvatarActiveMode(isActive);
        rig.Wait(0.6);
    }
    // The second removal finds no lock of the door and must not count against the lever's. With
    // the lever's lock left, the avatar keeps the "R" of the door's NoLeftHand; it takes neither
    // the lever's `arm` nor the requested "L".
    avatar->RemoveChangeHandActiveModeLock(door);
    avatar->RemoveChangeHandActiveModeLock(door);
    rig.Wait(0.6);
    EXPECT_EQ(Shown(*avatar), "R");

    avatar->RemoveChangeHandActiveModeLock(lever);
    // The return is a fade although the request was made without one: the right hand, which is on
    // its way out, still has its full alpha here.
    EXPECT_EQ(avatar->HandRight()->LocalAlpha(), 1);
    rig.Wait(0.6);
    EXPECT_EQ(Shown(*avatar), "L");
    // The return brings back the mode but not the Additional meshes that were requested with it.
    EXPECT_EQ(avatar->HandLeft()->MeshMode(), HandMeshMode::Original);
}

TEST(EntityAvatarParent, IsWholeAfterAReset) {
    AvatarRig rig;
    const auto avatar = rig.Wear(1);
    for (const auto& part : {avatar->Chest(), avatar->HandLeft()}) {  // as a sequence hides them
        part->ForceSetVisible(false);
        part->Despawn();
    }
    // The reset comes before the spawn and has to undo both the forced invisibility and the
    // despawn; a part that kept either would be missing below.
    avatar->ResetToInitial();
    avatar->Spawn();
    rig.Wait(0.6);
    EXPECT_TRUE(avatar->Chest()->IsActiveAndEnabled());
    EXPECT_EQ(Shown(*avatar), "RL");
}

TEST(EntityAvatarParent, GivesEachHandItsLowestAlphaCap) {
    using enum AlphaType;
    AvatarRig rig;
    const auto avatar = rig.Wear(1);
    const auto alphas = [&] { return glm::vec2(avatar->HandRight()->LocalAlpha(), avatar->HandLeft()->LocalAlpha()); };
    // The caps live per channel and hand, and the lowest one counts. Right: 0.5 from the guide,
    // then 0.3 from Type_Invalid, back to 0.5 when -1 removes that cap, and 1 when the guide's
    // goes too. Left: 1.5 is cut to 1. HandType::None touches neither hand, so its cap of 0 has no
    // effect.
    const struct {
        AlphaType channel;
        HandType hand;
        float cap;
        glm::vec2 rightAndLeft;
    } steps[] = {
        {Type_GuideHand, HandType::Both, 0.5f, {0.5f, 0.5f}}, {Type_Invalid, HandType::Right, 0.3f, {0.3f, 0.5f}},
        {Type_Grab, HandType::None, 0, {0.3f, 0.5f}},         {Type_Invalid, HandType::Both, -1, {0.5f, 0.5f}},
        {Type_GuideHand, HandType::Left, 1.5f, {0.5f, 1}},    {Type_GuideHand, HandType::Right, -1, {1, 1}}};
    for (const auto& [channel, hand, cap, rightAndLeft] : steps) {
        avatar->SetHandMaxAlpha(channel, hand, cap, false);
        rig.Wait(0.6);
        EXPECT_EQ(alphas(), rightAndLeft) << Host::EnumText(channel) << " " << cap;
    }

    // With true the cap holds when the call returns, without a frame in between; with false, as
    // above, the alpha gets time to fade.
    avatar->SetHandMaxAlpha(Type_Grab, HandType::Left, 0.25f, true);
    EXPECT_EQ(alphas(), glm::vec2(1, 0.25f));
    rig.Frames(2);
    avatar->ResetAvatarParameters(false);
    EXPECT_EQ(alphas(), glm::vec2(1, 1));
    // A single hand is returned, so Both is refused rather than resolved to one of them.
    EXPECT_THROW(avatar->GetHand(HandType::Both), Host::ArgumentOutOfRangeException);
}

TEST(EntityAvatarParent, HidesAndFreezesALostHandUntilItIsFoundAgain) {
    AvatarRig rig;
    const auto avatar = rig.Wear(1);
    const EntityAvatarPart& hand = *avatar->HandLeft();
    const auto feeler = rig.Hub()->LeftHandObject()->ManagedCollider();
    const glm::vec3 lostAt = hand.Place()->Position();
    // Easing makes a tracked hand trail its controller, which lets the end of the test tell a jump
    // from a glide.
    avatar->shouldEasing = true;

    rig.headset->left.isTracked = false;
    rig.Frames(2);
    // The lost hand must stay where it was in the world instead of travelling these 3 m with the
    // player.
    rig.Player().ForceMove({3, 0, 0});
    avatar->SetHandMaxAlpha(AlphaType::Type_Grab, HandType::Both, 0.5f, false);  // a fade must not bring it back
    rig.Wait(0.1);
    EXPECT_EQ(hand.Place()->Position(), lostAt);
    EXPECT_FALSE(SkinOf(hand).IsEnabled());
    EXPECT_FALSE(feeler->IsActiveAndEnabled());
    EXPECT_TRUE(SkinOf(*avatar->HandRight()).IsEnabled());

    rig.headset->left.isTracked = true;
    rig.Frames(1);
    // The found hand is at its controller after a single frame despite the easing, while the right
    // one, tracked all along, is still on its way after the move.
    EXPECT_TRUE(IsNear(hand.Place()->Position(), TrackingSpace::LeftHand().Position()));
    EXPECT_FALSE(IsNear(avatar->HandRight()->Place()->Position(), TrackingSpace::RightHand().Position()));  // trails
    EXPECT_TRUE(SkinOf(hand).IsEnabled());
    EXPECT_TRUE(feeler->IsActiveAndEnabled());
}

TEST(EntityAvatarParent, KeepsItsHandsAtTheControllersWhileThePlayerWalks) {
    AvatarRig rig;
    const auto avatar = rig.Wear(1);
    rig.headset->left.stick = {0, 1};
    rig.Wait(1);
    // Makes sure that he has really walked; standing still, the hands would pass the next check in
    // any case.
    ASSERT_GT(rig.Feet().z, 0.3f);
    EXPECT_TRUE(IsNear(avatar->HandRight()->Place()->Position(), TrackingSpace::RightHand().Position(), 0.001f));
}

TEST(EntityAvatarParent, HasOneHandWithoutAHeadsetWhichFollowsTheCollider) {
    AvatarRig rig({.hasHeadset = false});
    const auto avatar = rig.Wear(1);
    Host::Transform& palm = *rig.Hub()->RightHandObject()->ManagedCollider()->Place();
    // Without a headset there is no controller to follow, so the test moves the collider itself
    // and expects the right hand there one frame later.
    palm.SetLocalPosition({0.2f, 0, 2});
    rig.Frames(1);
    EXPECT_TRUE(IsNear(avatar->HandRight()->Place()->Position(), palm.Position()));
    EXPECT_FALSE(SkinOf(*avatar->HandLeft()).IsEnabled());
}

TEST(EntityAvatarParent, TurnsItsBodyAfterAHeadThatDoesNotLookStraightDown) {
    AvatarRig rig;
    const auto avatar = rig.Wear(1);
    const struct {
        glm::vec3 head;
        float chest;
    } looks[] = {{{80, 40, 0}, 40}, {{87, -60, 0}, 40}, {{120, -60, 0}, 40}, {{-88, -60, 0}, -60}};
    // Each look starts from the chest of the one before. At a pitch of 80 the body follows to 40;
    // at 87 and 120, straight down and beyond, it keeps 40 although the head has turned to -60; at
    // -88, looking up, it follows to -60.
    for (const auto& [head, chest] : looks) {
        rig.headset->head.rotation = Host::EulerRotation(head);
        rig.Wait(2);
        EXPECT_NEAR(ChestYaw(*avatar), chest, 0.5f) << head.x;
    }
    EXPECT_TRUE(IsNear(avatar->Chest()->Place()->Position(), rig.Eye()));

    avatar->ChangeBodyRotControll(false);
    avatar->ChangeBodyYawAngleOnFix(90);
    avatar->SetArmBasePosition({0, 1, 0});
    rig.Wait(0.5);
    EXPECT_NEAR(ChestYaw(*avatar), 90, 0.1f);
    // The arm's bone lies 0.5 m ahead, and the body's yaw of 90 turns that to the side: (0, 0,
    // 0.5) becomes (0.5, 0, 0). The base position adds the 1 m of height.
    EXPECT_TRUE(IsNear(avatar->Place()->Child("Pivot")->Position(), rig.Eye() + glm::vec3(0.5f, 1, 0)));

    avatar->ChangeArmAttachRootTransform(true);
    rig.Frames(1);
    const auto bone = avatar->GetPivotTransform(static_cast<int>(EntityAvatarParent::PivotType::ArmObjectRight));
    // Attached to the root, the arm counts from the feet instead of the eye and no longer turns
    // with the body, so the 0.5 m point ahead again.
    EXPECT_TRUE(IsNear(bone->Position(), rig.Feet() + glm::vec3(0, 1, 0.5f)));

    avatar->ResetToInitial();
    avatar->Spawn();
    rig.Wait(2);
    // The head still has the yaw of the last look, so -60 shows that the body follows it again and
    // that the fixed 90 is gone.
    EXPECT_NEAR(ChestYaw(*avatar), -60, 0.5f);
    EXPECT_TRUE(avatar->Chest()->IsActiveAndEnabled());
    EXPECT_TRUE(IsNear(avatar->Arms()->Place()->Position(), rig.Eye()));
}

TEST(EntityAvatarParent, ShowsOneAdditionalBlendShapeAtATime) {
    AvatarRig rig;
    const auto avatar = rig.Wear(1);
    const Host::SkinVisual& skin = SkinOf(*avatar->HandLeft());
    // The indices are those of the hand's weight list, not of the mesh: entry 0 drives shape 1 and
    // entry 2 shape 0. Index 3 is past the end and changes nothing, while the empty entry 1 and
    // the index -1 clear what was shown.
    for (const auto& [index, weights] : std::vector<std::pair<int, glm::vec2>>{
             {0, {0, 100}}, {2, {100, 0}}, {3, {100, 0}}, {1, {0, 0}}, {0, {0, 100}}, {-1, {0, 0}}}) {
        avatar->ChangeAdditionalBlendShape(-1, index);
        EXPECT_EQ(glm::vec2(skin.ShapeWeight(0), skin.ShapeWeight(1)), weights) << index;
    }
}

}  // namespace
}  // namespace Fennic::Velin
