// The input actions of the game and the keys and controls that trigger them, read from JSON. This folder reads
// keyboard, mouse, gamepads and controllers; most code uses it by the actions of such a sheet:
//
//     {"name": "InputNonVR",
//      "maps": [{"name": "Player",
//        "actions": [{"name": "Move", "type": "Value", "initialCheck": true}, {"name": "Quit", "type": "Button"}],
//        "bindings": [
//          {"action": "Move", "kind": "composite", "path": "Dpad"},
//          {"action": "Move", "kind": "part", "name": "up", "path": "<Keyboard>/w", "groups": "Keyboard&Mouse"},
//          {"action": "Quit", "path": "<Keyboard>/escape", "interaction": "Hold(duration=3)"}]}],
//      "schemes": [{"name": "Keyboard&Mouse", "devices": ["<Keyboard>"], "optional": ["<Mouse>"]}]}
//
//     const auto sheet = Host::ActionSheet::Parse(text);
//     sheet->Enable();
//     sheet->SetBindingMask("Keyboard&Mouse");
#pragma once

#include "host/input/InputAction.h"
#include "host/objects/Object.h"
#include "host/objects/types/Type.h"

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Host {

using InputActionPtr = std::shared_ptr<InputAction>;

/// A named group of actions that are enabled and disabled together.
class ActionMap {
public:
    ActionMap(std::string name, std::vector<InputActionPtr> actions)
        : m_name(std::move(name)), m_actions(std::move(actions)) {}

    const std::string& Name() const { return m_name; }
    const std::vector<InputActionPtr>& Actions() const { return m_actions; }

    /// Returns the action with this name, or empty. If it `isRequired`, a missing one is an error.
    InputActionPtr FindAction(std::string_view name, bool isRequired = false) const;

    void Enable();
    void Disable();

    /// Whether at least one of the actions is enabled.
    bool IsEnabled() const;

private:
    std::string m_name;
    std::vector<InputActionPtr> m_actions;
};

/// A set of devices that are used together. Bindings belong to it if they are in the group with its name.
struct ControlScheme {
    std::string name;
    std::vector<std::string> devices;
    std::vector<std::string> optionalDevices;
};

class ActionSheet : public Object {
    HOST_TYPE(ActionSheet, Object)

public:
    /// Reads a sheet from JSON. Throws `FormatException` if it is invalid.
    static std::shared_ptr<ActionSheet> Parse(std::string_view json);
    ~ActionSheet() override;

    void Enable();
    void Disable();

    /// Returns the map with this name, or empty. If it `isRequired`, a missing one is an error.
    std::shared_ptr<ActionMap> FindMap(std::string_view name, bool isRequired = false) const;

    /// Returns the actions of all maps.
    std::vector<InputActionPtr> Actions() const;
    bool Contains(const InputActionPtr& action) const;

    /// Finds an action by its name, by "Map/Action" or by its id. Returns empty if there is none; if it `isRequired`,
    /// that is an error.
    InputActionPtr FindAction(std::string_view nameOrId, bool isRequired = false) const;

    std::vector<InputBinding> Bindings() const;

    /// The first binding in a group: its action, and its index in the action's bindings. The action is empty if the
    /// group has no bindings.
    struct FoundBinding {
        InputActionPtr action;
        std::size_t index = 0;
    };
    FoundBinding FindBinding(std::string_view group) const;

    const std::vector<ControlScheme>& Schemes() const { return m_schemes; }

    /// The group of bindings in use. Bindings without a group always work; if the mask is empty, all do.
    void SetBindingMask(std::optional<std::string> group);

    /// The devices in use, such as "<Keyboard>". If empty, all are.
    const std::optional<std::vector<std::string>>& Devices() const { return m_filter->devices; }
    void SetDevices(std::optional<std::vector<std::string>> devices);

private:
    void SetFilter(BindingFilter filter);

    std::vector<std::shared_ptr<ActionMap>> m_maps;
    std::vector<ControlScheme> m_schemes;
    std::shared_ptr<BindingFilter> m_filter = std::make_shared<BindingFilter>();
};

}  // namespace Host
