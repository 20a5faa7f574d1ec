// What the window tells the input module about keyboard, mouse and gamepads, as plain records in the order in which
// things happened.
#pragma once

#include <glm/vec2.hpp>

#include <cstddef>
#include <cstdint>
#include <variant>

namespace Host {

struct KeyEvent {
    std::uint16_t key = 0;   // the key's place on the board, as its USB usage number (keyboard page): 4 is the A key
    char32_t character = 0;  // what the key shows in the present layout, in lower case; 0 for keys like F4
    bool isDown = false;     // repetitions while a key is held are left out
};

enum class MouseButton : std::uint8_t { Left, Right, Middle, Back, Forward };

struct MouseButtonEvent {
    MouseButton button = MouseButton::Left;
    bool isDown = false;
};

/// In pixels of the window. The position counts from its lower left corner, and y points up in both.
struct MouseMoveEvent {
    glm::vec2 position{};
    glm::vec2 delta{};
};

/// In notches: y is positive away from the user, x to the right.
struct MouseWheelEvent {
    glm::vec2 notches{};
};

/// Named by place, since the letters differ from pad to pad.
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
    int pad = 0;  // any number that tells the pads apart
    GamepadControl control = GamepadControl::ButtonSouth;
    float value = 0.0f;  // buttons 0 or 1, triggers 0 to 1, sticks -1 to 1 with up and right positive
};

struct GamepadRemovedEvent {
    int pad = 0;
};

/// The window lost the keyboard: everything that was held counts as released.
struct FocusLostEvent {};

using DeviceEvent = std::variant<KeyEvent, MouseButtonEvent, MouseMoveEvent, MouseWheelEvent, GamepadEvent,
                                 GamepadRemovedEvent, FocusLostEvent>;

}  // namespace Host
