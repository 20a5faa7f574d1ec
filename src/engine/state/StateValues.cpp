/*
 * Reads and writes the switches and variables of one scope, and lists them for loops and debug
 * texts. A switch that is off has no entry, and a missing variable reads as 0, so both containers
 * can stay absent until there is something to store. The setters report changes by comparing with
 * that default or with the stored entry.
 */
#include "engine/state/StateValues.h"

#include "engine/state/TableOf.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <map>

namespace Fennic::Velin {

namespace {

/// Returns the name of a switch or variable for debug texts. All scopes take it from the global table, even if they
/// have their own.
template <class Table>
std::string NameOf(Host::Ref<Table> DataVelin::* member, int index) {
    const auto table = TableOf(member);
    // A missing table, dictionary or row ends in the placeholder name below, so dumps also work
    // without the data.
    const auto row = table && table->DictParams ? table->DictParams->Find(index) : nullptr;
    return row ? row->DisplayName : "???";
}

}  // namespace

int StateValues::GetVariable(int index) const {
    if (!Variables) {
        return 0;
    }
    const auto found = Variables->find(index);
    return found == Variables->end() ? 0 : found->second;
}

bool StateValues::SetSwitch(int index, bool flag) {
    if (!flag) {
        // Switching off erases the entry, and counts as a change only if there was one.
        return Switches && Switches->erase(index) > 0;
    }
    if (!Switches) {
        Switches.emplace();
    }
    return Switches->insert(index).second;
}

bool StateValues::SetVariable(int index, int value) {
    if (!Variables) {
        if (value == 0) {
            // A missing variable already reads as 0, so no map is created for it.
            return false;
        }
        Variables.emplace();
    }
    const auto [variable, isNew] = Variables->try_emplace(index, value);
    // try_emplace leaves an existing value alone, so exchange can compare it: writing 5 over 3
    // gives true, writing 5 over 5 gives false.
    return isNew || std::exchange(variable->second, value) != value;
}

void StateValues::CleanVariables() {
    if (Variables) {
        std::erase_if(*Variables, [](const auto& variable) { return variable.second == 0; });
    }
}

std::vector<int> StateValues::SwitchesOn() const {
    std::vector<int> indexes;
    if (Switches) {
        indexes.assign(Switches->begin(), Switches->end());
        std::ranges::sort(indexes);
    }
    return indexes;
}

std::vector<int> StateValues::VariablesInUse() const {
    std::vector<int> indexes;
    if (Variables) {
        for (const auto& [index, value] : *Variables) {
            if (value != 0) {
                indexes.push_back(index);
            }
        }
        std::ranges::sort(indexes);
    }
    return indexes;
}

std::string StateValues::DumpSwitches() const {
    std::vector<std::string> texts;
    for (const int index : SwitchesOn()) {
        texts.push_back(fmt::format("[{}:{}]", index, NameOf(&DataVelin::GlobalSwitches, index)));
    }
    return fmt::format("{}", fmt::join(texts, ","));
}

std::string StateValues::DumpVariables() const {
    std::vector<std::string> texts;
    if (Variables) {
        // The copy into an ordered map sorts by index. Unlike VariablesInUse, this also shows
        // entries that hold 0.
        for (const auto& [index, value] : std::map(Variables->begin(), Variables->end())) {
            texts.push_back(fmt::format("[{}:{} = {}]", index, NameOf(&DataVelin::GlobalVariables, index), value));
        }
    }
    return fmt::format("{}", fmt::join(texts, ", "));
}

}  // namespace Fennic::Velin
