/*
 * Feeds simulated device events to an action sheet and checks which actions are held, what they
 * read and which events they raise. Events are handed to the running input devices, but their
 * effect on actions and keys is checked after the world has run a frame, so a step here sends
 * first, runs, and then looks. A key or button may drive several actions at once, which is why the
 * expected lists hold several names. Each fixture test parses its own sheet, so enabling, masking
 * or restricting it does not reach the next test.
 */
#include "TestWorld.h"
#include "host/base/Errors.h"
#include "host/content/Scenes.h"
#include "host/frame/Clock.h"
#include "host/headset/SimulatedHeadset.h"
#include "host/input/ActionSheetSwitch.h"
#include "host/input/InputDevices.h"
#include "host/input/Keys.h"
#include "host/objects/SceneObject.h"

#include <gtest/gtest.h>

namespace Host {
namespace {

// W is bound to three actions, AxisMove, MoveUp and Navigate, and the right mouse button to two,
// GripAction and Cancel. Some groups begin with a semicolon and some do not, and both spellings
// have to match the same mask. The tests rely on the order and number of these entries: 13
// bindings in Player and 4 in UI.
constexpr std::string_view SheetText = R"json({"name": "Desktop",
  "maps": [{"name": "Player",
    "actions": [
      {"name": "AxisMove", "type": "Value", "control": "Vector2", "initialCheck": true},
      {"name": "Look", "type": "Value", "control": "Vector2"},
      {"name": "GripAction", "type": "Button"},
      {"name": "Cancel", "type": "Button"},
      {"name": "MoveUp", "type": "Button"},
      {"name": "Decide", "type": "Button", "id": "d3c1de"},
      {"name": "ForceTitle", "type": "Button"}],
    "bindings": [
      {"action": "AxisMove", "path": "<Gamepad>/leftStick", "groups": ";Gamepad"},
      {"action": "AxisMove", "kind": "composite", "name": "WASD", "path": "Dpad"},
      {"action": "AxisMove", "kind": "part", "name": "up", "path": "<Keyboard>/w", "groups": ";Keyboard&Mouse"},
      {"action": "AxisMove", "kind": "part", "name": "up", "path": "<Keyboard>/upArrow", "groups": ";Keyboard&Mouse"},
      {"action": "AxisMove", "kind": "part", "name": "right", "path": "<Keyboard>/d", "groups": ";Keyboard&Mouse"},
      {"action": "Look", "path": "<Pointer>/delta", "groups": ";Keyboard&Mouse;Touch"},
      {"action": "GripAction", "path": "<Gamepad>/buttonWest", "groups": ";Gamepad"},
      {"action": "GripAction", "path": "<Mouse>/rightButton", "groups": ";Keyboard&Mouse"},
      {"action": "Cancel", "path": "<Mouse>/rightButton", "groups": ";Keyboard&Mouse"},
      {"action": "MoveUp", "path": "<Keyboard>/w", "groups": "Keyboard&Mouse"},
      {"action": "Decide", "path": "<Keyboard>/#(Z)", "groups": "Keyboard&Mouse"},
      {"action": "Decide", "path": "<XRController>/primaryButton", "groups": "XR"},
      {"action": "ForceTitle", "path": "<Keyboard>/escape", "interaction": "Hold(duration=3)"}]},
  {"name": "UI",
    "actions": [
      {"name": "Navigate", "type": "PassThrough"}, {"name": "Submit"}, {"name": "Click", "type": "PassThrough"}],
    "bindings": [
      {"action": "Navigate", "kind": "composite", "name": "Keyboard", "path": "2DVector"},
      {"action": "Navigate", "kind": "part", "name": "up", "path": "<Keyboard>/w", "groups": "Keyboard&Mouse"},
      {"action": "Submit", "path": "*/{Submit}"},
      {"action": "Click", "path": "<Touchscreen>/touch*/press", "groups": "Touch"}]}],
  "schemes": [{"name": "Keyboard&Mouse", "devices": ["<Keyboard>", "<Mouse>"], "optional": []}]})json";

// Codes of places on the keyboard, not of characters. Letters follow the alphabet from A = 4, so D
// is 4 + 3 = 7 and W is 4 + 22 = 26. The character that a place yields is sent separately.
constexpr std::uint16_t A = 4, D = 7, W = 26, Y = 28, Enter = 40, Escape = 41, Space = 44;

// The world is declared before the sheet, so it is built first and still stands while the sheet is
// destroyed.
class InputTest : public testing::Test {
protected:
    TestWorld world;
    const std::shared_ptr<ActionSheet> sheet = ActionSheet::Parse(SheetText);

    static void Send(const DeviceEvent& event) { InputDevices::Running().Receive(event); }
    static void Press(std::uint16_t key, char32_t character = 0) { Send(KeyEvent{key, character, true}); }
    static void Release(std::uint16_t key) { Send(KeyEvent{key, 0, false}); }

    /// All actions that are held, by name.
    std::string Held() const {
        // Names come in the order of the sheet's actions, each followed by a space, so expected
        // texts end with a space and list Player before UI.
        std::string names;
        for (const auto& action : sheet->Actions()) {
            names += action->IsHeld() ? action->Name() + " " : "";
        }
        return names;
    }

    /// "s", "p" and "c" for each event of an action, with the length of its value.
    Subscription Log(std::string_view action, std::string& log) const {
        // The log is captured by reference, so it has to outlive the returned subscription. Tests
        // therefore declare their strings before the subscriptions.
        const auto found = sheet->FindAction(action, true);
        return found->StartedAsObservable()
            .Merge(found->PerformedAsObservable(), found->CancelledAsObservable())
            .Subscribe([&log](const ActionEvent& event) {
                // The phase serves as an index into the letters, so the enumeration has to keep
                // the order started, performed, cancelled.
                log += fmt::format("{}{:.3g} ", "spc"[static_cast<int>(event.phase)], event.value.Strength());
            });
    }
};

TEST_F(InputTest, KeysAndButtonsDriveTheActionsOfTheirGroup) {
    sheet->Enable();
    sheet->SetBindingMask("Keyboard&Mouse");
    const auto move = sheet->FindAction("Player/AxisMove", true);

    Press(W, 'w');
    world.Run();
    EXPECT_EQ(Held(), "AxisMove MoveUp Navigate ");
    EXPECT_EQ(move->Read<glm::vec2>(), glm::vec2(0, 1));
    Press(D, 'd');
    world.Run();
    // W and D together would give (1, 1), which is longer than a single key's value. It is brought
    // back to length 1, so each part is 1 / √2 = 0.7071.
    EXPECT_NEAR(move->Read<glm::vec2>().x, 0.7071f, 1e-4f);
    EXPECT_NEAR(move->Read<glm::vec2>().y, 0.7071f, 1e-4f);

    // Losing the focus lets go of W and D although no release was sent. The stick is moved as
    // well, but the mask keeps it out, so only the two actions of the right button remain.
    Send(FocusLostEvent());
    Send(MouseButtonEvent{MouseButton::Right, true});
    Send(GamepadEvent{0, GamepadControl::LeftStickY, 1.0f});
    world.Run();
    EXPECT_EQ(Held(), "GripAction Cancel ");

    // Without a mask the pad counts, too; what is held when an action is enabled does not, but for the initial check.
    sheet->SetBindingMask({});
    world.Run();
    EXPECT_EQ(Held(), "AxisMove ");
    // Removing the pad lets go of its stick. The button needs a release before the new press,
    // since it has been down since before the mask changed.
    Send(GamepadRemovedEvent{0});
    Send(MouseButtonEvent{MouseButton::Right, false});
    Send(MouseButtonEvent{MouseButton::Right, true});
    world.Run();
    EXPECT_EQ(Held(), "GripAction Cancel ");

    // Restricting the devices works apart from the mask: a fresh press of the mouse button no
    // longer reaches its two actions.
    sheet->SetDevices(std::vector<std::string>{"<Keyboard>"});
    Send(MouseButtonEvent{MouseButton::Right, false});
    Send(MouseButtonEvent{MouseButton::Right, true});
    world.Run();
    EXPECT_EQ(Held(), "");
}

// A Value action starts, performs when its value changes and cancels at zero, while a PassThrough
// action only performs, even for its return to zero. That is why Navigate logs "p1 p0" where
// MoveUp logs "s1 p1 c0".
TEST_F(InputTest, EventsFollowTheTypeOfTheAction) {
    std::string moves, ups, ways, looks;
    const Subscription logs[] = {Log("AxisMove", moves), Log("MoveUp", ups), Log("Navigate", ways), Log("Look", looks)};
    sheet->Enable();

    Press(W);
    // Pointer movements within a frame add up: (3, 0) and (0, 4) make (3, 4), of length 5. The
    // next frame brings (3, 4) again and still performs, because a delta counts anew in each
    // frame. A frame without movement then cancels.
    Send(MouseMoveEvent{{10, 10}, {3, 0}});
    Send(MouseMoveEvent{{10, 14}, {0, 4}});
    world.Run();
    Press(82);  // the up arrow, which changes nothing
    Send(MouseMoveEvent{{13, 18}, {3, 4}});
    world.Run();
    Release(82);
    Release(W);
    world.Run();
    EXPECT_EQ(moves, "s1 p1 c0 ");
    EXPECT_EQ(ups, "s1 p1 c0 ");
    EXPECT_EQ(ways, "p1 p0 ");
    EXPECT_EQ(looks, "s5 p5 p5 c0 ");
}

// Both edges have to show in the one frame that sees press and release, though the key is already
// up. A frame later they are gone, so that a short press is noticed exactly once.
TEST_F(InputTest, APressShorterThanAFrameShowsBothEdges) {
    sheet->Enable();
    const auto up = sheet->FindAction("MoveUp", true);
    Press(W);
    Release(W);
    world.Run();
    EXPECT_TRUE(up->WentDown() && up->WentUp() && !up->IsHeld());
    EXPECT_TRUE(Keys::WentDown("w") && !Keys::IsHeld("w"));
    world.Run();
    EXPECT_FALSE(up->WentDown() || up->WentUp() || Keys::WentDown("w"));
}

TEST_F(InputTest, AHoldIsPerformedOnceAfterItsRealTime) {
    std::string log;
    const Subscription logging = Log("ForceTitle", log);
    sheet->Enable();
    // With the time scale at 0 game time stands still, so the hold can only be completed by real
    // time.
    Clock::SetTimeScale(0);
    Press(Escape);
    world.Run(1, 0.1);
    // The first frame starts the hold and 29 more make 2.9 s, just short of the 3 s in the
    // binding. The next frame reaches 3.0 s and performs.
    world.Run(29, 0.1);
    EXPECT_EQ(log, "s1 ");
    world.Run(1, 0.1);
    EXPECT_EQ(log, "s1 p1 ");
    // Holding on for another 3.1 s performs nothing more. Release and press then fall into one
    // frame, which has to end the old hold and start a new one from zero; let go after a frame,
    // that one is never performed.
    world.Run(31, 0.1);
    Release(Escape);
    Press(Escape);
    world.Run(1, 0.1);
    Release(Escape);
    world.Run(40, 0.1);
    EXPECT_EQ(log, "s1 p1 c0 s1 c0 ");
}

TEST_F(InputTest, PathsMeanKeysByPlaceCharacterAndPurpose) {
    SimulatedHeadset headset;
    sheet->Enable();
    Press(Y, 'z');  // where Y and Z have changed places
    Press(Enter);
    world.Run();
    EXPECT_EQ(Held(), "Decide Submit ");
    Release(Y);
    Release(Enter);
    // Decide stays held through its second binding, the controller's button, while Submit ends
    // with the Enter key.
    headset.left.Press(HandControl::PrimaryButton);
    world.Run();
    EXPECT_EQ(Held(), "Decide ");

    Press(A);
    Press(Space);
    world.Run();
    EXPECT_EQ(Keys::Axis("Horizontal"), -1.0f);
    EXPECT_EQ(Keys::Axis("Vertical"), 0.0f);
    EXPECT_TRUE(Keys::IsHeld("Jump"));
    // Names of buttons are case-sensitive, and an unknown one throws instead of counting as not
    // held.
    EXPECT_THROW(Keys::IsHeld("jump"), ArgumentException);
}

// An exception from a listener of AxisMove must neither leave the frame nor keep MoveUp from
// starting. Disabling the sheet during the start of MoveUp cancels it at once, before it is
// performed and with its value still 1, hence "s1 c1".
TEST_F(InputTest, ListenersMaySwitchOffAndFailWithoutHarm) {
    sheet->Enable();
    std::string log;
    const Subscription logging = Log("MoveUp", log);
    const Subscription failing =
        sheet->FindAction("AxisMove")->StartedAsObservable().Subscribe([] { throw FormatException("at each start"); });
    const Subscription off = sheet->FindAction("MoveUp")->StartedAsObservable().Subscribe([&] { sheet->Disable(); });
    Press(W);
    world.Run();
    EXPECT_EQ(log, "s1 c1 ");
    EXPECT_EQ(Held(), "");
    Release(W);
    Press(W);
    world.Run();
    EXPECT_EQ(log, "s1 c1 ");
}

TEST_F(InputTest, ATriggerThatWasHalfPulledAtTheStartCanBePressed) {
    const auto pull = std::make_shared<InputAction>("Pull", "<Gamepad>/rightTrigger");
    InputDevices::Running().Receive(GamepadEvent{0, GamepadControl::RightTrigger, 0.3f});
    // This frame lets the trigger rest at 0.3 before the action is enabled. The half pull must not
    // count as a press already made, or the full pull would bring no new one.
    world.Run();
    pull->Enable();
    InputDevices::Running().Receive(GamepadEvent{0, GamepadControl::RightTrigger, 1});
    world.Run();
    EXPECT_TRUE(pull->IsHeld());
}

TEST_F(InputTest, ASwitchKeepsItsSheetsEnabledWhileItIs) {
    const auto object = SceneObject::Create("Switch");
    const auto toggle = object->Add<ActionSheetSwitch>();
    // A null entry among the sheets is passed over.
    toggle->SetSheets({sheet.get(), nullptr});
    EXPECT_TRUE(sheet->FindAction("Cancel")->IsEnabled());
    object->SetActive(false);
    EXPECT_FALSE(sheet->FindAction("Cancel")->IsEnabled());
    // The switch is made active again first, so that the last check shows the effect of taking the
    // sheet away and not that of the inactive object.
    object->SetActive(true);
    toggle->SetSheets({});
    EXPECT_FALSE(sheet->FindAction("Cancel")->IsEnabled());
}

TEST(InputContent, SheetsAreAssets) {
    // The scene names its sheet by the address "Input/Desktop", which the catalogue leads to
    // desktop.json. No code enables the sheet here; the loaded switch does.
    const TestContent content{
        {"project.json", R"({"scenes": ["Room"]})"},
        {"catalogue.json", R"([{"address": "Input/Desktop", "file": "desktop.json", "type": "ActionSheet"}])"},
        {"desktop.json", std::string(SheetText)},
        {"scenes/Room.json", R"({"$objects": [
            {"$components": [{"$type": "ActionSheetSwitch", "m_sheets": ["Input/Desktop"]}]}]})"}};
    TestWorld world(content);
    Scenes::LoadAsync("Room").Forget();
    world.Run();
    const auto toggle = SceneObject::FindFirst<ActionSheetSwitch>();
    ASSERT_TRUE(toggle);
    EXPECT_TRUE(toggle->Sheets().at(0)->FindAction("Cancel", true)->IsEnabled());
}

TEST_F(InputTest, SheetsAnswerForTheirParts) {
    EXPECT_EQ(sheet->FindAction("d3c1de")->Name(), "Decide");
    EXPECT_FALSE(sheet->FindAction("UI/Decide"));
    EXPECT_THROW(sheet->FindAction("Nothing", true), ArgumentException);
    EXPECT_EQ(sheet->FindBinding("XR").action->Name(), "Decide");
    // The index counts within the action: XR is the second binding of Decide, so it is 1, although
    // it is the twelfth of the sheet.
    EXPECT_EQ(sheet->FindBinding("XR").index, 1u);
    EXPECT_EQ(sheet->Schemes().at(0).devices.size(), 2u);
    // Composite heads and their parts count as bindings of their own.
    EXPECT_EQ(sheet->Bindings().size(), 17u);

    sheet->FindMap("UI", true)->Enable();
    EXPECT_FALSE(sheet->FindMap("Player")->IsEnabled());

    // In turn: broken JSON, no maps, a binding to an unknown action, an unknown type, an unknown
    // interaction, a part without a composite before it, and a part whose name is no direction.
    for (const char* const broken :
         {"{", "{}", R"({"maps": [{"name": "M", "actions": [], "bindings": [{"action": "A", "path": "p"}]}]})",
          R"({"maps": [{"name": "M", "actions": [{"name": "A", "type": "Lever"}], "bindings": []}]})",
          R"({"maps": [{"name": "M", "actions": [{"name": "A"}],
                        "bindings": [{"action": "A", "path": "p", "interaction": "Tap"}]}]})",
          R"({"maps": [{"name": "M", "actions": [{"name": "A"}],
                        "bindings": [{"action": "A", "path": "p", "kind": "part", "name": "up"}]}]})",
          R"({"maps": [{"name": "M", "actions": [{"name": "A"}],
                        "bindings": [{"action": "A", "path": "Dpad", "kind": "composite"},
                                     {"action": "A", "path": "p", "kind": "part", "name": "upwards"}]}]})"}) {
        EXPECT_THROW(ActionSheet::Parse(broken), FormatException) << broken;
    }
}

}  // namespace
}  // namespace Host
