// What a diagram shows, where it lays its subjects, and how it answers the hand.
#include "TestWorld.h"
#include "game/investigation/probe_log/ProbeLogRig.h"
#include "game/investigation/probe_log/diagram/CircleMover.h"
#include "game/investigation/probe_log/diagram/CorrelationDiagramDragger.h"
#include "game/investigation/probe_log/popup/PopupIconMover.h"
#include "host/picture/meshes/Mesh.h"
#include "host/picture/visuals/MeshVisual.h"
#include "host/picture/visuals/SpriteVisual.h"

namespace Fennic::Solvane::UI::CorrelationDiagram {
namespace {

// The file switch by which the window is known. While it is off, the window is missing from the
// diagram, or stands there as a question once global switch 10010 is on.
constexpr int WindowSubject = 120341;

/// What the player sees of the subject "window".
std::string MarksOfWindow() {
    if (!FindNamed("Subject-window")) {
        return "hidden";
    }
    const Host::Transform& icon = *ProbeLogRig::Named("Subject-window").Child("Pivot/Node/Inside/Frame/Icon");
    const auto isActive = [&](std::string_view part) { return icon.Child(part)->Self()->IsActiveSelf(); };
    const auto picture = icon.Child("Picture")->Self()->Get<Host::SpriteVisual>();
    // The marks are appended in a fixed order and compared as one string, so the expected texts
    // have to keep that order.
    std::string marks = picture->GetSprite()->ObjectName();
    marks += isActive("New") ? " new" : "";
    marks += isActive("Detector") ? " pending" : "";
    marks += icon.Child("Slot")->Self()->Get<FactItemInfo>()->IsShown ? " slot" : "";
    return marks + (icon.Child("Complete")->Self()->Get<Host::Visual>()->IsEnabled() ? " complete" : "");
}

TEST(Diagram, MarksFollowTheSwitches) {
    struct Case {
        std::vector<int> on;
        bool isChapterCleared;
        std::string marks, subjects;
    };
    const std::string all = "cat lamp moon night watch window";
    // With 120351, 120372 and 120373 on, nothing is unread and "new" goes. The first fact, 120380,
    // changes the picture to the fur and brings up the slot, while the second is still pending.
    // With 120381 too, the picture is the wick, and "complete" takes the place of "pending" and
    // "slot".
    const std::vector<Case> cases{
        {{}, false, "hidden", "lamp moon night watch"},
        {{}, true, "Question", all},
        {{WindowSubject}, false, "Window new pending", all},
        {{WindowSubject, 120351, 120372}, false, "Window new pending", all},  // one description is unread
        {{WindowSubject, 120351, 120372, 120373}, false, "Window pending", all},
        {{WindowSubject, 120380}, false, "Fur new pending slot", all},
        {{WindowSubject, 120380, 120381}, false, "Wick new complete", all},
    };
    ProbeLogRig rig(CatBelowTheWindow);
    for (const auto& [on, isChapterCleared, marks, subjects] : cases) {
        // One rig serves all cases, so each switch is set both ways. Otherwise the descriptions
        // read in the fifth case would still count as read in the sixth.
        for (const int index : {WindowSubject, 120351, 120372, 120373, 120380, 120381}) {
            rig.Switch({index}, std::ranges::count(on, index) > 0);
        }
        Velin::VelinManager::States()->SetGlobalSwitch(10010, isChapterCleared);
        rig.OpenAt("moon", "moon");
        EXPECT_EQ(MarksOfWindow(), marks);
        EXPECT_EQ(rig.Subjects(), subjects) << marks;

        // The first place of the ring is the window's, whether it is seen or not.
        EXPECT_LT(glm::distance(rig.Popup("lamp").OpenedPosition(), {-0.2425f, -0.14f, 0}), 0.001f) << marks;
        rig.Menu().Close();
    }
}

TEST(Diagram, ChildrenFanOutwardsAndDeepRingsRepeatTheLastLength) {
    // Gives a row with a comma after it, to be put before the cat's. Both new subjects borrow
    // switch 120344, which the rig has turned on, so they are obtained from the start.
    const auto small = [](std::string_view id, std::string_view parent) {
        return fmt::format(R"({{"Id": "{}", "Parent": "{}", "DiagramId": "moon", "Order": 1, "TextId": 120344,
                                "ObtainSaveIndex": 120344}}, )",
                           id, parent);
    };
    std::vector<Edit> edits = CatBelowTheWindow;
    edits.push_back(
        {"case/subjects.json", R"({ "Id": "cat")", small("sill", "window") + small("paw", "cat") + R"({ "Id": "cat")"});
    // Drops the last ring length. The window stands 0.28 from the moon and the cat 0.25 from the
    // window; the paw lies one ring deeper, finds no length of its own, and gets 0.25 again.
    edits.push_back({"probe_log/settings.json", ", 0.1]", "]"});
    ProbeLogRig rig(edits);
    rig.OpenAt("moon", "paw");
    const float side = 0.25f * std::sqrt(0.5f);
    // The window's two children stand 45 degrees to either side of its direction, 0.25 * 0.7071 =
    // 0.177 across and up from it. The paw is an only child and goes straight on from the cat,
    // which doubles both offsets: (0.354, 0.634).
    for (const auto& [id, x, y] : {std::tuple("window", 0.0f, 0.28f),
                                   {"cat", side, 0.28f + side},
                                   {"sill", -side, 0.28f + side},
                                   {"paw", 2 * side, 0.28f + 2 * side}}) {
        EXPECT_LT(glm::distance(rig.Popup(id).OpenedPosition(), {x, y, 0}), 0.001f) << id;
    }
    // Degrees count the steps along the branches from the selected paw: cat 1, window 2, then moon
    // and sill 3. The watch is two steps beyond the moon, so 5.
    for (const auto& [id, degree] : {std::pair("paw", 0), {"cat", 1}, {"sill", 3}, {"moon", 3}, {"watch", 5}}) {
        EXPECT_EQ(rig.Popup(id).SelectionDegree(), degree) << id;
    }
}

TEST(Diagram, ATouchSelectsOrOpensByDegreeAndDepth) {
    struct Step {
        std::string touched, selected, opened;
        std::vector<int> read;
    };
    // Each step begins with the selection and the panel that the one before has left, so their
    // order matters. A touch on the selected subject opens it, and the next one closes it;
    // selecting the window closes the moon's panel.
    const std::vector<Step> steps{
        {"cat", "moon", "", {}},  // two steps away
        {"moon", "moon", "moon", {120350, 120370}},
        {"window", "window", "", {}},
        {"cat", "window", "cat", {120354, 120377}},  // a neighbour beyond the fixed rings
        {"window", "window", "window", {120351, 120372, 120373}},
        {"window", "window", "", {}},
        {"moon", "moon", "", {}},
        {"night", "night", "", {}},
        {"watch", "night", "", {}},  // a question mark
    };
    ProbeLogRig rig(CatBelowTheWindow);
    rig.Switch({120361, 120345}, false);
    Velin::VelinManager::States()->SetGlobalSwitch(10010, true);
    rig.OpenAt("moon", "moon");

    // Gathers what the steps so far have read. The loops below compare all twenty switches with it
    // after each touch, so one that comes on too early, or goes off again, fails.
    std::set<int> read;
    for (const Step& step : steps) {
        rig.Touch(step.touched);
        EXPECT_EQ(rig.Selected() + "/" + rig.Opened(), step.selected + "/" + step.opened) << step.touched;
        EXPECT_EQ(FindNamed("Descriptions/Panel") != nullptr, !step.opened.empty()) << step.touched;
        EXPECT_EQ(FindNamed("Percent") != nullptr, step.selected == "moon") << step.touched;
        EXPECT_LT(glm::distance(rig.Named("Subject-" + step.selected).Position(), rig.Named("Diagram").Position()),
                  0.03f);

        // Beside the selection a subject stands at its place on the ring, elsewhere it touches its parent.
        const float reach =
            glm::distance(rig.Popup("moon").Place()->LocalPosition(), rig.Popup("window").Place()->LocalPosition());
        // The moon and the window are neighbours. While one of them is selected, the window stands
        // out on its ring; with the night selected, neither is, and the window is drawn in.
        EXPECT_EQ(reach > 0.18f, step.selected != "night") << step.touched << " " << reach;
        read.insert(step.read.begin(), step.read.end());
        for (const int first : {120350, 120370}) {
            for (int index = first; index < first + 10; ++index) {
                EXPECT_EQ(rig.IsOn(index), read.contains(index)) << step.touched << " " << index;
            }
        }
    }
}

TEST(Diagram, ThePanelFillsTheLinesThatItHasAndNeverKeepsAnotherSubjectsText) {
    ProbeLogRig rig({{"probe_log/popup/descriptions.json", R"(, "#line2", "#line3")", ""}});
    // With these two off the lamp has nothing to tell, and its panel says so. The moon's text must
    // then replace that sentence.
    rig.Switch({120364, 120365}, false);
    rig.OpenAt("moon", "lamp");
    rig.Touch("lamp");
    rig.Play("reads: Nothing is known about this yet.");
    rig.Touch("moon");
    rig.Touch("moon");
    rig.Play("reads: It vanished from its bowl in the night.");
}

TEST(Diagram, ProgressCountsDescriptionsAndFactsOfObtainedSubjects) {
    ProbeLogRig rig(CatBelowTheWindow);
    rig.Switch({120345}, false);
    rig.Switch({120382});
    rig.OpenAt("moon", "moon");
    // The watch is not obtained and counts as nothing, but is still one of the six: (1 + 1 + 1 +
    // 0.5 + 0.5 + 0) / 6 = 0.667.
    rig.Play("reads: 66.7%");  // moon, lamp and cat are whole, window and night are half

    const auto tips = rig.The<Host::MeshVisual>("Popups/Chart")->GetMesh()->Vertices();
    ASSERT_EQ(tips.size(), 4u);
    // Each tip is the mean of a branch: window and cat (0.5 + 1) / 2 = 0.75, the lamp 1, night and
    // watch (0.5 + 0) / 2 = 0.25. The first is thus 0.09 + 0.16 * 0.75 = 0.21 long.
    for (const auto& [tip, progress] : {std::pair(1, 0.75f), {2, 1.0f}, {3, 0.25f}}) {
        EXPECT_NEAR(glm::length(tips[tip]), glm::mix(0.09f, 0.25f, progress), 0.001f) << tip;
    }
    EXPECT_NEAR(tips[1].x, 0, 0.001f);
}

TEST(Diagram, AHandDragsItWithinItsLimitsAndTouchesNothingMeanwhile) {
    ProbeLogRig rig;
    rig.OpenAt("moon", "moon");
    const Host::Transform& anchor = rig.Named("Diagram/Anchor");
    const glm::vec3 grip = anchor.PointToWorld({-0.3f, 0.1f, 0});
    rig.PutHand(grip);
    rig.Play("grip: right");
    rig.PutHand(grip + anchor.Right() * 0.3f + anchor.Up() * 0.05f, Host::Hand::Right, 60);
    // The hand went 0.3 to the right, but the diagram stops at 0.15. The 0.05 upwards lies within
    // the limit and is followed in full.
    EXPECT_LT(glm::distance(anchor.LocalPosition(), {0.15f, 0.05f, 0}), 0.002f);

    rig.PutHand(grip, Host::Hand::Left);
    rig.Play("grip: left\nlet go: left");
    EXPECT_TRUE(rig.The<CorrelationDiagramDragger>()->IsDragging()) << "a second hand changes nothing";

    // The moon is selected, so this touch would open it if the diagram were not being dragged.
    rig.PutHand(rig.Named("Subject-moon").Position(), Host::Hand::Left);
    EXPECT_EQ(rig.Opened(), "");
    rig.LetGo();
    EXPECT_TRUE(rig.Menu().IsOpen());
    EXPECT_FALSE(rig.The<CorrelationDiagramDragger>()->IsDragging());
}

TEST(Diagram, AHandThatHangsWhereItOpensTouchesNoSubject) {
    ProbeLogRig rig;
    rig.OpenAt("moon", "moon");
    // Noted while the diagram is open, as the hand has to be in place before it opens again.
    const glm::vec3 lamp = rig.Named("Subject-lamp").Position();
    rig.Menu().Close();
    rig.PutHand(lamp);
    rig.Wait(1);
    rig.OpenAt("moon", "moon");
    EXPECT_EQ(rig.Selected(), "moon");
    rig.PutHand(rig.Away);
    rig.Touch("lamp");
    EXPECT_EQ(rig.Selected(), "lamp");
}

TEST(CircleMover, SpreadsAsSoonInShortFramesAsInLongOnes) {
    TestWorld world;
    world.Know<CircleMover>();
    for (const int rate : {36, 144}) {
        const auto mover = Host::SceneObject::Create("Popup")->Add<CircleMover>();
        mover->Init({1, 0, 0}, Host::SceneObject::Create("Parent")->Add<CircleMover>());
        mover->SetIsSelected(true);
        // Both rates run for a twelfth of a second, 3 frames of 1/36 or 12 of 1/144. A fixed share
        // of the way per frame would bring the second mover much further.
        world.Run(rate / 12, 1.0 / rate);
        EXPECT_NEAR(mover->Place()->LocalPosition().x, 0.58, 0.01) << rate << " frames a second";
    }
}

TEST(PopupIconMover, LeansTowardsAReferenceOrAwayFromItWhileThatIsNear) {
    // The reference is 9 away in depth but 0.05 to the side, and still counts as near, so depth is
    // left out of the distance.
    Interaction::ControlRig rig(R"({"$name": "Mover", "$components": [
        {"$type": "PopupIconMover", "m_moveNode": "#node", "m_lerpSpeed": 1, "m_hoverAmount": 0}],
        "$children": [{"$id": "node", "$name": "Node"}]}, {"$name": "Reference", "$position": [0.05, 0, 9]})");
    const auto mover = rig.The<PopupIconMover>();
    Host::Transform& reference = rig.Named("Reference");
    const auto lean = [&] {
        rig.Frames(1);
        return rig.Named("Node").LocalPosition().x;
    };
    mover->SetAttracted(&reference);
    EXPECT_GT(lean(), 0.01);
    mover->SetRepulsed(&reference);
    EXPECT_LT(lean(), -0.01);
    // At 0.2 to the side it is out of reach, and the node has to be back at exactly 0 after one
    // frame.
    reference.SetPosition({0.2f, 0, 0});
    EXPECT_EQ(lean(), 0);
}

TEST(Diagram, ATouchPosesTheHandOfItsSideAndGivesItBack) {
    ProbeLogRig rig;
    rig.OpenAt("moon", "moon");
    rig.PutHand(rig.Named("Subject-moon").Position());
    // The left hand is checked too, as a touch with the right must not pose it.
    rig.Play("fingers: right GestureThumbMiddle\n not fingers: left GestureThumbMiddle");
    rig.PutHand(rig.Away);
    rig.Play("not fingers: right GestureThumbMiddle");
}

}  // namespace
}  // namespace Fennic::Solvane::UI::CorrelationDiagram
