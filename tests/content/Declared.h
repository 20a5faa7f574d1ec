// The switches and variables that the tables declare. One that no table declares is kept in no saved game, and the
// start of a chapter does not reset it.
#pragma once

#include "content/Content.h"
#include "engine/core/data/BaseDataGameStates.h"

#include <map>

namespace ContentCheck {

class Declared {
public:
    /// Also reports every number that is declared twice.
    explicit Declared(Content& content) : m_content(content) {
        for (const std::string scope : {"Global", "File", "Local", "Evt"}) {
            Add<Fennic::Velin::DataGameSwitches>("SwitchData" + scope);
            Add<Fennic::Velin::DataGameVariables>("VariableData" + scope);
        }
    }

    bool HasFileSwitch(int index) const { return m_tables.at("SwitchDataFile").contains(index); }
    bool HasFileVariable(int index) const { return m_tables.at("VariableDataFile").contains(index); }

    /// `source` is the name of a source of values, such as "StateFile". Index 0 is what a field has that is left out.
    void Require(Fennic::Velin::StateParameterType type, const std::string& source, int index,
                 const Place& place) const {
        constexpr std::string_view State = "State";
        const std::string kind = type == Fennic::Velin::StateParameterType::Switch ? "SwitchData" : "VariableData";
        const auto table =
            source.starts_with(State) ? m_tables.find(kind + source.substr(State.size())) : m_tables.end();
        if (index > 0 && table != m_tables.end() && !table->second.contains(index)) {
            const auto other = m_tables.find((kind == "SwitchData" ? "VariableData" : "SwitchData") +
                                             table->first.substr(kind.size()));
            m_content.Report(place, other->second.contains(index)
                                        ? fmt::format("{} is a {}: is its \"StateType\" missing?", index,
                                                      kind == "SwitchData" ? "variable" : "switch")
                                        : fmt::format("No table with the label {} declares {}.", table->first, index));
        }
    }

    void RequireFileSwitch(int index, const Place& place) const {
        Require(Fennic::Velin::StateParameterType::Switch, "StateFile", index, place);
    }

private:
    template <class Table>
    void Add(const std::string& label) {
        auto& files = m_tables[label];
        for (const auto& [table, place] : m_content.Labelled<Table>(label)) {
            for (std::size_t i = 0; i < table.Params.size(); ++i) {
                const auto& row = table.Params[i];
                if (row && !files.try_emplace(row->Index, place.file).second) {
                    m_content.Report(place / "Params" / i,
                                     fmt::format("{} declares {} already.", files[row->Index], row->Index));
                }
            }
        }
    }

    Content& m_content;
    std::map<std::string, std::map<int, std::string>> m_tables;  // by label: the file that declares each index
};

}  // namespace ContentCheck
