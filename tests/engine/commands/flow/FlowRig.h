// The engine with sequences of real commands, written as short texts. The first text is sequence 1:
//
//     FlowRig engine({"loop 2, a, end, call 2", "b"});
//     EXPECT_EQ(engine.Trace(1), "a a b");
//
// `FlowWords` below lists the words, and a test can add more. Any other word is a step, which writes its name into the
// trace (see Script.h). A "-" disables a command. `n` is file variable 3.
#pragma once

#include "engine/core/SequenceRig.h"
#include "engine/state/VelinStateController.h"

#include <regex>

namespace Fennic::Velin {

/// The JSON of each word's command. `@` stands for the rest of the text, and `<n>` for the variable.
using CommandWords = std::map<std::string, std::string>;

inline const CommandWords FlowWords = {
    {"if", R"("CommandLogicIf", "LogicConditions": {"Comparisons": [
        {"ConditionLeft": <n>, "ConditionRight": {"Index": @}}]})"},
    {"elsif", R"("CommandLogicElsif", "LogicConditions": {"Comparisons": [
        {"ConditionLeft": <n>, "ConditionRight": {"Index": @}}]})"},
    {"below", R"("CommandLogicWhile", "LogicConditions": {"Comparisons": [
        {"ConditionLeft": <n>, "ConditionComparison": "Lesser", "ConditionRight": {"Index": @}}]})"},
    {"else", R"("CommandLogicElse")"},
    {"end", R"("CommandLogicEndBlock")"},
    {"loop", R"("CommandLogicLoopSimple", "MaxLoopCount": @)"},
    {"break", R"("CommandLogicBreak")"},
    {"continue", R"("CommandLogicContinue")"},
    {"stop", R"("CommandLogicEnd")"},
    {"return", R"("CommandLogicEnd", "IsWriteReturnValue": true, "TargetReturnValue": @)"},
    {"label", R"("CommandLogicLabel", "LabelName": "@")"},
    {"jump", R"("CommandLogicJump", "MemberJumpDestinations": ["@"])"},
    {"switch", R"("CommandLogicJump", "MemberJumpDestinations": ["zero", "", "two"],
                  "IsBulkWithVariable": true, "TargetBulkVariable": <n>)"},
    {"call", R"("CommandLogicExternalSequence", "SourceIndex": @)"},
    {"note", R"("CommandNote")"},
    {"add", R"("CommandStateWriteAdvanced", "ManipulateOperand": "Add", "Target": <n>, "Source": {"Index": @})"},
};

/// A step that is also played in a hard skip, so the trace shows what the skip has passed.
class FlowStep final : public Scripts::Step {
    HOST_TYPE(FlowStep, Scripts::Step)
public:
    bool ProcessInHardSkip() const override { return true; }
};

struct FlowRig : SequenceRig {
    using Playing = Host::Task<int>;

    explicit FlowRig(const std::vector<std::string>& scripts, CommandWords words = {}, const std::string& nodes = "",
                     Platform::RigOptions options = {})
        : SequenceRig(ToContent(scripts, std::move(words)), nodes, WithSteps(std::move(options))) {}

    static int N() { return VelinManager::States()->GetFileVariable(3); }
    static void SetN(int value) { VelinManager::States()->SetFileVariable(3, value); }

    /// Returns a processor that is ready to play the sequence with these object references.
    std::shared_ptr<SequenceProcessor> Load(int index, SequenceProcessor::GameObjects objects = {}) {
        const auto processor = std::make_shared<SequenceProcessor>(
            Finish(VelinManager::Sequence()->RequestAdditionalSequenceAsync(index)));
        processor->SetGameObjectReference(std::move(objects));
        processor->RequestProcessAfterPreload();
        return processor;
    }

    /// Waits for the end of the run, and returns its trace. If it failed, the message follows after a "!".
    std::string Trace(const Playing& playing) {
        try {
            Finish(playing);
        } catch (const std::exception& failure) {
            trace += fmt::format("!{} ", failure.what());
        }
        return TakeTrace();
    }

    /// Plays the sequence with `n` at 0, and returns its trace.
    std::string Trace(int index) {
        SetN(0);
        return Trace(Load(index)->PlayAsync());
    }

    /// Returns the scripts of a table of test cases: case i becomes sequence i + 1.
    static std::vector<std::string> ScriptsOf(const auto& cases) {
        std::vector<std::string> scripts;
        for (const auto& each : cases) {
            scripts.emplace_back(each.script);
        }
        return scripts;
    }

private:
    static Platform::RigOptions WithSteps(Platform::RigOptions options) {
        options.types.push_back([](Host::TypeRegistry& types) { types.Add<FlowStep>(); });
        return options;
    }

    static std::string ToCommand(std::string line, const CommandWords& words) {
        const bool isDisabled = line.starts_with('-');
        line.erase(0, isDisabled);
        const std::string word = line.substr(0, line.find(' '));
        std::string json = fmt::format(R"("FlowStep", "Name": "{}")", line);
        if (words.contains(word)) {
            json = std::regex_replace(words.at(word), std::regex("@"), line.substr(line.find(' ') + 1));
            json = std::regex_replace(json, std::regex("<n>"), R"({"SourceType": "StateFile", "Index": 3})");
        }
        return fmt::format(R"({{"$type": {}, "m_isEnabled": {}}})", json, !isDisabled);
    }

    static Texts ToContent(const std::vector<std::string>& scripts, CommandWords words) {
        words.insert(FlowWords.begin(), FlowWords.end());
        Texts sequences;
        for (const std::string& script : scripts) {
            std::string list;
            std::istringstream lines(script);
            for (std::string line; std::getline(lines >> std::ws, line, ',');) {
                list += (list.empty() ? "" : ", ") + ToCommand(line, words);
            }
            sequences.emplace_back(std::ssize(sequences) + 1, R"("m_commandList": [)" + list + "]");
        }
        return sequences;
    }
};

}  // namespace Fennic::Velin
