/*
 * Checks button inputs that are loaded from catalogue entries, and the conversion of a
 * quaternion's axes. The first test feeds mouse events to a desktop rig and reads after a frame
 * which states the hand controller holds; the second compares converted quaternions.
 */
#include "platform/devices/ButtonInputs.h"

#include "host/input/InputDevices.h"
#include "platform/PlayerRig.h"
#include "platform/devices/DataAxisConvert.h"
#include "platform/tracking/InteractorController.h"

#include <gtest/gtest.h>

namespace Fennic::Platform {
namespace {

TEST(ButtonInputs, TellAHandWhatItsControllerDoes) {
    // The three entries share one file and differ only in type: Held lasts as long as the button
    // is down, Pressed and Released for one frame each.
    PlayerRig rig({.objects = R"(, {"$components": [{"$type": "InteractorController", "m_selectInput": "Held",
                                                     "m_activateAction": "Pressed", "m_uiPressAction": "Released"}]})",
                   .catalogue = R"(,
                       {"address": "Held", "file": "grip.json", "type": "VRPlatformButtonInput"},
                       {"address": "Pressed", "file": "grip.json", "type": "VRPlatformButtonPressedInput"},
                       {"address": "Released", "file": "grip.json", "type": "VRPlatformButtonReleasedInput"})",
                   .files = {{"grip.json", R"({"m_handType": "Both", "m_button": "GripAction"})"}}});
    const auto hand = Host::SceneObject::FindFirst<InteractorController>();
    const auto state = [&](std::initializer_list<bool> changes) {
        // All changes arrive before the single frame below, so a press and its release can share a
        // frame; an empty list just lets a frame pass.
        for (const bool isDown : changes) {
            Host::InputDevices::Running().Receive(
                Host::MouseButtonEvent{.button = Host::MouseButton::Right, .isDown = isDown});
        }
        rig.world.Run();
        const Host::HandState& now = hand->State();
        return fmt::format("{}{}{}", now.select.IsHeld() ? "select " : "", now.activate.IsHeld() ? "activate " : "",
                           now.interfacePress.IsHeld() ? "press " : "");
    };
    EXPECT_EQ(state({true}), "select activate ");
    EXPECT_EQ(state({}), "select ");
    EXPECT_EQ(state({false}), "press ");
    EXPECT_EQ(state({}), "");
    EXPECT_EQ(state({true, false}), "select activate press ") << "a click within one frame";
    EXPECT_EQ(state({}), "");
}

TEST(AxisConvert, TakesEachComponentFromAnother) {
    // The constructor takes w first, so q has x 1, y 2, z 3 and w 4.
    const glm::quat q(4, 1, 2, 3);
    using enum ParamAxisConvert::TypeAxis;
    EXPECT_EQ(ParamAxisConvert().Convert(q), q);
    // The default swaps x and z and keeps y and w.
    EXPECT_EQ(ParamAxisConvert::Default().Convert(q), glm::quat(4, 3, 2, 1));
    // The entries name the sources of x, y, z and w in this order: x becomes -1, y stays 2, z
    // becomes -4 from w, and w becomes 3 from z.
    EXPECT_EQ((ParamAxisConvert{MinusX, PlusY, MinusW, PlusZ}.Convert(q)), glm::quat(3, -1, 2, -4));
}

}  // namespace
}  // namespace Fennic::Platform
