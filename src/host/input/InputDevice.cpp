/*
 * Describes the controls that each sort of device offers, and names keyboard keys by their number.
 * The factory functions build a device from its kinds, the first parts of binding paths, and fill
 * it through `Control`, which finds or adds a control by name. Bindings are later matched by kind
 * with `IsMeantBy` and by name with `Find`.
 */
#include "host/input/InputDevice.h"

#include <algorithm>

namespace Host {
namespace {

/// The names of the keys by their places on the board, from the first to the last number of each block.
struct KeyBlock {
    std::uint16_t first;
    std::vector<std::string_view> names;
};
const std::vector<KeyBlock>& KeyBlocks() {
    // The position in a list is the key number minus `first`, so inserting or removing a name
    // shifts all that follow in its block. The names are views of string literals and stay valid.
    static const std::vector<KeyBlock> blocks{
        {4, {"a", "b", "c", "d", "e", "f", "g", "h", "i", "j", "k", "l", "m",
             "n", "o", "p", "q", "r", "s", "t", "u", "v", "w", "x", "y", "z"}},
        {30, {"1", "2", "3", "4", "5", "6", "7", "8", "9", "0"}},
        {40, {"enter", "escape", "backspace", "tab", "space", "minus", "equals", "leftBracket", "rightBracket"}},
        {49, {"backslash", "backslash", "semicolon", "quote", "backquote", "comma", "period", "slash", "capsLock"}},
        {58, {"f1", "f2", "f3", "f4", "f5", "f6", "f7", "f8", "f9", "f10", "f11", "f12"}},
        {70, {"printScreen", "scrollLock", "pause", "insert", "home", "pageUp", "delete", "end", "pageDown"}},
        {79, {"rightArrow", "leftArrow", "downArrow", "upArrow", "numLock"}},
        {84, {"numpadDivide", "numpadMultiply", "numpadMinus", "numpadPlus", "numpadEnter"}},
        {89, {"numpad1", "numpad2", "numpad3", "numpad4", "numpad5", "numpad6", "numpad7", "numpad8", "numpad9"}},
        {98, {"numpad0", "numpadPeriod", "oem1", "contextMenu"}},
        {224, {"leftCtrl", "leftShift", "leftAlt", "leftMeta", "rightCtrl", "rightShift", "rightAlt", "rightMeta"}},
    };
    return blocks;
}

}  // namespace

std::string_view KeyName(std::uint16_t key) {
    for (const KeyBlock& block : KeyBlocks()) {
        // Key 20 lies in the block that starts at 4, and its entry 16 is "q". Numbers between
        // blocks, such as 102 to 223, have no name and give an empty view.
        if (key >= block.first && key < block.first + block.names.size()) {
            return block.names[static_cast<std::size_t>(key - block.first)];
        }
    }
    return {};
}

InputDevice InputDevice::Keyboard() {
    InputDevice device({"<Keyboard>"});
    for (const KeyBlock& block : KeyBlocks()) {
        // "backslash" stands in the table twice, for keys 49 and 50. `Control` returns the
        // existing entry the second time, so both keys share one control.
        std::ranges::for_each(block.names, [&](std::string_view name) { device.Control(name); });
    }
    device.Control("enter").usage = "Submit";
    device.Control("escape").usage = "Cancel";
    return device;
}

InputDevice InputDevice::Mouse() {
    InputDevice device({"<Mouse>", "<Pointer>"});
    std::ranges::for_each(MouseButtonNames, [&](std::string_view name) { device.Control(name); });
    device.Control("position");
    // Marks movement rather than a state: `InputAction` then performs a `Value` action at each
    // report, even if the value repeats.
    device.Control("delta").isGathered = true;
    device.Control("scroll").isGathered = true;
    return device;
}

InputDevice InputDevice::Gamepad() {
    InputDevice device({"<Gamepad>"});
    std::ranges::for_each(PadButtonNames, [&](std::string_view name) { device.Control(name); });
    device.Control("buttonSouth").usage = "Submit";
    device.Control("buttonEast").usage = "Cancel";
    device.Control("leftTrigger");
    device.Control("rightTrigger");
    device.Control("dpad");
    device.AddStick("leftStick");
    device.AddStick("rightStick");
    return device;
}

InputDevice InputDevice::Controller(const std::string& hand) {
    // Has two kinds, so a path can mean controllers of either hand or, with `hand` appended, just
    // this one.
    InputDevice device({"<XRController>", "<XRController>" + hand});
    for (const char* const name :
         {"trigger", "grip", "primaryButton", "secondaryButton", "menu", "devicePosition", "deviceRotation"}) {
        device.Control(name);
    }
    device.Control("trigger").usage = "PrimaryAction";
    device.AddStick("thumbstick");
    return device;
}

void InputDevice::AddStick(const std::string& name) {
    // The empty part adds the stick itself, so "leftStick" yields five controls, from "leftStick"
    // to "leftStick/right".
    for (const char* const part : {"", "/up", "/down", "/left", "/right"}) {
        Control(name + part);
    }
}

InputControl& InputDevice::Control(std::string_view name) {
    // Since a missing name is added, a misspelled one in the factories creates a new control
    // instead of failing.
    InputControl* const known = Find(name);
    return known ? *known : m_controls.emplace_back(InputControl{.name = std::string(name), .usage = {}, .label = {}});
}

InputControl* InputDevice::Find(std::string_view name) {
    // Names must match exactly, including upper and lower case.
    const auto found = std::ranges::find(m_controls, name, &InputControl::name);
    return found == m_controls.end() ? nullptr : &*found;
}

bool InputDevice::IsMeantBy(std::string_view pattern) const {
    // Apart from "*", a pattern must equal a whole kind, brackets included: "<Pointer>" means the
    // mouse, "Pointer" means nothing.
    return pattern == "*" ||
           std::ranges::any_of(m_kinds, [pattern](const std::string& kind) { return kind == pattern; });
}

}  // namespace Host
