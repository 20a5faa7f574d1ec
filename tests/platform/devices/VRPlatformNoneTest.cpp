/*
 * Drives the desktop platform with keyboard and mouse events instead of a headset. Send passes one
 * event to the running input devices and then runs a frame, after which the tests read the held
 * buttons or the angles of head and hand. A test that needs two events in one frame hands the
 * first to the devices directly.
 */
#include "platform/devices/VRPlatformNone.h"

#include "host/input/Cursor.h"
#include "host/input/InputDevices.h"
#include "platform/PlayerRig.h"

#include <gtest/gtest.h>

namespace Fennic::Platform {
namespace {

using VRDefine::Buttons;
using VRDefine::HandType;

class Desktop : public testing::Test {
protected:
    void Send(const Host::DeviceEvent& event) {
        Host::InputDevices::Running().Receive(event);
        rig.world.Run();
    }
    void Key(std::uint16_t key, char32_t character, bool isDown) {
        Send(Host::KeyEvent{.key = key, .character = character, .isDown = isDown});
    }
    void Look(float x, float y) { Send(Host::MouseMoveEvent{.delta = {x, y}}); }

    std::string HeldByKey(std::uint16_t key, char32_t character) {
        Key(key, character, true);
        // Read while the key is down, as left, right and both hands; the key is released before
        // returning, so that the next call starts with nothing held.
        const std::string text =
            rig.Held(HandType::Left) + "| " + rig.Held(HandType::Right) + "| " + rig.Held(HandType::Both);
        Key(key, character, false);
        return text;
    }

    PlayerRig rig;
    Host::Ref<BaseVRPlatform> platform = VRPlatformManager::Platform();
};

TEST_F(Desktop, MapsKeysToButtons) {
    EXPECT_EQ(HeldByKey(26, 'w'), "MoveUp | | MoveUp ");
    EXPECT_EQ(HeldByKey(80, 0), "MoveLeft | | MoveLeft ");
    EXPECT_EQ(HeldByKey(27, 'x'), "| Cancel InGameMenu | Cancel InGameMenu ");
    EXPECT_EQ(HeldByKey(23, 't'), "| Teleport | Teleport ");
    Send(Host::MouseButtonEvent{.button = Host::MouseButton::Left, .isDown = true});
    EXPECT_EQ(rig.Held(HandType::Right), "TriggerAction ");
    Send(Host::MouseButtonEvent{.button = Host::MouseButton::Right, .isDown = true});
    // The left mouse button is still down, so TriggerAction stays beside the two buttons that the
    // right one adds.
    EXPECT_EQ(rig.Held(HandType::Right), "TriggerAction GripAction Cancel ");
    EXPECT_EQ(rig.Held(HandType::Left), "");
    // None is refused with an exception, not answered with false.
    EXPECT_THROW(platform->GetButton(HandType::None, Buttons::Cancel), Host::ArgumentOutOfRangeException);
}

TEST_F(Desktop, HearsAClickThatIsShorterThanAFrame) {
    std::string log;
    const auto listening =
        platform->ButtonAsObservable(HandType::Right, Buttons::TriggerAction).Subscribe([&](bool isHeld) {
            log += isHeld ? "down " : "up ";
        });
    // Received without a frame of its own, so the release sent next falls into the same frame. The
    // press is told in that frame and the release in the one after it.
    Host::InputDevices::Running().Receive(Host::MouseButtonEvent{.button = Host::MouseButton::Left, .isDown = true});
    Send(Host::MouseButtonEvent{.button = Host::MouseButton::Left});
    EXPECT_EQ(log, "down ");
    rig.world.Run();
    EXPECT_EQ(log, "down up ");
}

TEST_F(Desktop, TheMouseTurnsTheHeadAndTheHandGoesAlong) {
    const auto angles = [](const Host::Ref<BaseTracker>& tracker) {
        const glm::vec3 degrees = tracker->MyTransform()->LocalEulerAngles();
        return fmt::format("{:.0f} {:.0f}", degrees.x, degrees.y);
    };
    EXPECT_TRUE(Host::Cursor::IsLocked());
    Look(20, 40);
    // The move turns by half its size: 20 gives a yaw of 10, and 40 gives a pitch of -20, which
    // reads as 340.
    EXPECT_EQ(angles(rig.Hub()->HeadObject()), "340 10");
    EXPECT_EQ(angles(rig.Hub()->RightHandObject()), "340 10");
    for (int i = 0; i < 2; ++i) {  // however far the mouse came in a long frame
        // Half of -600 would be a pitch of 300 degrees; it stops at 89, and the second move does
        // not push it further.
        Look(0, -600);
        EXPECT_EQ(angles(rig.Hub()->HeadObject()), "89 10");
    }

    Key(43, 0, true);  // Tab
    EXPECT_FALSE(Host::Cursor::IsLocked());
    Look(20, 40);
    // With the cursor free, the move that turned the head before has no effect.
    EXPECT_EQ(angles(rig.Hub()->HeadObject()), "89 10");
    // The head is turned directly here, not by the mouse, and the hand still takes over its
    // rotation in the next frame.
    rig.Hub()->HeadObject()->MyTransform()->SetLocalEulerAngles({0, 30, 0});
    rig.world.Run();
    EXPECT_EQ(angles(rig.Hub()->RightHandObject()), "0 30");
}

}  // namespace
}  // namespace Fennic::Platform
