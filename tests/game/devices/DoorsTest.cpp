/*
 * Checks devices that a hand or a scene sets in motion: door panels that fill under a touch, a
 * marker that drops onto a floor, and a box with a swinging lid. The panel's choice of animation
 * is tested as a plain table, and its behaviour in a loaded scene with a hand, where filling the
 * gauge starts a sequence. Expectations are read from what is shown, such as the gauge's material
 * or the lid's angle, as well as from the components. Waits are chosen to fall inside or after a
 * motion, so changing a duration in a device can move a check to the wrong side of it.
 */
#include "engine/scenes/placed/BaseSequenceComponent.h"
#include "game/devices/DeviceRig.h"
#include "game/devices/facility/Destination.h"
#include "game/devices/facility/DoorPanelController.h"
#include "game/devices/facility/OreBox.h"
#include "host/picture/materials/Material.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Solvane {
namespace {

using Animation = DoorPanelController::AnimationType;

TEST(DoorPanelController, ChoosesTheNextAnimation) {
    using enum Animation;
    struct Case {
        Animation current;
        Animation outOfRange, inRange, hovered, complete;  // each of the last two with all before it
    };
    // Each row can be followed to the next. A panel in Hover whose player walks off goes through
    // HoverToWait, Wait and FrameOut to None, one step for each call. A completed panel that is
    // still hidden has to pass FrameIn before it shows Unlocked.
    const Case cases[] = {
        {None, None, FrameIn, FrameIn, FrameIn},
        {FrameIn, FrameOut, Wait, WaitToHover, Unlocked},
        {FrameOut, None, None, None, None},
        {Wait, FrameOut, Wait, WaitToHover, Unlocked},
        {WaitToHover, HoverToWait, HoverToWait, Hover, Unlocked},
        {Hover, HoverToWait, HoverToWait, Hover, Unlocked},
        {HoverToWait, Wait, Wait, Hover, Unlocked},
        {Unlocked, UnlockedToWait, UnlockedToWait, UnlockedToWait, Unlocked},
        {UnlockedToWait, Wait, Wait, WaitToHover, Unlocked},
    };
    for (const auto& [current, outOfRange, inRange, hovered, complete] : cases) {
        SCOPED_TRACE(static_cast<int>(current));
        // The flags after the current animation are complete, hovered and in range, in this order.
        // Each call keeps the flags of the one before and sets one more, from the right.
        EXPECT_EQ(DoorPanelController::NextAnimation(current, false, false, false), outOfRange);
        EXPECT_EQ(DoorPanelController::NextAnimation(current, false, false, true), inRange);
        EXPECT_EQ(DoorPanelController::NextAnimation(current, false, true, true), hovered);
        EXPECT_EQ(DoorPanelController::NextAnimation(current, true, true, true), complete);
    }
}

/// A panel whose completion plays a sequence of two seconds, a blocked one, and one that turns its back on the player.
struct DoorRig : ControlRig {
    // When the gauge of "Door" completes, the event on its "Done" part plays "Opening", whose two
    // seconds keep the panel unlocked.
    DoorRig()
        : ControlRig(Listed(Object("Opening", R"({"$type": "SequenceComponentEmbed", "m_commands": [
              {"$type": "CommandWaitTime", "Duration": {"Preset": "Custom", "Custom": 2}}]})"),
                            R"(
              {"$template": "Doors/Panel", "$name": "Door", "$position": [0, 1.3, 0.6], "$children": [
                  {"$part": "Done", "$components": [
                      {"$type": "SimpleEvent", "$part": true, "m_event": [{"to": "#Opening", "call": "Play"}]}]}]},
              {"$template": "Doors/Panel", "$name": "Blocked", "$position": [0.5, 1.3, 0.6], "$components": [
                  {"$type": "DoorPanelController", "$part": true, "m_panelType": "Block"}]},
              {"$template": "Doors/Panel", "$name": "Behind", "$position": [-0.5, 1.3, 0.6], "$rotation": [0, 180, 0]})")) {
    }

    // Puts the hand 0.05 before the panel's face and leaves it there, so the caller has to take it
    // away. For "Behind", which is turned by 180 degrees, that is the side away from the player: z
    // 0.65 instead of 0.55.
    void Touch(const std::string& panel, double seconds) {
        PutHand(Named(panel).Position() - 0.05f * Named(panel).Forward());
        Wait(seconds);
    }
    static Animation Shown(const std::string& panel) { return The<DoorPanelDataHolder>(panel)->CurrentAnimationType(); }
    // Reads the value that the gauge's material draws with, so a fill that is computed but not
    // shown fails the test.
    static float Fill(const std::string& panel) {
        return The<Host::SpriteVisual>(panel + "/Looks/Face/Normal/Gauge")->OwnMaterial()->GetFloat("_FillAmount");
    }
};

TEST(DoorPanelController, UnlocksNeitherWhenBlockedNorFromBehind) {
    DoorRig rig;
    rig.Touch("Behind", 0.3);
    EXPECT_FALSE(rig.The<DoorPanelController>("Behind")->IsHover());

    rig.Touch("Blocked", 0.5);
    const float fill = rig.Fill("Blocked");
    EXPECT_GT(fill, 0);
    // Neither call may empty the gauge of a blocked panel. The loop checks each frame, because a
    // short drop would have been filled again by the end.
    rig.The<DoorPanelController>("Blocked")->OnSetRate(0);
    rig.The<DoorPanelController>("Blocked")->ResetIndicator();
    for (int frame = 0; frame < 90; ++frame) {
        rig.Frames(1);
        ASSERT_GE(rig.Fill("Blocked"), fill);
    }
    EXPECT_EQ(rig.Fill("Blocked"), 1);
    // The gauge is full, yet the panel stays in Hover: a blocked one never gets to Unlocked.
    EXPECT_EQ(rig.Shown("Blocked"), Animation::Hover);
}

TEST(DoorPanelController, StaysUnlockedWhileItsSequencePlaysAndThenWorksAgain) {
    DoorRig rig;
    // The second round proves that the first left nothing behind that keeps the panel from being
    // used again.
    for (int use = 0; use < 2; ++use) {
        rig.Touch("Door", 1.2);
        EXPECT_TRUE(rig.The<Velin::BaseSequenceComponent>("Opening")->IsProcessing()) << use;
        rig.PutHand(rig.Away);
        // The hand has gone but the sequence has not ended, so it is the sequence alone that holds
        // the panel in Unlocked.
        rig.Wait(1.2);
        EXPECT_EQ(rig.Shown("Door"), Animation::Unlocked) << use;
        // Enough for the rest of the sequence and for the way back through UnlockedToWait to Wait.
        rig.Wait(2);
        EXPECT_EQ(rig.Shown("Door"), Animation::Wait) << use;
        EXPECT_EQ(rig.Fill("Door"), 0) << use;
    }
}

TEST(DoorPanelController, TakesTheSkinOfAnAugmentedSceneAndMayBeOnlyShown) {
    const auto panel = [](const char* name, const char* field) {
        return fmt::format(R"({{"$template": "Doors/Panel", "$name": "{}", "$position": [0, 1.3, 0.6],
                                "$components": [{{"$type": "DoorPanelController", "$part": true, {}}}]}})",
                           name, field);
    };
    // Both panels stand at the same place, so one hand reaches both and the difference in hovering
    // comes from their types.
    const std::string office =
        Listed(R"({"$components": [{"$type": "SceneDescriptorEvent", "m_scenesToAdd": ["ShowroomFloor"]}]})",
               panel("Shown", R"("m_panelType": "NotTouchable")"), panel("Suite", R"("m_requestPanelSkin": "Hotel")"));
    // The rig starts with an empty scene. The one under test comes from a catalogue of its own and
    // is loaded by its name.
    ControlRig rig("{}", Device::Headset,
                   {{"office/catalogue.json", "",
                     R"([{"address": "Velin/Scenes/OfficeAR", "file": "OfficeAR.json", "type": "Scene"}])"},
                    {"office/OfficeAR.json", "", R"({"$objects": [)" + office + "]}"}});
    Reload(rig, "OfficeAR");
    // The panel without a wish takes the AR face in this scene, while the requested Hotel skin
    // wins over it.
    rig.Play("finds: Shown/Looks/Face/AR\nfinds: Suite/Looks/Face/Hotel\nnot finds: Shown/Looks/Face/Normal");
    rig.PutHand({0, 1.3f, 0.55f});
    EXPECT_TRUE(rig.The<DoorPanelController>("Suite")->IsHover());
    EXPECT_FALSE(rig.The<DoorPanelController>("Shown")->IsHover());
}

TEST(Destination, LandsOnTheNearestFloorOrStays) {
    ControlRig rig(Listed(R"({"$layer": "Environment", "$position": [3, 1.15, 0], "$components": [
                                 {"$type": "Collider", "m_size": [1, 0.1, 1]}]})",
                          Object("Mark", R"({"$type": "Destination", "Ring": "#Mark", "RingHeight": 0.02,
                                             "IsPositionFix": true})")));
    // The slab's top is at 1.15 + 0.05 = 1.2, and the ring lies 0.02 above its floor. From 0.4 the
    // ground is nearer (0.4 against 0.8), from 0.9 the slab is (0.3 against 0.9). From 4 no floor
    // is taken, and the mark stays.
    for (const auto& [from, to] : {std::pair(0.4f, 0.02f), {0.9f, 1.22f}, {1.9f, 1.22f}, {4, 4}}) {
        rig.Named("Mark").SetPosition({3, from, 0});
        rig.The<Destination>()->FixPosition();
        // The tolerance is smaller than the ring's height, so a mark that ignores "RingHeight"
        // fails.
        EXPECT_NEAR(rig.Named("Mark").Position().y, to, 0.005f) << from;
    }
}

TEST(OreBox, StartsByItsConditionAndSwapsWhatCanBeTouchedAtTheEndOfASwing) {
    ControlRig rig(Listed(Thing("Body", {2, 0, 0}, R"({"$type": "SimpleInteractable"})"),
                          Thing("Ore", {3, 0, 0}, R"({"$type": "SimpleInteractable"})"),
                          Object("Lid", R"({"$type": "OreBox",
        "m_references": {"Rotater": "#Lid", "OreBox": ["#Body"], "OreItem": ["#Ore"]},
        "m_params": {"OpenDegree": 80, "Condition": {"Comparisons": [{"ConditionRight": {"Index": 0},
            "ConditionLeft": {"StateType": "Switch", "SourceType": "StateFile", "Index": 1}}]}}})")));
    // Sums up the box as text: the lid's tilt from upright, with half a degree of tolerance at 0
    // and at 80, and then whichever of the two things can be touched.
    const auto state = [&] {
        const float lid = Host::Angle(rig.Named("Lid").Up(), Host::Axis::Up);
        return fmt::format("{}{}{}",
                           lid < 0.5f    ? "shut"
                           : lid > 79.5f ? "open"
                                         : "ajar",
                           rig.The<Host::Interactable>("Body")->IsEnabled() ? " body" : "",
                           rig.The<Host::Interactable>("Ore")->IsEnabled() ? " ore" : "");
    };
    EXPECT_EQ(state(), "shut body");
    rig.The<OreBox::OreBox>()->Open();
    rig.Wait(0.6);
    EXPECT_EQ(state(), "ajar body");
    // Called while the lid is still on its way up. Half a second later the ore is already enabled
    // with the lid ajar, and the body comes back once the lid is shut.
    rig.The<OreBox::OreBox>()->Close();
    rig.Wait(0.5);
    EXPECT_EQ(state(), "ajar ore");
    rig.Wait(0.6);
    EXPECT_EQ(state(), "shut body");

    // The scene is unloaded right after a swing was started. The new box has to take its state
    // from the switch, which was off at the first start and is now on.
    rig.The<OreBox::OreBox>()->Open();
    States().SetFileSwitch(1, true);
    Reload(rig);
    EXPECT_EQ(state(), "open ore");
}

}  // namespace
}  // namespace Fennic::Solvane
