/*
 * Tests a viewer that shows a model as a hologram with touchable points. ViewerRig builds the
 * scene from the JSON text in Objects and finds things by name; the tests move a simulated hand or
 * the viewer, let time pass, and read the result from the scene. A point leads to its panel, and
 * the panel to its reticle and sub window. Several checks depend on the three seconds that the
 * Talk sequence plays.
 */
#include "engine/scenes/placed/BaseLoadComponent.h"
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "game/devices/DeviceRig.h"
#include "game/devices/props/holo_viewer/HoloReticle.h"
#include "game/devices/props/holo_viewer/HoloViewerPanel.h"
#include "game/devices/props/holo_viewer/SphereGrabController.h"
#include "game/devices/props/holo_viewer/TouchablePoint.h"
#include "host/physics/Collider.h"
#include "host/picture/visuals/SkinVisual.h"

namespace Fennic::Solvane::SphereHoloViewer {
namespace {

using Host::Hand;

constexpr glm::vec3 Centre{0, 1.6f, 0.9f};

/// The model of the lamp before the player's eyes. Its point "Front" faces him, and opening that plays "Talk" for three
/// seconds. "Twin" lies close to it and faces away. A second model, "Other", has bones.
struct ViewerRig : ControlRig {
    // Panel() dereferences TargetPanel at once, so the panels need this time to come into being.
    ViewerRig() : ControlRig(Objects) { Wait(0.2); }

    static HoloViewerPanel& Panel(std::string_view point = "Front") { return *The<TouchablePoint>(point)->TargetPanel; }
    static bool IsShown(std::string_view point = "Front") {
        return Field<Host::Ref<HoloReticle>>(The<TouchablePoint>(point)->TargetPanel, "m_reticle")
            ->Self()
            ->IsActiveSelf();
    }
    static bool IsTouchable(std::string_view point) {
        return Panel(point).Self()->Get<Host::Interactable>()->GetInteractionLayers() != Host::InteractionLayers();
    }
    static bool ShowsExtras() { return static_cast<bool>(FindNamed("SubWindowChild/HatchNote")); }
    static float Yaw() {
        return Host::SignedAngle(Host::Axis::Forward, Named("HoloViewer/Pivot").Forward(), Host::Axis::Up);
    }

    /// A point inside the sphere, so many degrees round it from the side that faces the player.
    static glm::vec3 Round(float degrees) {
        // At 0 degrees this is (0, 1.45, 0.6), a little below the centre and 0.3 nearer to the
        // player.
        return Centre + Host::AxisRotation(degrees, Host::Axis::Up) * glm::vec3(0, -0.15f, -0.3f);
    }

    void MoveViewer(float distance) {
        Named("HoloViewer").SetPosition({0, 1.6f, distance});
        Frames(3);
    }

    // A reference such as #lamp names an $id in the same text. Front is turned by 180 degrees and
    // so looks toward the player at z 0, while Twin keeps its rotation. File switch 1 is what
    // Front's DelayOpenCondition asks for.
    static constexpr const char* Objects = R"(
        {"$template": "HoloViewer/Sphere", "$position": [0, 1.6, 0.9], "$components": [
            {"$type": "SphereGrabController", "$part": true, "m_modelTarget": "#lamp", "m_searchObjects": "#points"}]},
        {"$id": "lamp", "$position": [3, 0, 0], "$components": [
            {"$type": "LoadGlobalPropComponent", "m_referenceProp": "Velin/Props/LampModel"}]},
        {"$name": "Other", "$position": [-3, 0, 0], "$components": [
            {"$type": "LoadGlobalPropComponent", "m_referenceProp": "Velin/Props/Baker"}]},
        {"$name": "Talk", "$id": "talk", "$components": [{"$type": "SequenceComponentEmbed", "m_commands": [
            {"$type": "CommandWaitTime", "Duration": {"Preset": "Custom", "Custom": 3}}]}]},
        {"$name": "Points", "$id": "points", "$children": [
            {"$name": "Front", "$position": [0.02, 0.16, -0.07], "$rotation": [0, 180, 0], "$components": [
                {"$type": "InteractionTrigger"},
                {"$type": "TouchablePoint", "m_checkableAngle": 50, "Sprite": "HoloViewer/Card",
                 "AdditionalPrefabs": ["Lighthouse/HatchNote"], "OnOpen": [{"to": "#talk", "call": "Play"}],
                 "DelayOpenCondition": {"Comparisons": [{"ConditionRight": {"Index": 1},
                     "ConditionLeft": {"StateType": "Switch", "SourceType": "StateFile", "Index": 1}}]}}]},
            {"$name": "Twin", "$position": [0.06, 0.16, -0.07], "$components": [
                {"$type": "InteractionTrigger"}, {"$type": "TouchablePoint", "m_checkableAngle": 50},
                {"$type": "SphereHoloViewerDetectPoint"}]}]})";
};

// The left hand grips and lets go while the right one holds, and must not add to the turn. The
// right hand goes 10 degrees round and the yaw becomes 30, a factor of three.
TEST(SphereGrabController, SpinsByItsFactorForTheFirstHandAndRunsOutAfterTheRelease) {
    ViewerRig rig;
    rig.PutHand(rig.Round(0));
    rig.Play("grip: right\nholds: RightHand Globe");
    rig.PutHand(rig.Round(-30), Hand::Left);
    rig.Play("grip: left\nlet go: left");
    rig.PutHand(rig.Round(10), Hand::Right, 90);
    EXPECT_NEAR(rig.Yaw(), 30, 3);

    // Forty degrees more are worth another 120, so 150 in all. The hand is so quick that the yaw
    // is still below 120 at the release, and the rest runs out with the hand away. By then Front
    // has turned from the player and Twin has come round.
    rig.PutHand(rig.Round(50), Hand::Right, 2);
    rig.Play("let go: right");
    EXPECT_LT(rig.Yaw(), 120);
    rig.PutHand(rig.Away, Hand::Right, 120);
    EXPECT_NEAR(rig.Yaw(), 150, 10);
    EXPECT_FALSE(rig.IsShown("Front"));
    EXPECT_TRUE(rig.IsShown("Twin"));
}

TEST(SphereGrabController, ShowsPointsByDistanceButNoNewOnesDuringASequence) {
    ViewerRig rig;
    // A point is hidden when the viewer is too near (0.6) as well as too far (2.1). The last
    // distance is a visible one, because the next part starts from a shown point.
    for (const auto& [distance, isShown] : {std::pair(0.6f, false), {1.9f, true}, {2.1f, false}, {0.9f, true}}) {
        rig.MoveViewer(distance);
        EXPECT_EQ(rig.IsShown(), isShown) << distance;
    }
    // A point that is already shown stays through the sequence. Once it has gone out of range and
    // come back it counts as new, and waits until Talk is over.
    rig.The<Velin::BaseSequenceComponent>("Talk")->Play();
    rig.Wait(0.2);
    EXPECT_TRUE(rig.IsShown());
    rig.MoveViewer(3);
    rig.MoveViewer(0.9f);
    EXPECT_FALSE(rig.IsShown());
    rig.Wait(3);
    EXPECT_TRUE(rig.IsShown());
}

TEST(SphereGrabController, LocksTheFartherOfTwoCrowdedButtons) {
    ViewerRig rig;
    rig.Named("Twin").SetRotation(rig.Named("Front").Rotation());
    rig.Wait(1);
    const auto depth = [&](const char* point) {
        return glm::distance(rig.Panel(point).Place()->Position(), glm::vec3(0, 1.6f, 0));
    };
    // Together the two checks say that exactly one button can be touched, and that it is the
    // nearer.
    EXPECT_EQ(rig.IsTouchable("Front"), depth("Front") < depth("Twin"));
    EXPECT_NE(rig.IsTouchable("Twin"), rig.IsTouchable("Front"));
}

TEST(SphereGrabController, ASecondModelLeavesOneHologramWithBonesOfItsOwn) {
    ViewerRig rig;
    // No points are given for the new model, so a panel found below would be left over from the
    // first one.
    rig.The<SphereGrabController>()->SetModel(rig.The<Velin::BaseLoadComponent>("Other"), nullptr);
    rig.Frames(3);
    const Host::SceneObject& viewer = *rig.Named("HoloViewer").Self();
    EXPECT_TRUE(viewer.GetAllBelow<HoloViewerPanel>().empty());
    EXPECT_EQ(std::ranges::count(rig.Named("HoloViewer/Pivot").Children(), "Hologram", &Host::Transform::ObjectName),
              1);

    const Host::Ref<Host::Transform> hologram = &rig.Named("Pivot/Hologram");
    EXPECT_TRUE(hologram->Self()->GetAllBelow<Host::Collider>().empty());
    const auto skins = hologram->Self()->GetAllBelow<Host::SkinVisual>();
    ASSERT_EQ(skins.size(), 2);
    ASSERT_FALSE(skins.front()->Bones().empty());
    // Bones that still belonged to Other would make the hologram follow that model and not the
    // viewer's pivot.
    for (const auto& bone : skins.front()->Bones()) {
        EXPECT_TRUE(bone && bone->IsBelow(*hologram));
    }
}

TEST(HoloViewerPanel, TheGaugeOpensTheWindowWhichWaitsForItsConditionAndClosesWithTheSequence) {
    ViewerRig rig;
    rig.The<TouchablePoint>("Front")->DelayOpenSubWindow = true;
    rig.PutHand(rig.Panel().Place()->Position());
    rig.Wait(1.6);
    EXPECT_TRUE(rig.Panel().OpenedSubWindow());
    EXPECT_FALSE(rig.ShowsExtras());
    rig.PutHand(rig.Away);
    States().SetFileSwitch(1, true);
    rig.Wait(0.5);
    EXPECT_TRUE(rig.ShowsExtras());
    rig.Wait(2);
    // Only 2.5 seconds have passed since the switch was set, less than Talk lasts. The sequence
    // must therefore run from the opening of the window, not from the coming of the extras.
    EXPECT_FALSE(rig.Panel().OpenedSubWindow());
    EXPECT_FALSE(rig.ShowsExtras());
}

TEST(HoloViewerPanel, AWindowThatIsReopenedWhileItClosesReportsThatItHasClosed) {
    ViewerRig rig;
    HoloViewerPanel& panel = rig.Panel();
    panel.ShowSubWindow();
    rig.Wait(1);
    // Listening starts after the first opening, which is therefore not heard. Heard() starts
    // afresh with each call, so the second reading has no CloseWindow in it.
    rig.Watch<>(panel, {"OnOpenWindowEvent", "OnCloseWindowEvent", "OnCloseWindowFinishEvent"});
    panel.HideSubWindow();
    rig.Frames(2);
    EXPECT_EQ(rig.Heard(), "CloseWindow");
    panel.ShowSubWindow();
    rig.Wait(0.5);
    EXPECT_EQ(rig.Heard(), "CloseWindowFinish OpenWindow");
}

TEST(HoloViewerPanel, AWindowThatIsClosedWhileItOpensNeverShowsItsExtras) {
    ViewerRig rig;
    HoloViewerPanel& panel = rig.Panel();
    // The move of the viewer comes last because nothing brings it back into range. The test does
    // not take the lock flags off again, yet the next round has to open the window.
    const std::function<void()> closings[] = {[&] { panel.CurrentLockType |= LockType::BackDisable; },
                                              [&] { panel.CurrentLockType |= LockType::GrabDisable; },
                                              [&] { panel.ForceHideSubWindow(); }, [&] { rig.MoveViewer(3); }};
    for (const auto& close : closings) {
        // This is the index of the closing, so close has to be a reference into the array and not
        // a copy.
        SCOPED_TRACE(&close - closings);
        panel.ShowSubWindow();
        rig.Wait(0.1);
        EXPECT_TRUE(panel.OpenedSubWindow());
        close();
        // A late step of the opening could show the extras for a moment, which a single check at
        // the end would miss.
        for (int frame = 0; frame < 40; ++frame) {
            rig.Frames(1);
            ASSERT_FALSE(panel.OpenedSubWindow() || rig.ShowsExtras());
        }
        // A Talk that the opening has started runs out here, before the next round.
        rig.Wait(2.6);
    }
}

}  // namespace
}  // namespace Fennic::Solvane::SphereHoloViewer
