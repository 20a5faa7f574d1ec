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

    /// Both return whether the value changed. Setting a new variable to 0 counts as a change if there are others
    /// already.
    bool SetSwitch(int index, bool flag);
    bool SetVariable(int index, int value);

    /// Removes the entries of all variables that are 0.
    void CleanVariables();

    /// The numbers of the switches that are on, and of the variables that are not 0, in ascending order. These are
    /// copies, so a loop over them may write.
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
