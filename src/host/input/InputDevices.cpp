#include "host/input/InputDevices.h"

#include "host/base/Errors.h"
#include "host/frame/Clock.h"
#include "host/frame/FrameLoop.h"
#include "host/headset/Headset.h"
#include "host/input/InputAction.h"

#include <fmt/format.h>

namespace Host {
namespace {

InputDevices* s_current = nullptr;

/// The names of the keys by their places on the board, from the first to the last number of each block.
struct KeyBlock {
    std::uint16_t first;
    std::vector<std::string_view> names;
};
const std::vector<KeyBlock>& KeyBlocks() {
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

/// Empty for keys that no binding can name.
std::string_view KeyName(std::uint16_t key) {
    for (const KeyBlock& block : KeyBlocks()) {
        if (key >= block.first && key < block.first + block.names.size()) {
            return block.names[static_cast<std::size_t>(key - block.first)];
        }
    }
    return {};
}

/// The control of whichever key shows this character.
std::string CharacterName(char32_t character) {
    return fmt::format("#({})", static_cast<char>(character));
}

constexpr std::array<std::string_view, 5> MouseButtonNames{"leftButton", "rightButton", "middleButton", "backButton",
                                                           "forwardButton"};

constexpr std::array<std::string_view, 14> PadButtonNames{
    "buttonSouth",     "buttonEast", "buttonWest", "buttonNorth", "leftShoulder", "rightShoulder", "leftStickPress",
    "rightStickPress", "start",      "select",     "dpad/up",     "dpad/down",    "dpad/left",     "dpad/right"};

/// Sticks never come to rest quite in the middle.
constexpr float StickRest = 0.125f;

void AddStick(InputDevice& device, const std::string& name) {
    for (const char* const part : {"", "/up", "/down", "/left", "/right"}) {
        device.Control(name + part);
    }
}

void AddHand(InputDevice& device) {
    for (const char* const name :
         {"trigger", "grip", "primaryButton", "secondaryButton", "menu", "devicePosition", "deviceRotation"}) {
        device.Control(name);
    }
    AddStick(device, "thumbstick");
    device.Control("trigger").usage = "PrimaryAction";
}

/// Does a text match a pattern in which each * stands for anything?
bool IsLike(std::string_view text, std::string_view pattern) {
    const auto star = pattern.find('*');
    if (star == std::string_view::npos) {
        return text == pattern;
    }
    if (text.substr(0, star) != pattern.substr(0, star)) {
        return false;
    }
    for (std::size_t skipped = star; skipped <= text.size(); ++skipped) {
        if (IsLike(text.substr(skipped), pattern.substr(star + 1))) {
            return true;
        }
    }
    return false;
}

}  // namespace

InputControl& InputDevice::Control(std::string_view name) {
    InputControl* const known = Find(name);
    return known ? *known : m_controls.emplace_back(InputControl{.name = std::string(name), .usage = {}});
}

InputControl* InputDevice::Find(std::string_view name) {
    const auto found = std::ranges::find(m_controls, name, &InputControl::name);
    return found == m_controls.end() ? nullptr : &*found;
}

bool InputDevice::IsMeantBy(std::string_view pattern) const {
    return pattern == "*" ||
           std::ranges::any_of(m_kinds, [pattern](const std::string& kind) { return kind == pattern; });
}

InputDevices::InputDevices()
    : m_keyboard({"<Keyboard>"}),
      m_mouse({"<Mouse>", "<Pointer>"}),
      m_gamepad({"<Gamepad>"}),
      m_leftHand({"<XRController>", "<XRController>{LeftHand}"}),
      m_rightHand({"<XRController>", "<XRController>{RightHand}"}) {
    if (s_current) {
        throw InvalidOperationException("There are input devices already.");
    }
    for (const KeyBlock& block : KeyBlocks()) {
        std::ranges::for_each(block.names, [this](std::string_view name) { m_keyboard.Control(name); });
    }
    m_keyboard.Control("enter").usage = "Submit";
    m_keyboard.Control("escape").usage = "Cancel";

    std::ranges::for_each(MouseButtonNames, [this](std::string_view name) { m_mouse.Control(name); });
    m_mouse.Control("position");
    m_mouse.Control("delta").isGathered = true;
    m_mouse.Control("scroll").isGathered = true;

    std::ranges::for_each(PadButtonNames, [this](std::string_view name) { m_gamepad.Control(name); });
    m_gamepad.Control("buttonSouth").usage = "Submit";
    m_gamepad.Control("buttonEast").usage = "Cancel";
    m_gamepad.Control("leftTrigger");
    m_gamepad.Control("rightTrigger");
    m_gamepad.Control("dpad");
    AddStick(m_gamepad, "leftStick");
    AddStick(m_gamepad, "rightStick");

    AddHand(m_leftHand);
    AddHand(m_rightHand);

    m_updating = FrameLoop::Current().Add(FrameSlot::Devices, [this] { Update(); });
    s_current = this;
}

InputDevices::~InputDevices() {
    s_current = nullptr;
}

InputDevices& InputDevices::Current() {
    if (!s_current) {
        throw InvalidOperationException("There are no input devices.");
    }
    return *s_current;
}

std::vector<InputControl*> InputDevices::Find(std::string_view path, const std::vector<std::string>* devices) {
    const auto slash = path.find('/');
    const std::string_view devicePattern = path.substr(0, slash);
    const std::string_view control = slash == std::string_view::npos ? std::string_view() : path.substr(slash + 1);
    if (control.starts_with("#(")) {
        std::string name(control);
        std::ranges::transform(name, name.begin(), [](unsigned char c) { return std::tolower(c); });
        return {&m_keyboard.Control(name)};
    }

    std::vector<InputControl*> found;
    for (InputDevice* const device : m_devices) {
        const bool isAdmitted = !devices || std::ranges::any_of(*devices, [device](const std::string& each) {
            return device->IsMeantBy(each);
        });
        if (!isAdmitted || !device->IsMeantBy(devicePattern)) {
            continue;
        }
        for (InputControl& each : device->Controls()) {
            const bool isMeant =
                control.starts_with('{') ? control == fmt::format("{{{}}}", each.usage) : IsLike(each.name, control);
            if (isMeant) {
                found.push_back(&each);
            }
        }
    }
    return found;
}

void InputDevices::Add(std::shared_ptr<InputAction> action) {
    m_actions.push_back(std::move(action));
}

void InputDevices::Remove(const InputAction& action) {
    if (s_current) {
        const auto found = std::ranges::find(s_current->m_actions, &action, &std::shared_ptr<InputAction>::get);
        if (found != s_current->m_actions.end()) {
            found->reset();  // its place goes when nobody walks the list
        }
    }
}

/// Those that come meanwhile are left out.
template <class F>
void InputDevices::ForEachAction(F use) {
    const std::size_t count = m_actions.size();
    for (std::size_t i = 0; i < count; ++i) {
        if (const auto action = m_actions[i]) {
            use(*action);
        }
    }
}

void InputDevices::Update() {
    std::erase(m_actions, nullptr);
    for (const DeviceEvent& event : std::exchange(m_events, {})) {
        std::visit([this](const auto& each) { Take(each); }, event);
    }
    for (auto& [name, way] : {std::pair("delta", &m_mouseWay), std::pair("scroll", &m_wheelWay)}) {
        Change(m_mouse.Control(name), std::exchange(*way, glm::vec2(0)));
    }
    ReadHeadset();
    ForEachAction([](InputAction& action) { action.PassFrame(); });
}

void InputDevices::Change(InputControl& control, const InputValue& value) {
    if (control.value == value && (!control.isGathered || value.IsAtRest())) {
        return;
    }
    if (value.IsPressed() && !control.value.IsPressed()) {
        control.wentDownIn = Clock::FrameCount();
    }
    control.value = value;
    ForEachAction([&control](InputAction& action) { action.Hear(control); });
}

void InputDevices::ChangeStick(InputDevice& device, const std::string& name, const glm::vec2& value) {
    const glm::vec2 way = glm::length(value) < StickRest ? glm::vec2(0) : value;
    InputControl& stick = device.Control(name);
    if (stick.value == way) {
        return;
    }
    Change(stick, way);
    Change(device.Control(name + "/up"), std::max(way.y, 0.0f));
    Change(device.Control(name + "/down"), std::max(-way.y, 0.0f));
    Change(device.Control(name + "/left"), std::max(-way.x, 0.0f));
    Change(device.Control(name + "/right"), std::max(way.x, 0.0f));
}

void InputDevices::Take(const KeyEvent& event) {
    const InputValue value = event.isDown ? 1.0f : 0.0f;
    if (const std::string_view name = KeyName(event.key); !name.empty()) {
        Change(m_keyboard.Control(name), value);
    }
    // The layout may change while a key is down.
    const auto held = m_shownByHeldKeys.find(event.key);
    const char32_t character = held == m_shownByHeldKeys.end() ? event.character : held->second;
    if (event.isDown) {
        m_shownByHeldKeys.try_emplace(event.key, character);
    } else {
        m_shownByHeldKeys.erase(event.key);
    }
    if (character > ' ' && character < 127) {
        Change(m_keyboard.Control(CharacterName(character)), value);
    }
}

void InputDevices::Take(const MouseButtonEvent& event) {
    Change(m_mouse.Control(MouseButtonNames[static_cast<std::size_t>(event.button)]), event.isDown ? 1.0f : 0.0f);
}

void InputDevices::Take(const MouseMoveEvent& event) {
    m_mouseWay += event.delta;
    Change(m_mouse.Control("position"), event.position);
}

void InputDevices::Take(const MouseWheelEvent& event) {
    m_wheelWay += event.notches;
}

void InputDevices::Take(const GamepadEvent& event) {
    m_pads[event.pad][static_cast<std::size_t>(event.control)] = event.value;
    ReadPads();
}

void InputDevices::Take(const GamepadRemovedEvent& event) {
    m_pads.erase(event.pad);
    ReadPads();
}

void InputDevices::Take(const FocusLostEvent&) {
    m_shownByHeldKeys.clear();
    for (InputControl& control : m_keyboard.Controls()) {
        Change(control, 0.0f);
    }
    for (const std::string_view button : MouseButtonNames) {
        Change(m_mouse.Control(button), 0.0f);
    }
}

/// Of several pads, the one that is furthest from rest counts for each control.
void InputDevices::ReadPads() {
    PadValues all{};
    for (const auto& [pad, values] : m_pads) {
        std::ranges::transform(all, values, all.begin(),
                               [](float one, float other) { return std::abs(other) > std::abs(one) ? other : one; });
    }
    const auto read = [&all](GamepadControl control) { return all[static_cast<std::size_t>(control)]; };
    for (std::size_t i = 0; i < PadButtonNames.size(); ++i) {
        Change(m_gamepad.Control(PadButtonNames[i]), all[i]);
    }
    Change(m_gamepad.Control("dpad"), glm::vec2(read(GamepadControl::DpadRight) - read(GamepadControl::DpadLeft),
                                                read(GamepadControl::DpadUp) - read(GamepadControl::DpadDown)));
    Change(m_gamepad.Control("leftTrigger"), read(GamepadControl::LeftTrigger));
    Change(m_gamepad.Control("rightTrigger"), read(GamepadControl::RightTrigger));
    ChangeStick(m_gamepad, "leftStick", {read(GamepadControl::LeftStickX), read(GamepadControl::LeftStickY)});
    ChangeStick(m_gamepad, "rightStick", {read(GamepadControl::RightStickX), read(GamepadControl::RightStickY)});
}

void InputDevices::ReadHeadset() {
    for (const Hand hand : {Hand::Left, Hand::Right}) {
        InputDevice& device = hand == Hand::Left ? m_leftHand : m_rightHand;
        const auto held = [hand](HandControl control) { return Headset::IsHeld(hand, control) ? 1.0f : 0.0f; };
        Change(device.Control("trigger"), Headset::TriggerValue(hand));
        Change(device.Control("grip"), Headset::GripValue(hand));
        Change(device.Control("primaryButton"), held(HandControl::PrimaryButton));
        Change(device.Control("secondaryButton"), held(HandControl::SecondaryButton));
        Change(device.Control("menu"), held(HandControl::Menu));
        ChangeStick(device, "thumbstick", Headset::Stick(hand));
        if (Headset::IsTracked(hand)) {
            Change(device.Control("devicePosition"), Headset::Grip(hand).position);
            Change(device.Control("deviceRotation"), Headset::Grip(hand).rotation);
        }
    }
}

}  // namespace Host
