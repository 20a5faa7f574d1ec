/*
 * Turns changes of controls into started, performed and cancelled events. Enabling an action
 * resolves its bindings into sources, one for each plain binding or composite, and then registers
 * it with the running devices. A change enters through `Hear`, which picks a source, and `Take`
 * compares that source's value with the stored one to decide which event follows. `PassFrame` adds
 * what depends on time: the initial check and the end of a hold.
 */
#include "host/input/InputAction.h"

#include "host/base/Errors.h"
#include "host/base/Guarded.h"
#include "host/frame/Clock.h"
#include "host/input/InputDevices.h"

#include <ranges>

namespace Host {

class InputAction::Source {
public:
    explicit Source(float holdSeconds, bool isComposite) : holdSeconds(holdSeconds), m_isComposite(isComposite) {}

    const float holdSeconds;

    /// `isIgnored`: what was held before the action was enabled says nothing until it changes.
    void Add(std::size_t direction, InputControl* control, bool isIgnored) {
        m_inputs[direction].push_back({control, isIgnored});
    }

    /// Does this control count here? A button is heeded again once it was released, anything else when it changes.
    bool Hear(const InputControl& control, bool isButton) {
        bool isMine = false;
        // No early exit, because one control may be bound to several directions and each entry has
        // its own flag. The flag is only ever cleared here, not set again.
        for (auto& input : m_inputs | std::views::join) {
            if (input.control == &control) {
                isMine = true;
                input.isIgnored = input.isIgnored && isButton && control.value.IsPressed();
            }
        }
        return isMine;
    }

    InputValue Value() const {
        if (!m_isComposite) {
            return StrongestOf(0);
        }
        const auto strength = [this](std::size_t direction) { return StrongestOf(direction).Strength(); };
        // Opposite directions cancel out. Up and right at strength 1 give (1, 1) with length 1.41,
        // scaled to about (0.71, 0.71). The divisor is at least 1, so (0, 0.5) stays as it is and
        // a zero vector causes no division by zero.
        const glm::vec2 way(strength(Right) - strength(Left), strength(Up) - strength(Down));
        return way / std::max(1.0f, glm::length(way));
    }

    enum Direction : std::size_t { Up, Down, Left, Right, Count };

    /// Of a part; `Count` when its name is none.
    static std::size_t DirectionOf(const InputBinding& part) {
        static constexpr std::array<std::string_view, Count> Names{"up", "down", "left", "right"};
        // For an unknown name the search stops past the last entry, at index 4, which is `Count`.
        return static_cast<std::size_t>(std::ranges::find(Names, part.name) - Names.begin());
    }

private:
    struct Input {
        const InputControl* control;
        bool isIgnored;
    };

    InputValue StrongestOf(std::size_t direction) const {
        InputValue strongest;
        for (const Input& input : m_inputs[direction]) {
            if (!input.isIgnored && input.control->value.Strength() > strongest.Strength()) {
                strongest = input.control->value;
            }
        }
        return strongest;
    }

    std::array<std::vector<Input>, Count> m_inputs;  // without directions, all in the first
    bool m_isComposite;
};

bool InputBinding::IsIn(std::string_view group) const {
    // Compares whole names: "Keyboard&Mouse;Gamepad" contains "Gamepad" but not "Mouse".
    return std::ranges::any_of(groups | std::views::split(';'),
                               [group](const auto& each) { return std::string_view(each) == group; });
}

InputAction::InputAction(Settings settings, std::vector<InputBinding> bindings,
                         std::shared_ptr<const BindingFilter> filter)
    : m_settings(std::move(settings)), m_bindings(std::move(bindings)), m_filter(std::move(filter)) {
    CheckComposites();
}

InputAction::InputAction(std::string name, std::string path, ActionType type)
    : InputAction({.name = std::move(name), .id = "", .type = type},
                  {{.action = "", .name = "", .path = std::move(path), .groups = ""}},
                  std::make_shared<BindingFilter>()) {}

InputAction::~InputAction() = default;

void InputAction::CheckComposites() const {
    // Parts must follow their composite directly; a plain binding in between ends it.
    // `FindSources` relies on this when it adds parts to the last source.
    bool isInComposite = false;
    for (const InputBinding& binding : m_bindings) {
        if (binding.kind == BindingKind::Composite && binding.path != "Dpad" && binding.path != "2DVector") {
            throw FormatException(fmt::format("\"{}\" is no composite.", binding.path));
        }
        if (binding.kind == BindingKind::Part && (!isInComposite || Source::DirectionOf(binding) == Source::Count)) {
            throw FormatException(fmt::format("The part \"{}\" belongs to no composite.", binding.name));
        }
        isInComposite = binding.kind == BindingKind::Composite || (isInComposite && binding.kind == BindingKind::Part);
    }
}

void InputAction::Enable() {
    if (!std::exchange(m_isEnabled, true)) {
        FindSources();
        m_isUnchecked = m_settings.hasInitialCheck;
        InputDevices::Running().Add(shared_from_this());
    }
}

void InputAction::Disable() {
    if (m_isEnabled) {
        // Comes first so that listeners to the cancellation still read the last value.
        // `m_wentUpIn` is left alone, so disabling a held action does not count as a release in
        // `WentUp`.
        Stop();
        m_isEnabled = false;
        m_isHeld = false;
        m_value = {};
        if (InputDevices::IsRunning()) {  // sheets may outlast the devices
            InputDevices::Running().Remove(*this);
        }
    }
}

bool InputAction::WentDown() const {
    return m_wentDownIn == Clock::FrameCount();
}

bool InputAction::WentUp() const {
    return m_wentUpIn == Clock::FrameCount();
}

void InputAction::FindSources() {
    m_sources.clear();
    const auto* const devices = m_filter->devices ? &*m_filter->devices : nullptr;
    for (const InputBinding& binding : m_bindings) {
        // The source is added even if the filter rejects the binding, so `back()` below is always
        // the one that a part belongs to. Parts are filtered one by one; the composite's own
        // groups play no role.
        if (binding.kind != BindingKind::Part) {
            m_sources.emplace_back(binding.holdSeconds, binding.kind == BindingKind::Composite);
        }
        if (binding.kind == BindingKind::Composite || !m_filter->Admits(binding)) {
            continue;
        }
        const std::size_t direction = binding.kind == BindingKind::Part ? Source::DirectionOf(binding) : 0;
        for (InputControl* const control : InputDevices::Running().Find(binding.path, devices)) {
            const bool isHeld = Type() == ActionType::Button ? control->value.IsPressed() : !control->value.IsAtRest();
            const bool isIgnored = !m_settings.hasInitialCheck && isHeld;
            m_sources.back().Add(direction, control, isIgnored);
        }
    }
}

void InputAction::Hear(const InputControl& control) {
    const Source* changed = nullptr;
    for (Source& source : m_sources) {
        // Each source must hear the change to update its flags, so the loop goes on after a match.
        if (source.Hear(control, Type() == ActionType::Button)) {
            changed = &source;
        }
    }
    if (changed) {
        // The strongest source need not be the changed one: if two bound keys are held and one is
        // released, the other keeps the action going without a cancellation.
        Take(Type() == ActionType::PassThrough ? *changed : *Strongest(), control.isGathered);
    }
}

void InputAction::PassFrame() {
    if (std::exchange(m_isUnchecked, false)) {
        if (const Source* const source = Strongest(); source && !source->Value().IsAtRest()) {
            Take(*source, false);
        }
    }
    // A press at 10 s with a hold time of 3 s is due at 13 s; a release at 12 s resets the time in
    // `Stop`, and only the cancellation follows. Resetting it before the event makes each hold
    // perform once.
    if (m_performAt <= Clock::UnscaledTime() + Clock::Tolerance) {
        m_performAt = Never;
        Raise(ActionPhase::Performed);
    }
}

/// The first of equals; null without bindings.
const InputAction::Source* InputAction::Strongest() const {
    const auto strongest =
        std::ranges::max_element(m_sources, {}, [](const Source& source) { return source.Value().Strength(); });
    return strongest == m_sources.end() ? nullptr : &*strongest;
}

void InputAction::Take(const Source& source, bool isGathered) {
    const float holdSeconds = source.holdSeconds;  // a listener may enable the action anew
    // Stored before any event is raised, so a listener that reads the action gets the new value.
    const InputValue before = std::exchange(m_value, source.Value());
    const bool wasHeld = std::exchange(m_isHeld, m_value.IsPressed());
    if (m_isHeld != wasHeld) {
        (m_isHeld ? m_wentDownIn : m_wentUpIn) = Clock::FrameCount();
    }

    const bool isOn = Type() == ActionType::Button ? m_isHeld : !m_value.IsAtRest();
    if (Type() == ActionType::PassThrough) {
        Raise(ActionPhase::Performed);
    } else if (!isOn) {
        Stop();
    } else if (!m_isStarted) {
        Start(holdSeconds);
    } else if (Type() == ActionType::Value && (isGathered || m_value != before)) {
        // Gathered controls perform even if the value is the same: two equal wheel movements in a
        // row are still two movements.
        Raise(ActionPhase::Performed);
    }
}

void InputAction::Start(float holdSeconds) {
    m_isStarted = true;
    m_performAt = holdSeconds > 0 ? Clock::UnscaledTime() + holdSeconds : Never;
    Raise(ActionPhase::Started);
    // A listener to the start may have disabled the action, which clears `m_isStarted`; then
    // nothing is performed. With a hold time, `PassFrame` performs it later.
    if (m_isStarted && m_performAt == Never) {
        Raise(ActionPhase::Performed);
    }
}

void InputAction::Stop() {
    // Cleared before the event, so a listener that disables the action does not cancel it twice.
    if (std::exchange(m_isStarted, false)) {
        m_performAt = Never;
        Raise(ActionPhase::Cancelled);
    }
}

// A listener's failure must not keep the rest of the frame's input from the others.
void InputAction::Raise(ActionPhase phase) {
    Guarded([&] { m_events[static_cast<std::size_t>(phase)].Publish({this, phase, m_value}); });
}

}  // namespace Host
