// Switches and variables by number: what every scope of the story's state consists of.
//
//     values.SetSwitch(7, true);                      // true, because that changed it
//     values.GetVariable(3);                          // 0 until somebody writes another value
#pragma once

#include <optional>
#include <string>
#include <tuple>
#include <unordered_map>
#include <unordered_set>
#include <vector>

namespace Fennic::Velin {

struct SwitchChange {
    int Index;
    bool Flag;
    friend bool operator==(const SwitchChange&, const SwitchChange&) = default;
};

struct VariableChange {
    int Index;
    int Value;
    friend bool operator==(const VariableChange&, const VariableChange&) = default;
};

class StateValues {
public:
    bool GetSwitch(int index) const { return Switches && Switches->contains(index); }
    int GetVariable(int index) const;

    /// Both tell whether the value changed. The first 0 of a variable counts as a change once others exist.
    bool SetSwitch(int index, bool flag);
    bool SetVariable(int index, int value);

    /// Forgets all variables that are 0.
    void CleanVariables();

    /// Those that are on, and those that are not 0, in ascending order: copies, for walks that write.
    std::vector<int> SwitchesOn() const;
    std::vector<int> VariablesInUse() const;

    /// For the debug screen.
    std::string DumpSwitches() const;
    std::string DumpVariables() const;

    // Hashed, because conditions read them every frame. Absent until the first switch is turned on, and until the first
    // variable gets a value other than 0.
    std::optional<std::unordered_set<int>> Switches;
    std::optional<std::unordered_map<int, int>> Variables;

    static constexpr auto PackedFields = std::tuple(&StateValues::Switches, &StateValues::Variables);
};

}  // namespace Fennic::Velin
