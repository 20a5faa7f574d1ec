/*
 * Translates SDL's events into the input module's own, without keeping any state. ToDeviceEvent()
 * chooses a converter by the event's type and returns nothing for what the input does not use. On
 * the way, vertical directions are turned so that up is positive, and keys are told by their
 * position on the keyboard. ReadKeyLabels() works apart from the events: it asks SDL what the
 * current layout prints on those same positions.
 */
#include "host/device/WindowEvents.h"

#include <SDL_events.h>
#include <fmt/format.h>

#include <algorithm>

namespace Host {
namespace {

KeyEvent ToKey(const SDL_KeyboardEvent& event) {
    // Keys without a character have numbers with this bit.
    const auto symbol = event.keysym.sym;
    // The letter A gives 97, while F1 has the bit and gives 0. Escape and Return have no such bit,
    // and pass as the control characters 27 and 13.
    const bool isPrinted = symbol > 0 && (symbol & SDLK_SCANCODE_MASK) == 0;
    return {.key = static_cast<std::uint16_t>(event.keysym.scancode),  // these are the USB usage numbers
            .character = isPrinted ? static_cast<char32_t>(symbol) : 0,
            .isDown = event.state == SDL_PRESSED};
}

std::optional<DeviceEvent> ToMouseButton(const SDL_MouseButtonEvent& event) {
    const auto button = [&]() -> std::optional<MouseButton> {
        switch (event.button) {
            case SDL_BUTTON_LEFT:
                return MouseButton::Left;
            case SDL_BUTTON_RIGHT:
                return MouseButton::Right;
            case SDL_BUTTON_MIDDLE:
                return MouseButton::Middle;
            case SDL_BUTTON_X1:
                return MouseButton::Back;
            case SDL_BUTTON_X2:
                return MouseButton::Forward;
            default:
                return {};
        }
    }();
    // Mice may have more buttons than these five; the others are dropped.
    if (!button) {
        return {};
    }
    return MouseButtonEvent{*button, event.state == SDL_PRESSED};
}

// Takes the height in pixels, but the event in units of the window system. With a height of 1080
// and a density of 2, y = 100 becomes row 200 from the top and 879 from the bottom. The relative
// movement is not scaled, only turned upward.
MouseMoveEvent ToMouseMove(const SDL_MouseMotionEvent& event, int windowHeight, const glm::vec2& density) {
    const glm::ivec2 pixel(glm::vec2(event.x, event.y) * density);
    return {{pixel.x, windowHeight - 1 - pixel.y}, {event.xrel, -event.yrel}};
}

MouseWheelEvent ToWheel(const SDL_MouseWheelEvent& event) {
    // A flipped wheel reports the opposite signs, which this undoes.
    const float sign = event.direction == SDL_MOUSEWHEEL_FLIPPED ? -1.0f : 1.0f;
    return {{event.preciseX * sign, event.preciseY * sign}};
}

std::optional<DeviceEvent> ToPadButton(const SDL_ControllerButtonEvent& event) {
    // In the order of SDL's button numbers, so an entry must not be left out. The second Select
    // only fills the place of the maker's button, which is refused below together with numbers
    // past the end.
    static constexpr GamepadControl Controls[] = {
        GamepadControl::ButtonSouth,  GamepadControl::ButtonEast,     GamepadControl::ButtonWest,
        GamepadControl::ButtonNorth,  GamepadControl::Select,         GamepadControl::Select,  // the maker's own button
        GamepadControl::Start,        GamepadControl::LeftStickPress, GamepadControl::RightStickPress,
        GamepadControl::LeftShoulder, GamepadControl::RightShoulder,  GamepadControl::DpadUp,
        GamepadControl::DpadDown,     GamepadControl::DpadLeft,       GamepadControl::DpadRight,
    };
    if (event.button >= std::size(Controls) || event.button == SDL_CONTROLLER_BUTTON_GUIDE) {
        return {};
    }
    return GamepadEvent{event.which, Controls[event.button], event.state == SDL_PRESSED ? 1.0f : 0.0f};
}

std::optional<DeviceEvent> ToPadAxis(const SDL_ControllerAxisEvent& event) {
    static constexpr GamepadControl Controls[] = {
        GamepadControl::LeftStickX,  GamepadControl::LeftStickY,  GamepadControl::RightStickX,
        GamepadControl::RightStickY, GamepadControl::LeftTrigger, GamepadControl::RightTrigger,
    };
    if (event.axis >= std::size(Controls)) {
        return {};
    }
    // SDL counts a stick's vertical axis downward.
    const bool isUpward = event.axis == SDL_CONTROLLER_AXIS_LEFTY || event.axis == SDL_CONTROLLER_AXIS_RIGHTY;
    // The lowest value, -32768, divided by 32767 lies just below -1, hence the limit.
    const float value = std::max(static_cast<float>(event.value) / SDL_JOYSTICK_AXIS_MAX, -1.0f);
    return GamepadEvent{event.which, Controls[event.axis], isUpward ? -value : value};
}

/// Whether a letter is one of the Latin alphabet, perhaps with an accent.
bool IsLatin(SDL_Keycode symbol) {
    constexpr SDL_Keycode FirstAccented = 0xC0;
    constexpr SDL_Keycode LastAccented = 0x24F;
    return (symbol >= 'a' && symbol <= 'z') || (symbol >= FirstAccented && symbol <= LastAccented);
}

}  // namespace

// Goes through the positions from A to the slash, which include digits and punctuation. On a
// German layout, the position of Y gets the label "Z", and a comma gets "[,]". Space, Return and
// letters of other scripts get no label.
std::vector<KeyLabelEvent> ReadKeyLabels() {
    std::vector<KeyLabelEvent> labels;
    for (std::uint16_t key = SDL_SCANCODE_A; key <= SDL_SCANCODE_SLASH; ++key) {
        const SDL_Keycode symbol = SDL_GetKeyFromScancode(static_cast<SDL_Scancode>(key));
        // Copied at once, since SDL only keeps the name until the next call.
        const std::string name = SDL_GetKeyName(symbol);
        if (IsLatin(symbol) || (symbol >= '0' && symbol <= '9')) {
            labels.push_back({key, name});
        } else if (symbol > ' ' && symbol < 0x7F) {
            labels.push_back({key, fmt::format("[{}]", name)});  // a mere comma would be overlooked in a text
        }
    }
    return labels;
}

std::optional<DeviceEvent> ToDeviceEvent(const SDL_Event& event, int windowHeight, const glm::vec2& density) {
    switch (event.type) {
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            // A key that is held down counts as one press, so SDL's repetitions are dropped.
            return event.key.repeat ? std::nullopt : std::optional<DeviceEvent>(ToKey(event.key));
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            return ToMouseButton(event.button);
        case SDL_MOUSEMOTION:
            return ToMouseMove(event.motion, windowHeight, density);
        case SDL_MOUSEWHEEL:
            return ToWheel(event.wheel);
        case SDL_CONTROLLERBUTTONDOWN:
        case SDL_CONTROLLERBUTTONUP:
            return ToPadButton(event.cbutton);
        case SDL_CONTROLLERAXISMOTION:
            return ToPadAxis(event.caxis);
        case SDL_CONTROLLERDEVICEREMOVED:
            // Here SDL gives the same instance number as in button and axis events. When a gamepad
            // is added it gives an index instead, and that event yields nothing.
            return GamepadRemovedEvent{event.cdevice.which};
        case SDL_WINDOWEVENT:
            return event.window.event == SDL_WINDOWEVENT_FOCUS_LOST ? std::optional<DeviceEvent>(FocusLostEvent())
                                                                    : std::nullopt;
        default:
            return {};
    }
}

}  // namespace Host
