// Switches and variables, the storyline, and what holds for all commands.
#include "content/Content.h"
#include "engine/core/data/BaseDataGameStates.h"
#include "engine/core/data/VelinAddress.h"
#include "engine/core/sequences/BaseCommand.h"
#include "engine/core/values/ParamVelinValueTarget.h"
#include "engine/state/DataStoryline.h"
#include "game/save_state/DataStorylineSet.h"

namespace ContentCheck {
namespace {

using namespace Fennic::Velin;

/// The switches and variables that the tables declare.
class Declared {
public:
    explicit Declared(Content& content) : m_content(content) {
        for (const std::string scope : {"Global", "File", "Local", "Evt"}) {
            Add<DataGameSwitches>("SwitchData" + scope);
            Add<DataGameVariables>("VariableData" + scope);
        }
    }

    /// `source` is the name of a source of values, such as "StateFile". Index 0 is what a field has that is left out.
    void Require(StateParameterType type, const std::string& source, int index, const Place& place) const {
        constexpr std::string_view State = "State";
        const std::string kind = type == StateParameterType::Switch ? "SwitchData" : "VariableData";
        const auto table =
            source.starts_with(State) ? m_tables.find(kind + source.substr(State.size())) : m_tables.end();
        if (index > 0 && table != m_tables.end() && !table->second.contains(index)) {
            m_content.Report(place, fmt::format("No table with the label {} declares {}.", table->first, index));
        }
    }

private:
    template <class Table>
    void Add(const std::string& label) {
        auto& files = m_tables[label];
        for (const auto& [table, place] : m_content.Labelled<Table>(label)) {
            for (const auto& row : table.Params) {
                if (row && !files.try_emplace(row->Index, place.file).second) {
                    m_content.Report(place, fmt::format("{} declares {} already.", files[row->Index], row->Index));
                }
            }
        }
    }

    Content& m_content;
    std::map<std::string, std::map<int, std::string>> m_tables;  // by label: the file that declares each index
};

CONTENT_RULE(SwitchesAndVariablesAreDeclared) {
    const Declared declared(content);
    for (const auto& [target, place] : content.All<ParamVelinValueTarget>()) {
        if (target.SourceTypeSecondary == 0) {  // the other kinds are the engine's own, such as the time played
            declared.Require(target.StateType, Host::EnumText(target.SourceType), target.Index, place);
        }
    }
    for (const auto& [target, place] : content.All<ParamVelinValueWriteTarget>()) {
        declared.Require(target.StateType, Host::EnumText(target.SourceType), target.Index, place);
    }
    for (const auto& [preset, place] : content.All<Fennic::Solvane::Data::DataStorylineFlagSetParam>()) {
        for (const int index : preset.FlagIDList) {
            declared.Require(StateParameterType::Switch, "StateFile", index, place / "FlagIDList");
        }
    }
    for (const auto& [preset, place] : content.All<Fennic::Solvane::Data::DataStorylineVariableSetParam>()) {
        for (const int index : preset.VariableIDList) {
            declared.Require(StateParameterType::Variable, "StateFile", index, place / "VariableIDList");
        }
    }
}

CONTENT_RULE(StorylinesHaveTheirLabel) {
    const auto known = content.Labelled<DataStoryline>("VelinStoryline");
    for (const auto& [storyline, place] : content.All<DataStoryline>()) {
        if (!std::ranges::count(known, &storyline, [](const auto& each) { return &each.value; })) {
            content.Report(place, "The story leaves it out: its catalogue needs the label VelinStoryline.");
        }
    }
}

CONTENT_RULE(NodesLeadSomewhere) {
    const auto nodes = content.All<ParamStoryline>();
    for (const auto& [node, place] : nodes) {
        if (node.StoryProcessMode == StoryProcessModeType::SequenceBased &&
            !content.HasAsset(VelinAddress::GetAddressSequence(node.SequenceIndex))) {
            content.Report(place, fmt::format("There is no sequence {}.", node.SequenceIndex));
        }
        for (const int next : node.NextTarget) {
            if (next != -1 &&
                !std::ranges::count(nodes, next, [](const auto& each) { return each.value.SequenceIndex; })) {
                content.Report(place / "NextTarget", fmt::format("There is no node {}.", next));
            }
        }
    }
}

CONTENT_RULE(CommandsNameTheirVersion) {
    for (const auto& [command, place] : content.All<BaseCommand>()) {
        if (command.SerializeVersion() != command.CommandVersion()) {
            content.Report(place, fmt::format("It needs \"m_serializeVersion\": {}.", command.CommandVersion()));
        }
    }
}

}  // namespace
}  // namespace ContentCheck
