// The list of what the player can do and with which keys, read from JSON:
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

/// Actions that are switched on and off together.
class ActionMap {
public:
    ActionMap(std::string name, std::vector<InputActionPtr> actions)
        : m_name(std::move(name)), m_actions(std::move(actions)) {}

    const std::string& Name() const { return m_name; }
    const std::vector<InputActionPtr>& Actions() const { return m_actions; }

    /// Empty when there is none, which is an error when `isRequired`.
    InputActionPtr FindAction(std::string_view name, bool isRequired = false) const;

    void Enable();
    void Disable();

    /// Is any of its actions enabled?
    bool IsEnabled() const;

private:
    std::string m_name;
    std::vector<InputActionPtr> m_actions;
};

/// The devices that belong together. The group of its bindings has its name.
struct ControlScheme {
    std::string name;
    std::vector<std::string> devices;
    std::vector<std::string> optionalDevices;
};

class ActionSheet : public Object {
    HOST_TYPE(ActionSheet, Object)

public:
    /// Throws `FormatException` for what is no sheet.
    static std::shared_ptr<ActionSheet> Parse(std::string_view json);
    ~ActionSheet() override;

    void Enable();
    void Disable();

    const std::vector<std::shared_ptr<ActionMap>>& Maps() const { return m_maps; }

    /// Empty when there is none, which is an error when `isRequired`.
    std::shared_ptr<ActionMap> FindMap(std::string_view name, bool isRequired = false) const;

    /// Those of all maps.
    std::vector<InputActionPtr> Actions() const;
    bool Contains(const InputActionPtr& action) const;

    /// By name, by "Map/Action" or by id. Empty when there is none, which is an error when `isRequired`.
    InputActionPtr FindAction(std::string_view nameOrId, bool isRequired = false) const;

    std::vector<InputBinding> Bindings() const;

    /// The first binding of a group: its place among those of its action. The action is empty when there is none.
    struct FoundBinding {
        InputActionPtr action;
        std::size_t index = 0;
    };
    FoundBinding FindBinding(std::string_view group) const;

    const std::vector<ControlScheme>& Schemes() const { return m_schemes; }

    /// Leaves only the bindings of that group and those without any.
    const std::optional<std::string>& BindingMask() const { return m_filter->group; }
    void SetBindingMask(std::optional<std::string> group);

    /// Leaves only these devices, such as "<Keyboard>".
    const std::optional<std::vector<std::string>>& Devices() const { return m_filter->devices; }
    void SetDevices(std::optional<std::vector<std::string>> devices);

private:
    void SetFilter(BindingFilter filter);

    std::vector<std::shared_ptr<ActionMap>> m_maps;
    std::vector<ControlScheme> m_schemes;
    std::shared_ptr<BindingFilter> m_filter = std::make_shared<BindingFilter>();
};

}  // namespace Host
