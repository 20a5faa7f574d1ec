/*
 * Queues incoming device events and applies them once per frame in a fixed order. `Update` runs
 * the queued events through the `Take` overloads, hands over the mouse and wheel movement summed
 * from them, polls the headset, and at last tells the actions that the frame has passed. New
 * values go through `Change`, which notes fresh presses and informs the actions. Actions may come
 * and go while they are being informed, so entries are emptied during a walk and erased at the
 * start of the next update.
 */
#include "host/input/InputDevices.h"

#include "host/frame/Clock.h"
#include "host/frame/FrameLoop.h"
#include "host/headset/Headset.h"
#include "host/input/InputAction.h"

#include <fmt/format.h>

namespace Host {
namespace {

/// The control of whichever key shows this character.
std::string CharacterName(char32_t character) {
    // `Take` passes only characters from '!' to '~', so the cast to one byte loses nothing: 'w'
    // gives "#(w)".
    return fmt::format("#({})", static_cast<char>(character));
}

/// Sticks never come to rest quite in the middle.
constexpr float StickRest = 0.125f;

/// Does a text match a pattern in which each * stands for anything?
bool IsLike(std::string_view text, std::string_view pattern) {
    const auto star = pattern.find('*');
    if (star == std::string_view::npos) {
        return text == pattern;
    }
    // A text shorter than the part before the star fails here too, so `star` lies within the text
    // from here on.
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

InputDevices::InputDevices() : m_updating(FrameLoop::Running().Add(FrameSlot::Devices, [this] { Update(); })) {}

std::vector<InputControl*> InputDevices::Find(std::string_view path, const std::vector<std::string>* devices) {
    // Without a slash the whole path is the device pattern, and the control pattern stays empty,
    // which no named control matches.
    const auto slash = path.find('/');
    const std::string_view devicePattern = path.substr(0, slash);
    std::string control(slash == std::string_view::npos ? "" : path.substr(slash + 1));
    // Creating the control here lets a binding hold it before its key is first pressed. Lower case
    // makes "#(Z)" and "#(z)" the same control.
    if (control.starts_with("#(")) {
        std::ranges::transform(control, control.begin(), [](unsigned char c) { return std::tolower(c); });
        m_keyboard.Control(control);
    }

    std::vector<InputControl*> found;
    for (InputDevice* const device : m_devices) {
        // A null list admits every device, an empty list none.
        const bool isAdmitted = !devices || std::ranges::any_of(*devices, [device](const std::string& each) {
            return device->IsMeantBy(each);
        });
        if (!isAdmitted || !device->IsMeantBy(devicePattern)) {
            continue;
        }
        for (InputControl& each : device->Controls()) {
            // A usage in braces must match in full; stars have no meaning there.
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
    // An action may be removed while the list is being walked. Emptying its entry leaves the other
    // indices as they are.
    const auto found = std::ranges::find(m_actions, &action, &std::shared_ptr<InputAction>::get);
    if (found != m_actions.end()) {
        found->reset();  // its place goes when nobody walks the list
    }
}

/// Those that come meanwhile are left out.
template <class F>
void InputDevices::ForEachAction(F use) {
    const std::size_t count = m_actions.size();
    for (std::size_t i = 0; i < count; ++i) {
        // The copy keeps the action alive even if it is removed during its own call, and the index
        // stays right if the list grows and moves in memory.
        if (const auto action = m_actions[i]) {
            use(*action);
        }
    }
}

void InputDevices::Update() {
    std::erase(m_actions, nullptr);
    // The queue is emptied before the first event is applied, so an event received meanwhile waits
    // for the next frame and does not disturb the loop.
    for (const DeviceEvent& event : std::exchange(m_events, {})) {
        std::visit([this](const auto& each) { Take(each); }, event);
    }
    // Moves by (2, 0) and (3, 0) in one frame give a single delta of (5, 0). A frame without
    // movement brings the value back to 0.
    for (auto& [name, way] : {std::pair("delta", &m_mouseWay), std::pair("scroll", &m_wheelWay)}) {
        Change(m_mouse.Control(name), std::exchange(*way, glm::vec2(0)));
    }
    ReadHeadset();
    ForEachAction([](InputAction& action) { action.PassFrame(); });
}

void InputDevices::Change(InputControl& control, const InputValue& value) {
    // A repeated value is no news, except for a gathered control away from rest: a delta of (3, 0)
    // in two frames running means two movements.
    if (control.value == value && (!control.isGathered || value.IsAtRest())) {
        return;
    }
    // Must compare before the value is overwritten. The frame number outlasts the press, so a key
    // that goes down and up within one update still counts as pressed in that frame.
    if (value.IsPressed() && !control.value.IsPressed()) {
        control.wentDownIn = Clock::FrameCount();
    }
    control.value = value;
    ForEachAction([&control](InputAction& action) { action.Hear(control); });
}

void InputDevices::ChangeStick(InputDevice& device, const std::string& name, const glm::vec2& value) {
    // The rest zone is round and does not rescale what lies outside: (0.1, 0.05) becomes (0, 0),
    // but (0.1, 0.1), with a length of about 0.14, stays as it is.
    const glm::vec2 way = glm::length(value) < StickRest ? glm::vec2(0) : value;
    InputControl& stick = device.Control(name);
    if (stick.value == way) {
        return;
    }
    Change(stick, way);
    // Splits the stick into four controls that are never negative, so each can act as a button:
    // (-0.6, 0.8) gives up 0.8, left 0.6, and 0 for the other two.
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
    // A release must reach the control that was pressed. If a key went down as 'z' and its release
    // reports 'y', "#(z)" is let go. Repeated presses keep the first character too.
    const char32_t character = held == m_shownByHeldKeys.end() ? event.character : held->second;
    if (event.isDown) {
        m_shownByHeldKeys.try_emplace(event.key, character);
    } else {
        m_shownByHeldKeys.erase(event.key);
    }
    // Leaves out the space, control characters and everything beyond ASCII; such keys act by their
    // physical name alone.
    if (character > ' ' && character < 127) {
        Change(m_keyboard.Control(CharacterName(character)), value);
    }
}

void InputDevices::Take(const KeyLabelEvent& event) {
    if (const std::string_view name = KeyName(event.key); !name.empty()) {
        m_keyboard.Control(name).label = event.label;
        ++m_keyLabelVersion;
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
    // The first event of a pad creates its entry with all values at 0.
    m_pads[event.pad][static_cast<std::size_t>(event.control)] = event.value;
    ReadPads();
}

void InputDevices::Take(const GamepadRemovedEvent& event) {
    // Reading the rest again lets go of whatever this pad alone was holding.
    m_pads.erase(event.pad);
    ReadPads();
}

void InputDevices::Take(const FocusLostEvent&) {
    // Releases may not arrive while another window has the focus, so everything held is let go
    // here. A character left in the map would be used for the key's next press.
    m_shownByHeldKeys.clear();
    // Adding to a deque ends its iterators but not its references, hence the index and the size
    // read anew each time.
    for (std::size_t i = 0; i < m_keyboard.Controls().size(); ++i) {  // listeners may add controls
        Change(m_keyboard.Controls()[i], 0.0f);
    }
    for (const std::string_view button : MouseButtonNames) {
        Change(m_mouse.Control(button), 0.0f);
    }
}

/// Of several pads, the one that is furthest from rest counts for each control.
void InputDevices::ReadPads() {
    // The sign is kept: 0.3 and -0.8 give -0.8. With equal distances, the pad with the lower
    // number wins.
    PadValues all{};
    for (const auto& [pad, values] : m_pads) {
        std::ranges::transform(all, values, all.begin(),
                               [](float one, float other) { return std::abs(other) > std::abs(one) ? other : one; });
    }
    const auto read = [&all](GamepadControl control) { return all[static_cast<std::size_t>(control)]; };
    for (std::size_t i = 0; i < PadButtonNames.size(); ++i) {
        Change(m_gamepad.Control(PadButtonNames[i]), all[i]);
    }
    // Opposite directions cancel out: left and right together give 0, up alone gives (0, 1).
    Change(m_gamepad.Control("dpad"), glm::vec2(read(GamepadControl::DpadRight) - read(GamepadControl::DpadLeft),
                                                read(GamepadControl::DpadUp) - read(GamepadControl::DpadDown)));
    Change(m_gamepad.Control("leftTrigger"), read(GamepadControl::LeftTrigger));
    Change(m_gamepad.Control("rightTrigger"), read(GamepadControl::RightTrigger));
    ChangeStick(m_gamepad, "leftStick", {read(GamepadControl::LeftStickX), read(GamepadControl::LeftStickY)});
    ChangeStick(m_gamepad, "rightStick", {read(GamepadControl::RightStickX), read(GamepadControl::RightStickY)});
}

// The headset is asked in every frame instead of sending events; `Change` drops whatever is the
// same as before.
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
        // A hand that is not tracked keeps its last known pose.
        if (Headset::IsTracked(hand)) {
            Change(device.Control("devicePosition"), Headset::Grip(hand).position);
            Change(device.Control("deviceRotation"), Headset::Grip(hand).rotation);
        }
    }
}

}  // namespace Host
