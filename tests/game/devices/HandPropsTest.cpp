/*
 * Plays hand movements against props that can be grabbed, that hold a hand in place, or that fill
 * under a touch. A prop answers only after General().Continue() has put the interaction into
 * Focused. Its answer changes the mode and sets the last index, so each further question needs
 * another Continue. The tests also look at the avatar's hands, which the props fade, hide, pose or
 * move, and which have to be given back however a prop ends.
 */
#include "engine/core/hub/VelinScreenController.h"
#include "engine/entities/events/EntityAddonGrabbableParam.h"
#include "engine/entities/looks/BaseEntityAddonRenderer.h"
#include "engine/player/avatar/EntityAvatarParent.h"
#include "engine/player/avatar/HandPoseController.h"
#include "engine/text/interface/BaseGameMenuController.h"
#include "game/devices/DeviceRig.h"
#include "game/devices/facility/HugeDoorHandPanelProp.h"
#include "game/devices/props/ADVGrabbableProp.h"
#include "game/devices/props/ADVHandAnchorProp.h"
#include "host/panel/PanelGroup.h"
#include "host/panel/PanelImage.h"
#include "host/physics/Collider.h"
#include "host/picture/materials/Material.h"

namespace Fennic::Solvane {
namespace {

using namespace Velin;
using Host::Hand;
using Props::ADV::ADVGrabbableProp;
using Props::ADV::ADVHandAnchorProp;
using enum InteractionProcessMode;

// The two places are 0.4 apart, while the grabbable props have a radius of 0.1, so a hand at one
// does not reach the other.
constexpr glm::vec3 Spot{0, 1.3f, 0.5f};
constexpr glm::vec3 OtherSpot{0.4f, 1.3f, 0.5f};

EntityAvatarParent& Avatar() {
    return *Interaction::PlayerHands::CurrentAvatar();
}

// Call this after the prop has let go, with no hand left at it. The wait covers the fades, and
// both hands are checked because a prop might restore the wrong one.
void ExpectFreeHands(ControlRig& rig) {
    rig.Wait(0.7);
    for (const auto& hand : {Avatar().HandLeft(), Avatar().HandRight()}) {
        EXPECT_EQ(hand->LocalAlpha(), 1);
        EXPECT_EQ(hand->HandPoseController->gestureWeight, 1);
        EXPECT_EQ(hand->HandPoseController->Mode, HandPoseController::GestureMode::Normal);
        EXPECT_NE(hand->HandPoseController->StrongestPose(), HandPose::Place);
    }
}

// ---- Taking and laying down ----

class OpenMenu final : public BaseGameMenuController {
    HOST_TYPE(OpenMenu, BaseGameMenuController)

    void UpdateOpenability(bool) override {}
    bool IsOpen() const override { return true; }
    void Open() override {}
    void Close() override {}
    void ForceClose() override {}
    Host::Task<> InitializeAsync() override { return {}; }
    Host::Task<> DisposeAsync() override { return {}; }
};

/// A cap at `Spot` with the index 1, and a bench at `OtherSpot` to lay it on.
struct CapRig : ControlRig {
    // "Take" moves the cap into a hand and "Lay" puts it on the bench. Both list each other in
    // "GrabbleProps". The rig asks at once, so a test can grip without any preparation.
    explicit CapRig(bool isSnapping)
        : ControlRig(Listed(
              Object("Cap", R"({"$type": "EntityProp", "m_spawnOnStart": true},
                  {"$type": "EntityAddonRendererGeneral", "_targetRederers": ["#Cap"]},
                  {"$type": "MeshVisual", "m_mesh": "Controls/KnobShape", "m_materials": ["Pictures/Plain"]})",
                     Spot),
              Object("Bench", R"({"$type": "EntityProp", "m_spawnOnStart": true})", OtherSpot),
              Grabbable("Take", Spot, isSnapping, R"("Index": 1, "TargetProp": "#Cap", "TargetPrevPos": [0, 1, 1])"),
              Grabbable("Lay", OtherSpot, isSnapping,
                        R"("Index": 2, "TargetProp": "#Bench", "IsPlacable": true, "TargetPropIndex": -1)"))) {
        Ask();
    }

    static std::string Grabbable(const char* name, const glm::vec3& place, bool isSnapping, const char* fields) {
        return Object(name,
                      fmt::format(R"({{"$type": "ADVGrabbableProp", "m_spawnOnStart": true, "Collider": "#{}"}},
            {{"$type": "Collider", "m_shape": "Sphere", "m_isTrigger": true}},
            {{"$type": "EntityAddonGrabbableParam", "Radius": 0.1, "GrabbleProps": ["#Take", "#Lay"],
              "ShouldSnapping": {}, "SnapPos": [0, 0.05, 0], {}}})",
                                  name, isSnapping, fields),
                      place);
    }

    // An answered question leaves the Focused mode, so this is needed before each further grip
    // that should count. The frames let the props react to the new mode.
    void Ask() {
        General().Continue();
        Frames(3);
    }

    /// Closes the hand at a place for a moment, and leaves time for all fades.
    void GripAt(const glm::vec3& place, Hand hand = Hand::Right) {
        // The hand arrives open and closes there, since a grip is meant to begin at the thing.
        PutHand(place, hand);
        Play(hand == Hand::Right ? "grip: right\nlet go: right" : "grip: left\nlet go: left");
        Wait(1.5);
    }

    // Any colour but white means that the cap is offered for taking. It turns white once the cap
    // is taken.
    static Host::Color Outline() {
        return The<BaseEntityAddonRenderer>("Cap")->ManagedMaterials().at(0)->GetColor("_OutlineColor");
    }

    // Initialised after the base has loaded the scene and before the constructor's body asks the
    // first question.
    const Host::Ref<ADVGrabbableProp> take = The<ADVGrabbableProp>("Take");
    const Host::Ref<ADVGrabbableProp> lay = The<ADVGrabbableProp>("Lay");
    const Host::Ref<Host::Transform> cap = &Named("Cap");
};

// The parameter tells whether the props snap what they hold to "SnapPos".
class TakingAndLaying : public testing::TestWithParam<bool> {};
INSTANTIATE_TEST_SUITE_P(WithAndWithoutSnapping, TakingAndLaying, testing::Bool());

TEST_P(TakingAndLaying, AnswersWithTheIndexOfTheThingInEachSpawn) {
    CapRig rig(GetParam());
    // The second round repeats everything after a despawn, with the cap last lying on the bench,
    // to show that a new spawn starts afresh.
    for (int spawn = 0; spawn < 2; ++spawn) {
        EXPECT_NE(rig.Outline(), Host::Color(1, 1, 1));
        rig.PutHand(Spot, Hand::Left);
        // A touch alone makes the hand half transparent. The grip then hides it altogether, and
        // the cap hangs from its collider.
        EXPECT_EQ(Avatar().HandLeft()->LocalAlpha(), 0.5f);
        rig.GripAt(Spot, Hand::Left);
        EXPECT_EQ(General().Mode(), PausedForSequence);
        EXPECT_EQ(General().LastInteractedIndex(), 1);
        EXPECT_EQ(rig.cap->Parent()->ObjectName(), "Collider-LeftHand");
        EXPECT_EQ(rig.Outline(), Host::Color(1, 1, 1));
        EXPECT_FALSE(Avatar().HandLeft()->IsRendererVisible());

        // Wipes the index, so that the 1 expected after laying down must come from that answer and
        // not from the taking.
        General().ForceSetIndex(-1);
        rig.Ask();
        // The cap is in the left hand, so a grip of the right one at the bench must neither lay it
        // down nor answer.
        rig.GripAt(OtherSpot, Hand::Right);
        EXPECT_EQ(General().Mode(), Focused) << "the wrong hand";
        rig.PutHand(rig.Away);

        rig.GripAt(OtherSpot, Hand::Left);
        EXPECT_EQ(General().Mode(), Disabled);
        // The index of the cap, although "Lay" has the index 2 itself: its "TargetPropIndex" is
        // -1.
        EXPECT_EQ(General().LastInteractedIndex(), 1);
        EXPECT_EQ(rig.cap->Parent()->ObjectName(), "Bench");
        // Checked with snapping only, since without it the cap need not lie at "SnapPos".
        EXPECT_TRUE(!GetParam() || glm::distance(rig.cap->LocalPosition(), {0, 0.05f, 0}) < 1e-4f);
        rig.PutHand(rig.Away, Hand::Left);

        // Despawning the two things must take the grabbable props with them. All four are
        // therefore spawned again by hand.
        rig.The<BaseEntity>("Cap")->Despawn();
        rig.The<BaseEntity>("Bench")->Despawn();
        EXPECT_FALSE(rig.take->IsSpawned() || rig.lay->IsSpawned());
        for (const char* name : {"Cap", "Bench", "Take", "Lay"}) {
            rig.The<BaseEntity>(name)->Spawn();
        }
        ExpectFreeHands(rig);
        rig.Ask();
    }
}

TEST(GrabbableProp, GoesToTheRightOfTwoHandsAndToNothingElse) {
    CapRig rig(false);
    // Brings the prop to where the player walks, away from his hands, so just his body could touch
    // it.
    rig.take->Place()->SetPosition({0, 1, 0});
    rig.Play("walk: 0.05\ngrip: both\nlet go: both");
    EXPECT_FALSE(rig.take->IsTouching() || rig.take->IsGrabbing()) << "his body";

    rig.take->Place()->SetPosition(Spot);
    rig.PutHand(Spot, Hand::Left);
    rig.PutHand(Spot);
    // The type has to be known before it can be added to an object. The usual menu is kept,
    // because it must be put back before the test goes on.
    Host::Types().Add<OpenMenu>();
    const auto menu = Host::SceneObject::Create("Menu")->Add<OpenMenu>();
    const auto usual = std::exchange(
        Field<Host::Ref<BaseGameMenuController>>(VelinManager::Instance(), "m_systemMenuController"), menu);
    rig.Play("grip: both");
    EXPECT_FALSE(rig.take->IsGrabbing()) << "behind the menu";

    // Both hands still grip when the menu goes. The cap then ends in the right hand, although the
    // left one was there first.
    Field<Host::Ref<BaseGameMenuController>>(VelinManager::Instance(), "m_systemMenuController") = usual;
    rig.Play("let go: both");
    EXPECT_EQ(rig.cap->Parent()->ObjectName(), "Collider-RightHand");

    // Lets go before the answer is given. The cap returns to "TargetPrevPos", not to where the
    // prop stands, and the question stays open for the next grip.
    rig.take->Release();
    rig.PutHand(rig.Away, Hand::Left);
    rig.PutHand(rig.Away);
    rig.Wait(1);
    EXPECT_EQ(General().Mode(), Focused) << "a grab that was released in time gives no answer";
    EXPECT_EQ(rig.cap->Position(), glm::vec3(0, 1, 1));
    rig.GripAt(Spot);
    EXPECT_EQ(General().Mode(), PausedForSequence);
}

TEST(GrabbableProp, ADespawnInMidGrabGivesTheHandBackAndAnswersNothing) {
    CapRig rig(true);
    rig.PutHand(Spot);
    rig.Play("grip: right");
    // Without a grab in progress the despawn would prove nothing, so the test stops here if there
    // is none.
    ASSERT_TRUE(rig.take->IsProcessing());
    rig.take->Despawn();
    rig.Play("let go: right");
    rig.PutHand(rig.Away);
    rig.take->Spawn();
    ExpectFreeHands(rig);
    EXPECT_EQ(General().Mode(), Focused);

    rig.GripAt(Spot);
    EXPECT_EQ(General().Mode(), PausedForSequence);
    // Destroys the prop after a completed grab, while the hand is hidden. The hand must come back
    // even though no despawn was asked for.
    Host::Destroy(rig.take->Self());
    ExpectFreeHands(rig);
}

// ---- The hand anchor ----

TEST(HandAnchorProp, ShapesAndHoldsTheHandThatItAcceptsUntilItIsDespawned) {
    ControlRig rig(Listed(Object("Helper", ""), Thing("Anchor", Spot, R"(
        {"$type": "ADVHandAnchorProp", "myCollider": "#Anchor", "angleTarget": "#Anchor",
         "TmpAnchor": "#Helper", "handType": "Right", "near": 0.2, "far": 0.6, "nextHandPose": "Place"})")));
    const auto anchor = rig.The<ADVHandAnchorProp>();
    const auto fingers = Avatar().HandRight()->HandPoseController;
    const auto wrist = fingers->Place()->Parent();
    // The wrist's own place, to which it has to return when the anchor lets it go.
    const glm::vec3 home = wrist->LocalPosition();

    anchor->Spawn();
    rig.PutHand(Spot);
    // A touch relaxes the fingers even without a question, but the wrist may not be pulled to the
    // anchor yet.
    EXPECT_EQ(fingers->gestureWeight, 0);
    EXPECT_EQ(wrist->LocalPosition(), home) << "nobody asks yet";
    rig.PutHand(rig.Away);
    EXPECT_EQ(fingers->gestureWeight, 1);

    General().Continue();
    rig.PutHand(Spot, Hand::Left);
    // Waits for the touch from before the hand is moved, and the hand is moved without running a
    // frame. The despawn thus falls into the very frame of the touch, which must then give no
    // answer.
    const auto touch = anchor->MyCollider()->EnteredAsObservable().FirstAsync();
    rig.PutHand(Spot, Hand::Right, 0);
    rig.RunUntil([&] { return touch.IsDone(); });
    anchor->Despawn();
    rig.PutHand(rig.Away);
    ExpectFreeHands(rig);
    EXPECT_EQ(General().Mode(), Focused) << "neither the left hand, nor a touch in the frame of the despawn";

    anchor->Spawn();
    rig.Frames(2);
    rig.PutHand(Spot);
    EXPECT_EQ(General().Mode(), Disabled);
    EXPECT_EQ(General().LastInteractedIndex(), 0);
    // The player's hand goes 0.4 away while the shown wrist stays within 0.002 of the anchor.
    rig.PutHand(OtherSpot, Hand::Right, 60);
    EXPECT_LT(glm::distance(wrist->Position(), Spot), 0.002f);
    EXPECT_EQ(fingers->StrongestPose(), HandPose::Place);

    anchor->Despawn();
    ExpectFreeHands(rig);
    EXPECT_EQ(wrist->LocalPosition(), home);
}

// ---- The great door's panel ----

TEST(HugeDoorHandPanel, FillsUnderAHandDrainsWithoutAndStartsOverAtEachShowing) {
    // Two seconds fill the gauge, which shows four steps of 0.25. The alpha of 0.8 differs from
    // the usual 1, so that a display restored to a fixed value is noticed.
    ControlRig rig(Listed(Object("Display", R"({"$type": "PanelGroup", "m_alpha": 0.8}, {"$type": "PanelImage"})"),
                          Thing("Panel", Spot, R"(
        {"$type": "HugeDoorHandPanelProp", "m_spawnOnStart": true, "m_touchPanelCollider": "#Panel",
         "m_touchGage": "#Display", "m_canvasGroup": "#Display", "m_fillTouchDuration": 2, "m_touchGageCount": 4})")));
    const auto panel = rig.The<UI::HugeDoorHandPanelProp>();
    const auto gauge = rig.The<Host::PanelImage>("Display");
    const auto display = rig.The<Host::PanelGroup>("Display");
    // Moves the right hand, lets the frames pass and returns the shown level. Calls build on each
    // other, because the level carries over from one to the next.
    const auto levelAfter = [&](const glm::vec3& hand, int frames) {
        rig.PutHand(hand, Hand::Right, frames);
        return gauge->FillAmount();
    };
    const auto showAgain = [&] {
        panel->Despawn();
        panel->Spawn();
        General().Continue();
    };

    EXPECT_EQ(levelAfter(Spot, 30), 0) << "nobody asks yet";
    General().Continue();
    // At 60 frames a second, 75 frames are 1.25 of 2 seconds, or 0.625, which is shown as the next
    // full step, 0.75. The 30 frames of draining below leave 0.375, shown as 0.5.
    EXPECT_EQ(levelAfter(Spot, 75), 0.75f);
    // The way from the palm to the device. Subtracting it from the spot puts the device on the
    // panel and the palm beside it.
    const glm::vec3 onTheWrist = FindNamed("SearchDevice")->Position() - rig.Palm().Place()->Position();
    EXPECT_EQ(levelAfter(Spot - onTheWrist, 30), 0.5f) << "the device on his wrist is no hand";
    EXPECT_EQ(levelAfter(Spot, 30), 0.75f);
    EXPECT_EQ(levelAfter(rig.Away, 30), 0.5f);
    // While a menu holds the screen the level must stand still: 120 frames would otherwise have
    // emptied it. The layer is given back under the same owner.
    VelinManager::Screen()->ReserveSystemSceneLayer(SystemSceneLayerType::InMenu, panel);
    EXPECT_EQ(levelAfter(rig.Away, 120), 0.5f);
    VelinManager::Screen()->DisposeSystemSceneLayer(panel);
    EXPECT_EQ(levelAfter(rig.Away, 180), 0);

    rig.PutHand(Spot, Hand::Left);
    levelAfter(Spot, 30);
    EXPECT_EQ(levelAfter(rig.Away, 60), 1) << "the left hand is still there";
    rig.PutHand(rig.Away, Hand::Left, 180);

    // The gauge looks full at 105 frames, 1.75 seconds, because of the rounding up, but the answer
    // comes at 2. If the time survived the new showing, the next 105 frames would complete it, and
    // the mode would no longer be Focused.
    EXPECT_EQ(levelAfter(Spot, 105), 1);
    showAgain();
    EXPECT_EQ(levelAfter(Spot, 105), 1);
    EXPECT_EQ(General().Mode(), Focused);
    levelAfter(Spot, 30);
    EXPECT_EQ(General().Mode(), Disabled);
    EXPECT_EQ(General().LastInteractedIndex(), 0);
    // After the answer the display fades out completely, which the next showing has to undo.
    levelAfter(rig.Away, 100);
    EXPECT_EQ(display->Alpha(), 0);

    // With no duration and no steps, a plain division would have zero below the line. The gauge
    // must still be empty without a hand and full after a short touch.
    Field<float>(panel, "m_fillTouchDuration") = 0;
    Field<int>(panel, "m_touchGageCount") = 0;
    showAgain();
    EXPECT_EQ(levelAfter(rig.Away, 30), 0);
    EXPECT_EQ(General().Mode(), Focused);
    // The alpha from the scene is back after the fade, and the scale is 1 again.
    EXPECT_EQ(display->Alpha(), 0.8f);
    EXPECT_EQ(display->Place()->LocalScale(), glm::vec3(1));
    EXPECT_EQ(levelAfter(Spot, 5), 1);
    EXPECT_EQ(General().Mode(), Disabled);
}

}  // namespace
}  // namespace Fennic::Solvane
