// Keyboard, mouse, gamepads and the headset's controllers, as devices with named controls. The window hands over what
// happened, which takes effect in the next early step, one event after the other:
//
//     Host::InputDevices::Running().Receive(Host::KeyEvent{.key = 26, .character = 'w', .isDown = true});
//
// Others ask for keys by `Keys`, or by the actions of an `ActionSheet`.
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

    /// The controls that a binding's path means, on all devices or on those of a list: "<Keyboard>/w", "*/{Submit}",
    /// "<Keyboard>/#(Z)" for the key that shows Z.
    std::vector<InputControl*> Find(std::string_view path, const std::vector<std::string>* devices = nullptr);

    InputDevice& Keyboard() { return m_keyboard; }

    /// Tells an action of every change, until it is removed.
    void Add(std::shared_ptr<InputAction> action);

    void Remove(const InputAction& action);

private:
    using PadValues = std::array<float, GamepadControlCount>;

    void Update();
    void ReadHeadset();
    void ReadPads();

    void Take(const KeyEvent& event);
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
    InputDevice m_mouse = InputDevice::Mouse();
    InputDevice m_gamepad = InputDevice::Gamepad();  // all pads as one
    InputDevice m_leftHand = InputDevice::Controller("{LeftHand}");
    InputDevice m_rightHand = InputDevice::Controller("{RightHand}");
    std::array<InputDevice*, 5> m_devices{&m_keyboard, &m_mouse, &m_gamepad, &m_leftHand, &m_rightHand};

    std::vector<DeviceEvent> m_events;
    std::map<std::uint16_t, char32_t> m_shownByHeldKeys;  // the character that each showed when it went down
    std::map<int, PadValues> m_pads;
    glm::vec2 m_mouseWay{0, 0};  // in this frame
    glm::vec2 m_wheelWay{0, 0};

    std::vector<std::shared_ptr<InputAction>> m_actions;  // with gaps for those removed in this frame
    Subscription m_updating;
};

}  // namespace Host
