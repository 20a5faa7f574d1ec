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

/// One thing on a device that can be read.
struct InputControl {
    std::string name;         // "leftStick/up"
    std::string usage;        // what it serves for on any device, such as "Submit"; mostly empty
    bool isGathered = false;  // counts anew in each frame, such as the way of the mouse
    InputValue value{};
    std::int64_t wentDownIn = -1;  // the frame in which it was last pressed
};

class InputDevice {
public:
    static InputDevice Keyboard();
    static InputDevice Mouse();
    static InputDevice Gamepad();
    static InputDevice Controller(const std::string& hand);

    /// The control by that name, which is added when it is new.
    InputControl& Control(std::string_view name);

    /// Null when there is none.
    InputControl* Find(std::string_view name);

    /// Is it one of those that "<Mouse>", "<Pointer>" or "*" means?
    bool IsMeantBy(std::string_view pattern) const;

    /// Others may keep pointers to controls.
    std::deque<InputControl>& Controls() { return m_controls; }

private:
    explicit InputDevice(std::vector<std::string> kinds) : m_kinds(std::move(kinds)) {}
    void AddStick(const std::string& name);

    std::vector<std::string> m_kinds;
    std::deque<InputControl> m_controls;
};

/// The name of the key at a place on the board, given by its USB usage number. Empty for keys that have no control.
std::string_view KeyName(std::uint16_t key);

/// The controls of the mouse's buttons, in the order of `MouseButton`.
inline constexpr std::array<std::string_view, 5> MouseButtonNames{"leftButton", "rightButton", "middleButton",
                                                                  "backButton", "forwardButton"};

/// The controls of a pad's buttons, in the order in which `GamepadControl` begins.
inline constexpr std::array<std::string_view, 14> PadButtonNames{
    "buttonSouth",     "buttonEast", "buttonWest", "buttonNorth", "leftShoulder", "rightShoulder", "leftStickPress",
    "rightStickPress", "start",      "select",     "dpad/up",     "dpad/down",    "dpad/left",     "dpad/right"};

}  // namespace Host
