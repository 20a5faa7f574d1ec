// The switches and variables that the tables declare. One that no table declares is kept in no saved game, and the
// start of a chapter does not reset it.
#pragma once

#include "content/Content.h"
#include "content/Numbers.h"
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

    bool HasFileSwitch(int index) const { return !m_tables.at("SwitchDataFile").numbers.Lack(index); }
    bool HasFileVariable(int index) const { return !m_tables.at("VariableDataFile").numbers.Lack(index); }

    /// `source` is the name of a source of values, such as "StateFile". Index 0 is what a field has that is left out.
    void Require(Fennic::Velin::StateParameterType type, const std::string& source, int index,
                 const Place& place) const {
        constexpr std::string_view State = "State";
        const std::string kind = type == Fennic::Velin::StateParameterType::Switch ? "SwitchData" : "VariableData";
        const auto table =
            source.starts_with(State) ? m_tables.find(kind + source.substr(State.size())) : m_tables.end();
        if (index > 0 && table != m_tables.end() && table->second.numbers.Lack(index)) {
            const auto other = m_tables.find((kind == "SwitchData" ? "VariableData" : "SwitchData") +
                                             table->first.substr(kind.size()));
            m_content.Report(place, other->second.files.contains(index)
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
        auto& [files, numbers] = m_tables[label];
        for (const auto& [table, place] : m_content.Labelled<Table>(label)) {
            for (std::size_t i = 0; i < table.Params.size(); ++i) {
                const auto& row = table.Params[i];
                if (row && !numbers.Add(row->Index)) {
                    m_content.Report(place / "Params" / i,
                                     fmt::format("{} declares {} already.", files[row->Index], row->Index));
                } else if (row) {
                    files[row->Index] = place.file;
                }
            }
        }
    }

    struct DeclaredNumbers {
        std::map<int, std::string> files;  // which declare them
        Numbers numbers;
    };

    Content& m_content;
    std::map<std::string, DeclaredNumbers> m_tables;  // by label
};

}  // namespace ContentCheck
