// Switches and variables, the storyline, and what holds for all commands.
#include "content/Declared.h"
#include "content/Numbers.h"
#include "engine/commands/StateCommands.h"
#include "engine/commands/StorylineCommands.h"
#include "engine/core/data/DataVelin.h"
#include "engine/core/data/VelinAddress.h"
#include "engine/core/sequences/BaseCommand.h"
#include "engine/core/values/ParamConditions.h"
#include "engine/state/DataStoryline.h"
#include "game/investigation/trial/props/TrialEntrySystem.h"
#include "game/memory_room/progress/DataDezuzad.h"
#include "game/save_state/SaveStateInstaller.h"

#include <nlohmann/json.hpp>

namespace ContentCheck {
namespace {

using namespace Fennic::Velin;
using Fennic::Solvane::SaveState::Infrastructure::SaveStateInstaller;
namespace Data = Fennic::Solvane::Data;

// Reads, writes and both kinds of presets are held against the same declarations, which are
// gathered once at the start.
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
    for (const auto& [preset, place] : content.All<Data::DataStorylineFlagSetParam>()) {
        for (const int index : preset.FlagIDList) {
            declared.RequireFileSwitch(index, place / "FlagIDList");
        }
    }
    for (const auto& [preset, place] : content.All<Data::DataStorylineVariableSetParam>()) {
        for (const int index : preset.VariableIDList) {
            // A preset has bare numbers, so the kind and the source that a target brings along are
            // written out here.
            declared.Require(StateParameterType::Variable, "StateFile", index, place / "VariableIDList");
        }
    }
}

// Checks what both kinds of presets have in common. `node` is the preset's ID; `numbers` and
// `values` are the lengths of its two lists, which must be equal: 3 numbers with 2 values are
// reported.
void RequirePreset(Content& content, int node, std::size_t numbers, std::size_t values, const Place& place) {
    if (numbers != values) {
        content.Report(place, fmt::format("It has {} numbers and {} values.", numbers, values));
    }
    // The chart also has branches, which are no nodes themselves.
    if (!std::ranges::count(content.All<ParamStoryline>(), node,
                            [](const auto& each) { return each.value.SequenceIndex; }) &&
        !std::ranges::count(content.All<Fennic::Solvane::MemoryRoom::ParamDezuzad>(), node,
                            [](const auto& each) { return each.value.SequenceId(); })) {
        // Either kind of node would do, so this is reached only when both counts are 0.
        content.Report(place / "ID", fmt::format("There is no node {}.", node));
    }
}

/// Reports each table of presets that the story's own list of them leaves out.
template <class Table>
void RequireListed(Content& content, std::string_view list) {
    // Tables are told apart by their address, so a second table with the same contents still
    // counts as left out.
    std::set<const Table*> listed;
    for (const auto& [installer, place] : content.All<SaveStateInstaller>()) {
        // `list` is the name of the installer's field as well as the text in the report, so it
        // must match the field exactly.
        for (const auto& table : FieldOf<std::vector<Host::Ref<Table>>>(installer, list)) {
            listed.insert(table.Get());
        }
    }
    for (const auto& [table, place] : content.All<Table>()) {
        if (!listed.contains(&table)) {
            content.Report(place, fmt::format("No {} has these presets, so nothing applies them.", list));
        }
    }
}

/// Only one preset of a node is applied.
template <class Preset>
void RequireOneForEachNode(Content& content) {
    std::map<int, std::string> files;
    for (const auto& [preset, place] : content.All<Preset>()) {
        // try_emplace keeps the first entry. When a second preset for node 7 comes, files[7] still
        // names the file of the first, and the report stands at the second.
        if (!files.try_emplace(preset.ID, place.file).second) {
            content.Report(place / "ID",
                           fmt::format("{} has a preset for node {} already.", files[preset.ID], preset.ID));
        }
    }
}

CONTENT_RULE(PresetsAreAppliedAsWritten) {
    // Flags and variables are separate tables, so a node may have one preset of each kind.
    RequireOneForEachNode<Data::DataStorylineFlagSetParam>(content);
    RequireOneForEachNode<Data::DataStorylineVariableSetParam>(content);
    for (const auto& [preset, place] : content.All<Data::DataStorylineFlagSetParam>()) {
        RequirePreset(content, preset.ID, preset.FlagIDList.size(), preset.FlagValues.size(), place);
    }
    for (const auto& [preset, place] : content.All<Data::DataStorylineVariableSetParam>()) {
        RequirePreset(content, preset.ID, preset.VariableIDList.size(), preset.VariableValues.size(), place);
    }
    RequireListed<Data::DataStorylineFlagSet>(content, "m_dataStorylineFlagSet");
    RequireListed<Data::DataStorylineVariableSet>(content, "m_dataStorylineVariableSet");
}

CONTENT_RULE(SwitchesAreComparedWithSomething) {
    for (const auto& [comparison, place] : content.All<ParamConditionComparison>()) {
        // The object alone can't tell a field that was left out from one written with its default
        // value, so the source is asked. The test for an object comes first because contains() is
        // also false for anything else, which would then be reported.
        if (comparison.ConditionLeft.StateType == StateParameterType::Switch &&
            !comparison.ConditionLeft.IsConstant() && comparison.ConditionComparison == ComparisonType::Equal &&
            content.Source(place).is_object() && !content.Source(place).contains("ConditionRight")) {
            content.Report(place,
                           "Without a ConditionRight this asks whether the switch is off. If that is meant, write "
                           "\"ConditionRight\": { \"Index\": 0 }; for on, { \"Index\": 1 }.");
        }
    }
    for (const auto& [wait, place] : content.All<CommandWaitState>()) {
        // As above, the source decides, since the loaded command looks the same with a written 0
        // as with nothing.
        if (wait.Target.StateType == StateParameterType::Switch && !content.Source(place).contains("Source")) {
            content.Report(place,
                           "Without a Source it waits until the switch is off. If that is meant, write \"Source\": "
                           "{ \"Index\": 0 }; for on, { \"Index\": 1 }.");
        }
    }
}

CONTENT_RULE(StorylinesHaveTheirLabel) {
    const auto known = content.Labelled<DataStoryline>("VelinStoryline");
    for (const auto& [storyline, place] : content.All<DataStoryline>()) {
        // The projection takes the address of each labelled row, so this asks for the very same
        // object and not for an equal one.
        if (!std::ranges::count(known, &storyline, [](const auto& each) { return &each.value; })) {
            content.Report(place, fmt::format("The story leaves it out: {} needs the label VelinStoryline.",
                                              content.RowOf(place)));
        }
    }
}

CONTENT_RULE(NodesLeadSomewhere) {
    // All numbers are collected before any is looked up, so a node may lead to one that comes
    // later in the content.
    Numbers nodes;
    // With -1 among the known numbers, a NextTarget of -1 is not reported as a missing node.
    nodes.Add(-1);
    for (const auto& [node, place] : content.All<ParamStoryline>()) {
        nodes.Add(node.SequenceIndex);
    }
    for (const auto& [node, place] : content.All<ParamStoryline>()) {
        // The order of the branches matters: once the first two have dealt with a scene that is
        // missing or out of place, the last one looks for a sequence only where no scene is named.
        // A SceneBased node with its scene passes all three.
        const bool hasScene = !node.TargetScene.empty();
        if (node.StoryProcessMode == StoryProcessModeType::SceneBased && !hasScene) {
            content.Report(place, "A SceneBased node needs its \"TargetScene\".");
        } else if (node.StoryProcessMode == StoryProcessModeType::SequenceBased && hasScene) {
            content.Report(place, "It plays a sequence: a \"TargetScene\" needs \"StoryProcessMode\": \"SceneBased\".");
        } else if (!hasScene && !content.HasAsset(VelinAddress::GetAddressSequence(node.SequenceIndex))) {
            content.Report(place, fmt::format("There is no sequence {}.", node.SequenceIndex));
        }
        for (const int next : node.NextTarget) {
            if (nodes.Lack(next)) {
                content.Report(place / "NextTarget", fmt::format("There is no node {}.", next));
            }
        }
    }
}

CONTENT_RULE(EndsOfTheStoryAreMeant) {
    std::set<int> followers;
    for (const auto& [node, place] : content.All<ParamStoryline>()) {
        followers.insert(node.NextTarget.begin(), node.NextTarget.end());
    }
    for (const auto& [node, place] : content.All<ParamStoryline>()) {
        // Only a node that another one leads to is asked, and only if the field is absent from its
        // source. An empty list that is written out counts as meant.
        if (followers.contains(node.SequenceIndex) && !content.Source(place).contains("NextTarget")) {
            content.Report(place, "The story ends here. If that is meant, write \"NextTarget\": [].");
        }
    }
}

/// The nodes that something starts: the new game, another node, a command, a trial's entry, or the chart, which offers
/// a chapter once a command has switched its number on.
std::set<int> StartedNodes(const Content& content) {
    std::set<int> started;
    for (const auto& [story, place] : content.All<DataVelin>()) {
        started.insert(story.SequenceNewGame);
    }
    for (const auto& [node, place] : content.All<ParamStoryline>()) {
        // A node that leads to itself does not start itself: node 5 with the followers 5 and 6
        // adds only 6.
        std::ranges::copy_if(node.NextTarget, std::inserter(started, started.end()),
                             [&](int next) { return next != node.SequenceIndex; });
    }
    for (const auto& [start, place] : content.All<CommandStorylineStart>()) {
        started.insert(start.TargetSequenceIndex);
    }
    for (const auto& [entry, place] : content.All<Props::Inspection::TrialEntrySystem>()) {
        started.insert(FieldOf<int>(entry, "m_sequenceIndex"));
    }
    for (const auto& [chapter, place] : content.All<Fennic::Solvane::MemoryRoom::ParamDezuzad>()) {
        started.insert(chapter.AltSequenceId());
    }
    for (const auto& [target, place] : content.All<ParamVelinValueWriteTarget>()) {
        // Only the index counts here: a target with the index 40 marks node 40 as started,
        // whatever value it writes.
        started.insert(target.Index);
    }
    return started;
}

CONTENT_RULE(NodesOfTheStoryAreReached) {
    const std::set<int> started = StartedNodes(content);
    for (const auto& [node, place] : content.All<ParamStoryline>()) {
        // It is enough that something names the node directly; no path from the new game is
        // followed. A node without followers is passed over, even if nothing starts it.
        if (!node.NextTarget.empty() && !started.contains(node.SequenceIndex)) {
            content.Report(place, fmt::format("Nobody gets here: write {} into the NextTarget of the node before it.",
                                              node.SequenceIndex));
        }
    }
}

CONTENT_RULE(CommandsNameTheirVersion) {
    for (const auto& [command, place] : content.All<BaseCommand>()) {
        // The numbers must be equal, so a version that is too high is reported like one that is
        // too low.
        if (command.SerializeVersion() != command.CommandVersion()) {
            content.Report(place, fmt::format("It needs \"m_serializeVersion\": {}.", command.CommandVersion()));
        }
    }
}

// Walks from each node over all that can follow it and reports the node if it comes back to itself
// and no way leads to an end. For 1 to 2 and 2 to 1, both are reported; if 2 also leads to 3,
// which has no followers, neither is.
CONTENT_RULE(StoriesCanEnd) {
    std::map<int, std::vector<int>> next;
    for (const auto& [node, place] : content.All<ParamStoryline>()) {
        next[node.SequenceIndex] = node.NextTarget;
    }
    for (const auto& [node, place] : content.All<ParamStoryline>()) {
        std::set<int> ahead;
        // This is a copy that serves as the stack of numbers still to visit, so the walk leaves
        // the node's own list as it is.
        std::vector<int> open = node.NextTarget;
        bool canEnd = open.empty();
        while (!open.empty()) {
            const int each = open.back();
            open.pop_back();
            // Each number is opened only once. Without this, the walk would never finish on a
            // circle.
            if (ahead.insert(each).second) {
                // For a number without a node, the map makes an empty list here, which the next
                // line takes for an end.
                std::ranges::copy(next[each], std::back_inserter(open));
                canEnd |= next[each].empty();  // so does a number without a node, which is reported itself
            }
        }
        // A node that leads into a circle but is not part of it is left out, so the report stands
        // only at nodes on the circle.
        if (!canEnd && ahead.contains(node.SequenceIndex)) {
            content.Report(place / "NextTarget", "From here the story goes round in a circle without an end.");
        }
    }
}

CONTENT_RULE(ScenesEndTheirNode) {
    for (const auto& [node, place] : content.All<ParamStoryline>()) {
        for (const Tree& tree : content.Trees()) {
            // A node without followers needs no call, as it has nothing to go on to. The call must
            // come from the scene's own file; one in another scene does not count. A name that
            // fits no scene brings no report here.
            if (tree.isScene && tree.name == node.TargetScene && !node.NextTarget.empty() &&
                std::ranges::none_of(content.Calls(), [&](const Call& call) {
                    return call.place.file == tree.place.file && call.operation == "RequestQuitSceneToStoryline";
                })) {
                content.Report(place / "TargetScene",
                               "No event of the scene calls RequestQuitSceneToStoryline, so the "
                               "node never ends.");
            }
        }
    }
}

}  // namespace
}  // namespace ContentCheck
