// Lines, switches and strings are used by their numbers and keys alone. So one that nobody uses often means that its
// user names a wrong number.
#include "content/Content.h"
#include "engine/commands/StateCommands.h"
#include "engine/commands/text/CommandText.h"
#include "engine/core/data/BaseDataGameStates.h"
#include "engine/core/values/ParamConditions.h"
#include "engine/text/tables/DataText.h"
#include "game/inventory/archive/DataArchive.h"
#include "game/save_state/DataStorylineSet.h"
#include "host/base/FindFiles.h"
#include "host/base/ReadText.h"
#include "host/content/JsonFile.h"
#include "host/content/ValueReader.h"
#include "host/services/Application.h"

#include <nlohmann/json.hpp>

namespace ContentCheck {
namespace {

using namespace Fennic::Velin;
using nlohmann::json;

/// How often each number and text stands in the content, apart from the tables of texts themselves.
struct Mentions {
    // Counts once, when it is built. The rules then subtract the mentions that do not count as a
    // use, which is why each rule builds its own copy.
    explicit Mentions(const Content& content) {
        for (const auto& [file, source] : content.Sources()) {
            if (!file.contains("/strings/")) {
                Count(*source);
            }
        }
    }

    // Walks the JSON recursively. For an object only the values are visited, so names of members
    // are not counted, and neither are fractions, booleans and null. An object with a non-empty
    // m_text is skipped together with everything inside it.
    void Count(const json& value) {
        if (value.is_number_integer()) {
            ++numbers[value.get<int>()];
        } else if (value.is_string()) {
            texts.insert(value.get<std::string>());
        } else if (value.is_structured() && Host::TextMember(value, "m_text").empty()) {
            std::ranges::for_each(value, [&](const json& each) { Count(each); });
        }
    }

    // A preset lists switches without being a use of them. Each entry was counted once as a
    // number, so each takes one away again, even if a list repeats it.
    void LeaveOutPresets(const Content& content) {
        for (const auto& [preset, place] : content.All<Fennic::Solvane::Data::DataStorylineFlagSetParam>()) {
            for (const int index : preset.FlagIDList) {
                --numbers[index];
            }
        }
    }

    // Subtracting can create an entry or push it below 0, so rules that subtract have to compare
    // with <= 0. StringsAreShown does not subtract, and may therefore ask just whether the number
    // is present.
    std::map<int, int> numbers;
    std::set<std::string> texts;
};

/// Finds, papers and facts are named by the switch that they set themselves.
CONTENT_RULE(SwitchesThatTheStoryAsksForAreSet) {
    // Works by elimination: of the mentions of a number, the declarations, reads, waits and
    // presets are taken away, and what is left should be whoever sets it. A switch that is
    // declared once, read twice and set once has 4 - 1 - 2 = 1 left. Without the setter it has 0
    // left and is reported. An unrelated equal number elsewhere can hide a report. The
    // subtractions must be finished before `require` is first called.
    Mentions mentions(content);
    for (const auto& [row, place] : content.All<ParamGameStateBoolData>()) {
        --mentions.numbers[row.Index];
    }
    for (const auto& [read, place] : content.All<ParamVelinValueTarget>()) {
        --mentions.numbers[read.Index];
    }
    for (const auto& [wait, place] : content.All<CommandWaitState>()) {
        --mentions.numbers[wait.Target.Index];
    }
    for (const auto& [line, place] : content.All<CommandText>()) {
        --mentions.numbers[line.ParamIndex];  // a line may have the number of a switch
    }
    mentions.LeaveOutPresets(content);
    const auto require = [&](const auto& value, const std::string& source, const Place& place) {
        // "State" at the start selects the sources that belong to the story, and the exact name
        // "StateGlobal" is taken out of them.
        const bool isOfStory =
            source != "StateGlobal" && source.starts_with("State");  // the program sets the global ones
        if (value.StateType == StateParameterType::Switch && isOfStory && mentions.numbers[value.Index] <= 0) {
            content.Report(place, fmt::format("Nobody sets the switch {}.", value.Index));
        }
    };
    for (const auto& [read, place] : content.All<ParamVelinValueTarget>()) {
        require(read, Host::EnumText(read.SourceType), place);
    }
    for (const auto& [wait, place] : content.All<CommandWaitState>()) {
        require(wait.Target, Host::EnumText(wait.Target.SourceType), place / "Target");
    }
}

CONTENT_RULE(SwitchesAreOnOrOff) {
    for (const auto& [comparison, place] : content.All<ParamConditionComparison>()) {
        const auto& [left, right] = std::tie(comparison.ConditionLeft, comparison.ConditionRight);
        // For a constant, Index holds the value itself and not the number of a switch. Comparing a
        // switch with the constant 2 is reported, while comparing it with another switch or
        // variable is not judged.
        if (left.StateType == StateParameterType::Switch && !left.IsConstant() && right.IsConstant() &&
            (right.Index < 0 || right.Index > 1)) {
            content.Report(place / "ConditionRight", fmt::format("A switch is 0 or 1, and never {}.", right.Index));
        }
    }
}

CONTENT_RULE(ConditionsCanHold) {
    for (const auto& [set, place] : content.All<BaseParamConditions>()) {
        std::map<std::string, int> wanted;  // by the label of the switch or variable
        // Only conditions joined by AND can contradict each other this way, as one true part is
        // enough for an OR. Without a list of comparisons this is false, and the loop below never
        // touches the missing list.
        const bool needsAll = set.Comparisons && set.JoinType == BaseParamConditions::ConditionJoinType::AND;
        for (std::size_t i = 0; needsAll && i < set.Comparisons->size(); ++i) {
            const auto& [left, comparison, right] =
                std::tie((*set.Comparisons)[i].ConditionLeft, (*set.Comparisons)[i].ConditionComparison,
                         (*set.Comparisons)[i].ConditionRight);
            // Only "variable equals constant" is judged. Contradictions that involve other
            // comparisons, such as greater or less, pass unnoticed.
            if (comparison != ComparisonType::Equal || left.IsConstant() || !right.IsConstant()) {
                continue;
            }
            // try_emplace keeps the first value wanted for a label and returns it. With "A equals
            // 1" and "A equals 2", the second comparison gets 1 back, differs from it, and is the
            // one reported.
            const int other = wanted.try_emplace(left.GetLabel(), right.Index).first->second;
            if (other != right.Index) {
                content.Report(
                    place / "Comparisons" / i,
                    fmt::format("This never holds: {} would have to be {} and {}.", left.Index, other, right.Index));
            }
        }
    }
}

/// Lines and switches of a chapter may have the same numbers.
CONTENT_RULE(LinesAreSpoken) {
    // Uses the same elimination as the rule for switches, but here the uses of numbers as switches
    // and variables are removed, writes included, so that what is left should be the mentions of
    // lines.
    Mentions mentions(content);
    const auto leaveOut = [&](const auto& records) {
        for (const auto& [record, place] : records) {
            --mentions.numbers[record.Index];
        }
    };
    leaveOut(content.All<ParamGameStateBoolData>());
    leaveOut(content.All<ParamGameStateIntData>());
    leaveOut(content.All<ParamVelinValueWriteTarget>());
    for (const auto& [read, place] : content.All<ParamVelinValueTarget>()) {
        // IsConstant decides whether Index is the number of a variable, which is taken away, or a
        // plain value, which stays counted.
        mentions.numbers[read.Index] -= read.IsConstant() ? 0 : 1;  // a constant may be the number of a line
    }
    mentions.LeaveOutPresets(content);
    for (const auto& [table, place] : content.All<DataScenarioText>()) {
        const json language = content.Source(place / "Language");
        // A table without a language counts as English. Tables of other languages are skipped, so
        // an unspoken line is not reported again for each translation.
        const bool isEnglish = language.is_null() || language == "English";
        for (std::size_t i = 0; isEnglish && i < table.Params.size(); ++i) {
            // Entries of the list may be null, and these are passed over.
            if (table.Params[i] && mentions.numbers[table.Params[i]->Index()] <= 0) {
                content.Report(place / "Params" / i, fmt::format("Nobody says line {}.", table.Params[i]->Index()));
            }
        }
    }
}

CONTENT_RULE(StringsAreShown) {
    Mentions mentions(content);
    for (const auto& [paper, place] : content.All<Fennic::Solvane::Archive::Domain::Object::ParamArchive>()) {
        // These keys come from the loaded papers, and those of the release conditions are put
        // together from a prefix and a number. A search through the strings of the content would
        // not find such a composed key, so it is added by hand.
        mentions.texts.insert({paper.TitleText().key, paper.BodyText().key});
        for (const auto& condition : paper.ReleaseConditionElements()) {
            mentions.texts.insert(
                fmt::format("{}{}", Fennic::Solvane::Archive::Domain::Const::ArchiveConst::RELEASE_CONDITION_PREFIX,
                            condition.Index()));
        }
    }
    // Keys may also be named in the source code, so its whole text is joined into one string to
    // search in. The path is relative to the working directory.
    std::string program;
    for (const std::string file : Host::FindFiles("src", "*.*")) {
        program += Host::ReadText(file);
    }
    if (program.empty()) {
        return;  // the test runs outside of the project, and cannot tell
    }
    for (const std::string file : Host::FindFiles(Host::Application::ContentFolder(), "strings/en.json")) {
        for (const auto& [table, texts] : Host::ReadJson(file).items()) {
            for (const auto& [key, text] : texts.items()) {
                const bool isNumber = key.find_first_not_of("0123456789") == key.npos;
                // A text counts as shown if its key stands in the content as a whole string, if it
                // consists of digits and that number occurs in the content, or if the source code
                // contains it. The key "120" is satisfied by the number 120. The search in the
                // source also accepts a key that is only part of a longer word, so short keys are
                // rarely reported.
                if (!mentions.texts.contains(key) && !(isNumber && mentions.numbers.contains(std::atoi(key.c_str()))) &&
                    !program.contains(key)) {
                    content.Report(Place{file} / table / key, "Nobody shows this text.");
                }
            }
        }
    }
}

}  // namespace
}  // namespace ContentCheck
