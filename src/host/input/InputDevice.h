// A device with named controls, such as the keyboard with its keys.
#pragma once

#include "host/input/InputValue.h"

#include <array>
#include <cstdint>
#include <deque>
#include <string>
#include <string_view>
#include <vector>

namespace Host {

/// One control of a device, such as a key or a stick, with its present value.
struct InputControl {
    std::string name;         // "leftStick/up"
    std::string usage;        // its purpose on any device, such as "Submit"; usually empty
    std::string label;        // what the player's keyboard shows on the key; empty if nobody told
    bool isGathered = false;  // starts at 0 in each frame, such as the mouse movement
    InputValue value{};
    std::int64_t wentDownIn = -1;  // the frame in which it was last pressed
};

class InputDevice {
public:
    static InputDevice Keyboard();
    static InputDevice Mouse();
    static InputDevice Gamepad();
    static InputDevice Controller(const std::string& hand);

    /// Returns the control with this name. Creates it if there is none.
    InputControl& Control(std::string_view name);

    /// Returns the control with this name, or null.
    InputControl* Find(std::string_view name);

    /// Whether the device matches a pattern such as "<Mouse>", "<Pointer>" or "*".
    bool IsMeantBy(std::string_view pattern) const;

    /// Returns all controls. Pointers to them stay valid when controls are added.
    std::deque<InputControl>& Controls() { return m_controls; }

private:
    explicit InputDevice(std::vector<std::string> kinds) : m_kinds(std::move(kinds)) {}
    void AddStick(const std::string& name);

    std::vector<std::string> m_kinds;
    std::deque<InputControl> m_controls;
};

/// Returns the name of a physical key, given by its USB usage number. Empty for keys that have no control.
std::string_view KeyName(std::uint16_t key);

/// The names of the mouse buttons' controls, in the order of `MouseButton`.
inline constexpr std::array<std::string_view, 5> MouseButtonNames{"leftButton", "rightButton", "middleButton",
                                                                  "backButton", "forwardButton"};

/// The names of the gamepad buttons' controls, in the order of `GamepadControl`, which begins with the buttons.
inline constexpr std::array<std::string_view, 14> PadButtonNames{
    "buttonSouth",     "buttonEast", "buttonWest", "buttonNorth", "leftShoulder", "rightShoulder", "leftStickPress",
    "rightStickPress", "start",      "select",     "dpad/up",     "dpad/down",    "dpad/left",     "dpad/right"};

}  // namespace Host
