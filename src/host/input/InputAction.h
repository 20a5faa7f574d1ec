// Something that the player can do, such as opening the menu, independent of the key or control that triggers it:
//
//     m_menu->PerformedAsObservable().Subscribe([this] { ToggleMenu(); }).AddTo(this);
//     const auto direction = m_move->Read<glm::vec2>();
//
// An `ActionSheet` lists the actions and what they are bound to.
#pragma once

#include "host/input/InputValue.h"
#include "host/objects/types/Enum.h"
#include "host/streams/Stream.h"

#include <array>
#include <cstdint>
#include <limits>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace Host {

struct InputControl;

/// When an action is performed.
///
/// | type          | started             | performed                               | cancelled         |
/// |---------------|---------------------|-----------------------------------------|-------------------|
/// | `Button`      | at the press        | at the press, or after the hold time    | at the release    |
/// | `Value`       | when it leaves zero | at each change of the strongest binding | on return to zero |
/// | `PassThrough` |                     | at each change of any control           |                   |
HOST_ENUM(ActionType, Button, Value, PassThrough)

enum class ActionPhase { Started, Performed, Cancelled };

/// A composite combines several controls into one value, such as four keys into a direction. The parts that follow it
/// name these controls.
HOST_ENUM(BindingKind, Binding, Composite, Part)

struct InputBinding {
    std::string action;
    std::string name;    // for a part: "up", "down", "left" or "right"
    std::string path;    // "<Keyboard>/w"
    std::string groups;  // separated by semicolons; if empty, the binding belongs to all groups
    float holdSeconds = 0.0f;
    BindingKind kind = BindingKind::Binding;

    bool IsIn(std::string_view group) const;
};

/// Selects the bindings in use, by their group and device.
struct BindingFilter {
    std::optional<std::string> group;
    std::optional<std::vector<std::string>> devices;  // such as "<Keyboard>"

    bool Admits(const InputBinding& binding) const { return !group || binding.groups.empty() || binding.IsIn(*group); }
};

class InputAction;

struct ActionEvent {
    const InputAction* action;  // valid only during the call
    ActionPhase phase;
    InputValue value;

    template <class T>
    T Read() const {
        return value.As<T>();
    }
};

class InputAction : public std::enable_shared_from_this<InputAction> {
public:
    struct Settings {
        std::string name;
        std::string id;
        ActionType type = ActionType::Button;
        bool hasInitialCheck = false;  // also reacts to controls that are already held when the action is enabled
    };

    /// Throws `FormatException` for invalid composites and parts.
    InputAction(Settings settings, std::vector<InputBinding> bindings, std::shared_ptr<const BindingFilter> filter);

    /// Creates an action outside of any sheet for a single control, such as "<Mouse>/scroll".
    InputAction(std::string name, std::string path, ActionType type = ActionType::Button);
    ~InputAction();

    const std::string& Name() const { return m_settings.name; }
    const std::string& Id() const { return m_settings.id; }
    ActionType Type() const { return m_settings.type; }
    const std::vector<InputBinding>& Bindings() const { return m_bindings; }

    bool IsEnabled() const { return m_isEnabled; }
    void Enable();

    /// Disables the action. If it has started, it is cancelled.
    void Disable();

    /// Whether the action is held, and whether it was pressed or released in this frame. For a press shorter than a
    /// frame, both `WentDown` and `WentUp` are true.
    bool IsHeld() const { return m_isHeld; }
    bool WentDown() const;
    bool WentUp() const;

    template <class T>
    T Read() const {
        return m_value.As<T>();
    }

    Observable<ActionEvent> StartedAsObservable() const { return Events(ActionPhase::Started); }
    Observable<ActionEvent> PerformedAsObservable() const { return Events(ActionPhase::Performed); }
    Observable<ActionEvent> CancelledAsObservable() const { return Events(ActionPhase::Cancelled); }

private:
    friend class InputDevices;

    /// A binding, or a composite with its parts, and the controls that it reads.
    class Source;

    void Hear(const InputControl& control);
    void PassFrame();

    void CheckComposites() const;
    void FindSources();
    const Source* Strongest() const;
    void Take(const Source& source, bool isGathered);
    void Start(float holdSeconds);
    void Stop();
    void Raise(ActionPhase phase);
    const Subject<ActionEvent>& Events(ActionPhase phase) const { return m_events[static_cast<std::size_t>(phase)]; }

    static constexpr double Never = std::numeric_limits<double>::infinity();

    const Settings m_settings;
    const std::vector<InputBinding> m_bindings;
    const std::shared_ptr<const BindingFilter> m_filter;
    std::vector<Source> m_sources;

    InputValue m_value;
    double m_performAt = Never;  // the real time, in seconds, at which a held button is performed
    std::int64_t m_wentDownIn = -1;
    std::int64_t m_wentUpIn = -1;
    bool m_isEnabled = false;
    bool m_isUnchecked = false;  // true until the first frame after enabling
    bool m_isHeld = false;
    bool m_isStarted = false;
    std::array<Subject<ActionEvent>, 3> m_events;
};

}  // namespace Host
