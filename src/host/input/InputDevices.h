// Keyboard, mouse, gamepads and the headset's controllers, as devices with named controls. The window sends the events,
// which are applied one after the other at the beginning of the next frame:
//
//     Host::InputDevices::Running().Receive(Host::KeyEvent{.key = 26, .character = 'w', .isDown = true});
//
// Game code does not use this class: it reads keys by `Keys`, or by the actions of an `ActionSheet`.
#pragma once

#include "host/base/HostPart.h"
#include "host/frame/Subscription.h"
#include "host/input/DeviceEvents.h"
#include "host/input/InputDevice.h"

#include <array>
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace Host {

class InputAction;

class InputDevices : public HostPart<InputDevices> {
public:
    InputDevices();

    void Receive(const DeviceEvent& event) { m_events.push_back(event); }

    /// Returns the controls that match a binding's path, on all devices or only on the listed ones. Examples:
    /// "<Keyboard>/w", "*/{Submit}", and "<Keyboard>/#(Z)" for the key that shows Z in the current layout.
    std::vector<InputControl*> Find(std::string_view path, const std::vector<std::string>* devices = nullptr);

    InputDevice& Keyboard() { return m_keyboard; }
    int KeyLabelVersion() const { return m_keyLabelVersion; }

    /// Sends every change of a control to the action, until it is removed.
    void Add(std::shared_ptr<InputAction> action);

    void Remove(const InputAction& action);

private:
    using PadValues = std::array<float, GamepadControlCount>;

    void Update();
    void ReadHeadset();
    void ReadPads();

    void Take(const KeyEvent& event);
    void Take(const KeyLabelEvent& event);
    void Take(const MouseButtonEvent& event);
    void Take(const MouseMoveEvent& event);
    void Take(const MouseWheelEvent& event);
    void Take(const GamepadEvent& event);
    void Take(const GamepadRemovedEvent& event);
    void Take(const FocusLostEvent& event);

    void Change(InputControl& control, const InputValue& value);
    void ChangeStick(InputDevice& device, const std::string& name, const glm::vec2& value);

    template <class F>
    void ForEachAction(F use);

    InputDevice m_keyboard = InputDevice::Keyboard();
    int m_keyLabelVersion = 0;
    InputDevice m_mouse = InputDevice::Mouse();
    InputDevice m_gamepad = InputDevice::Gamepad();  // all gamepads combined
    InputDevice m_leftHand = InputDevice::Controller("{LeftHand}");
    InputDevice m_rightHand = InputDevice::Controller("{RightHand}");
    std::array<InputDevice*, 5> m_devices{&m_keyboard, &m_mouse, &m_gamepad, &m_leftHand, &m_rightHand};

    std::vector<DeviceEvent> m_events;
    std::map<std::uint16_t, char32_t> m_shownByHeldKeys;  // the character of each key when it was pressed
    std::map<int, PadValues> m_pads;
    glm::vec2 m_mouseWay{0, 0};  // the movement in this frame
    glm::vec2 m_wheelWay{0, 0};

    std::vector<std::shared_ptr<InputAction>> m_actions;  // null for those removed in this frame
    Subscription m_updating;
};

}  // namespace Host
