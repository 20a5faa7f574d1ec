/*
 * Tests a screen that opens and closes, and the lines on a monitor that a hand can choose. An area
 * answers one palm, its m_target, and sends a shared cursor to the child numbered by its
 * m_cursorIndex. The cursor becomes a child of that line, so the tests find its place by a path
 * such as Second/Cursor. Vibration is read from the simulated headset.
 */
#include "game/devices/DeviceRig.h"
#include "game/devices/scene/UIStateManager.h"
#include "game/devices/scene/monitors/SelectableMonitor.h"
#include "game/devices/scene/monitors/UIPcMonitorPanel.h"

namespace Fennic::Solvane {
namespace {

using Host::Hand;
using MonitorInteraction::SelectableMonitor;

// Both names must mean one type; a derived class or a second template would stop the build here.
static_assert(std::same_as<UI::StateManager<int>, Fennic::StateManager<int>>);

TEST(UIPcMonitorPanel, StaysOpenWhenOpenedBeforeItsStartOrWhileItCloses) {
    // The screen is inactive at first, so its start comes only with the first Open(), and
    // m_disableOnStart must not undo that opening.
    ControlRig rig(R"({"$name": "Desk", "$children": [{"$name": "Screen", "$active": false, "$components": [
        {"$type": "UIPcMonitorPanel", "m_disableOnStart": true, "m_closeAnimationDuration": 0.3},
        {"$type": "StateAnimator", "m_chart": "Lighthouse/ScreenChart"}]}]})");
    const auto screen = rig.The<UI::PCMonitor::UIPcMonitorPanel>();
    // This is twice the closing time of 0.3, so an earlier closing that was still running would
    // have taken effect by now.
    const auto isOpen = [&] {
        rig.Wait(0.6);
        return screen->Self()->IsActiveSelf() && screen->Place()->LocalScale().y > 0.99f;
    };
    screen->Open();
    EXPECT_TRUE(isOpen());
    screen->Close();
    screen->Close();
    // The closing is a third through when Open() comes, and must not switch the screen off later.
    rig.Wait(0.1);
    screen->Open();
    EXPECT_TRUE(isOpen());
    screen->Close();
    EXPECT_FALSE(isOpen());
    screen->Open();
    EXPECT_TRUE(isOpen());
    // The reload comes while this closing is still under way.
    screen->Close();
    Reload(rig);
}

TEST(SelectableMonitor, AnswersOnlyItsHandAndVibratesByItsType) {
    const glm::vec3 line{0, 1.3f, 0.5f};
    ControlRig rig(
        Listed(Thing("Line", line, R"({"$type": "SelectableMonitor", "m_target": "Permanent#rightPalm",
                              "m_handToVibrate": "Right", "m_vibrationDuration": 0.1, "m_vibrationAmplitude": 0.5,
                              "m_cursor": "#cursor", "m_cursorIndex": 1})"),
               R"({"$name": "Lines", "$id": "cursor", "$children": [{}, {"$name": "Second"}], "$components": [
                              {"$type": "MonitorCursor", "m_cursor": "#mark", "m_cursorLocationRoot": "#cursor"}]},
                             {"$name": "Cursor", "$id": "mark"})"));
    const auto area = rig.The<SelectableMonitor>();
    rig.Watch<>(*area, {"m_onEnterEvent", "m_onExitEvent"});
    rig.PutHand(line, Hand::Left);
    rig.PutHand(rig.Away, Hand::Left);
    EXPECT_EQ(rig.Heard(), "");

    using enum SelectableMonitor::VibrationType;
    const auto buzz = [] {
        return Host::SimulatedHeadset::Current()->VibrationNow(Hand::Right).amplitude > 0 ? '~' : '-';
    };
    // The wait of 0.3 outlasts a single pulse of 0.1, so a second ~ means that the vibration is
    // being held.
    for (const auto& [type, expected] :
         {std::pair(None, "---"), {Start, "~--"}, {Hold, "~~-"}, {StartAndComplete, "~-~"}}) {
        Field<SelectableMonitor::VibrationType>(area, "m_vibrationType") = type;
        std::string felt;  // when the hand comes, while it stays, and at the completion
        rig.PutHand(line);
        felt += buzz();
        rig.Wait(0.3);
        felt += buzz();
        EXPECT_TRUE(FindNamed("Second/Cursor"));
        area->OnComplete();
        // A held vibration gets 12 frames to die away. The others are sampled after 2, while the
        // completion pulse of StartAndComplete still lasts.
        rig.Frames(type == Hold ? 12 : 2);
        felt += buzz();
        EXPECT_EQ(felt, expected);
        EXPECT_FALSE(FindNamed("Second/Cursor"));
        rig.PutHand(rig.Away, Hand::Right, 20);
        EXPECT_EQ(rig.Heard(), "onEnter onExit");
    }

    // The screen closes under the hand, which has gone when it opens again.
    Field<SelectableMonitor::VibrationType>(area, "m_vibrationType") = Hold;
    rig.PutHand(line);
    // Switching the area off has to count as the hand's exit, because the hand then leaves
    // unnoticed. Otherwise the area would come back still vibrating and holding the cursor.
    area->Self()->SetActive(false);
    rig.PutHand(rig.Away);
    area->Self()->SetActive(true);
    rig.Wait(0.3);
    EXPECT_EQ(buzz(), '-');
    EXPECT_EQ(rig.Heard(), "onEnter onExit");
    EXPECT_FALSE(FindNamed("Second/Cursor"));

    rig.PutHand(line);
    // The root has two children, so 1 is the last valid index.
    EXPECT_THROW(rig.The<MonitorInteraction::MonitorCursor>()->SetIndex(2), Host::ArgumentOutOfRangeException);
}

TEST(SelectableMonitor, CursorStaysWithWhoeverIsAtALine) {
    // The hand's name goes into both the object's name and the palm that the area answers to.
    const auto line = [](std::string_view hand, int index, float height) {
        return Thing(
            fmt::format("{}{}", hand, index), {0, height, 0.5f},
            fmt::format(R"({{"$type": "SelectableMonitor", "m_target": "Permanent#{}Palm", "m_cursor": "#lines",
                                     "m_cursorIndex": {}}})",
                        hand, index));
    };
    const glm::vec3 upper{0, 1.4f, 0.5f};
    const glm::vec3 lower{0, 1.24f, 0.5f};
    ControlRig rig(Listed(line("left", 0, upper.y), line("right", 0, upper.y), line("right", 1, lower.y),
                          R"({"$name": "Lines", "$id": "lines", "$children": [{"$name": "Upper"}, {"$name": "Lower"}],
                              "$components": [{"$type": "MonitorCursor", "m_cursor": "#mark", "m_cursorLocationRoot": "#lines"}]},
                             {"$name": "Cursor", "$id": "mark"})"));
    rig.PutHand(upper);
    rig.PutHand(lower);  // comes to the lower line in the step in which it leaves the upper one
    EXPECT_TRUE(FindNamed("Lower/Cursor"));
    // The left hand is on the upper line when the right one leaves the lower, so the cursor moves
    // to Upper and vanishes only after the left hand has gone too.
    rig.PutHand(upper, Hand::Left);
    rig.PutHand(rig.Away);
    EXPECT_TRUE(FindNamed("Upper/Cursor"));
    rig.PutHand(rig.Away, Hand::Left);
    EXPECT_FALSE(FindNamed("Upper/Cursor"));
}

}  // namespace
}  // namespace Fennic::Solvane
