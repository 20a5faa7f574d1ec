// The events of keyboard, mouse and gamepads that the window sends to `InputDevices`, in the order in which they
// happened.
#pragma once

#include <glm/vec2.hpp>

#include <cstddef>
#include <cstdint>
#include <string>
#include <variant>

namespace Host {

struct KeyEvent {
    std::uint16_t key = 0;   // the physical key, as its USB usage number (keyboard page): 4 is the A key
    char32_t character = 0;  // its character in the current layout, in lower case; 0 for keys like F4
    bool isDown = false;     // repetitions while a key is held are left out
};

/// What the player's keyboard shows on a key, such as "Q" where others have "A". Sent when the window opens, and when
/// the player changes the layout.
struct KeyLabelEvent {
    std::uint16_t key = 0;  // as in `KeyEvent`
    std::string label;
};

enum class MouseButton : std::uint8_t { Left, Right, Middle, Back, Forward };

struct MouseButtonEvent {
    MouseButton button = MouseButton::Left;
    bool isDown = false;
};

/// Position and movement of the mouse, in pixels. The origin is the window's lower left corner, and y points up.
struct MouseMoveEvent {
    glm::vec2 position{};
    glm::vec2 delta{};
};

/// Movement of the mouse wheel, in notches. Positive y is away from the user, positive x to the right.
struct MouseWheelEvent {
    glm::vec2 notches{};
};

/// The controls of a gamepad. Buttons are named by their position, since their letters differ between gamepads.
enum class GamepadControl : std::uint8_t {
    ButtonSouth,
    ButtonEast,
    ButtonWest,
    ButtonNorth,
    LeftShoulder,
    RightShoulder,
    LeftStickPress,
    RightStickPress,
    Start,
    Select,
    DpadUp,
    DpadDown,
    DpadLeft,
    DpadRight,
    LeftTrigger,
    RightTrigger,
    LeftStickX,
    LeftStickY,
    RightStickX,
    RightStickY,
};
inline constexpr std::size_t GamepadControlCount = 20;

struct GamepadEvent {
    int pad = 0;  // a number that identifies the gamepad
    GamepadControl control = GamepadControl::ButtonSouth;
    float value = 0.0f;  // buttons 0 or 1, triggers 0 to 1, sticks -1 to 1 with up and right positive
};

struct GamepadRemovedEvent {
    int pad = 0;
};

/// The window has lost the keyboard focus. All held keys and buttons count as released.
struct FocusLostEvent {};

using DeviceEvent = std::variant<KeyEvent, KeyLabelEvent, MouseButtonEvent, MouseMoveEvent, MouseWheelEvent,
                                 GamepadEvent, GamepadRemovedEvent, FocusLostEvent>;

}  // namespace Host
