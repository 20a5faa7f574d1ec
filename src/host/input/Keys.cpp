/*
 * Answers questions about keys from the keyboard's controls in `InputDevices`. It stores nothing
 * itself, so the answers change when the queued events are applied.
 */
#include "host/input/Keys.h"

#include "host/base/Errors.h"
#include "host/frame/Clock.h"
#include "host/input/InputDevices.h"

namespace Host::Keys {
namespace {

const InputControl& Key(std::string_view name) {
    // `Find` instead of `Control`, which would create a control for a misspelt name.
    const InputControl* const key = InputDevices::Running().Keyboard().Find(name == "Jump" ? "space" : name);
    if (!key) {
        throw ArgumentException(fmt::format("There is no key \"{}\".", name), "key");
    }
    return *key;
}

float Way(std::string_view back, std::string_view backArrow, std::string_view on, std::string_view onArrow) {
    // Two keys for the same direction count once: D with the right arrow gives 1, A with D gives
    // 0.
    return static_cast<float>(IsHeld(on) || IsHeld(onArrow)) - static_cast<float>(IsHeld(back) || IsHeld(backArrow));
}

}  // namespace

bool IsHeld(std::string_view key) {
    return Key(key).value.IsPressed();
}

bool WentDown(std::string_view key) {
    // Stays true for the whole frame, even if the key is up again.
    return Key(key).wentDownIn == Clock::FrameCount();
}

std::string Label(std::string_view key) {
    const InputControl* const control = InputDevices::Running().Keyboard().Find(key);
    if (!control || !control->label.empty()) {
        return control ? control->label : std::string();
    }
    // Works on a copy, as the control must keep its name: "leftArrow" is shown as "LEFTARROW".
    std::string name = control->name;
    std::ranges::transform(name, name.begin(), [](unsigned char each) { return std::toupper(each); });
    return name;
}

int LabelVersion() {
    return InputDevices::Running().KeyLabelVersion();
}

float Axis(std::string_view name) {
    if (name == "Horizontal") {
        return Way("a", "leftArrow", "d", "rightArrow");
    }
    if (name == "Vertical") {
        return Way("s", "downArrow", "w", "upArrow");
    }
    throw ArgumentException(fmt::format("There is no axis \"{}\".", name), "name");
}

}  // namespace Host::Keys
