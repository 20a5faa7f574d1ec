// Command sequences for tests, written as short texts:
//
//     Script script("if no, a, else, b, end, c");
//     script.Play(engine)                             // "b c"
//
// A word that is not listed below is a step, which writes its name into the trace. A "-" disables a command.
//
//     if yes|no, elsif yes|no, else, end              loop 3, break, break 1 (only the first time)
//     while yes (which counts as jumps)               label here, jump here, jump here 3 (only three times)
//     return 3 (and end there), fail, wait (a frame), hang (until it is cancelled), save (which nothing cuts short)
#pragma once

#include "BeforeEachTest.h"
#include "engine/EngineRig.h"
#include "engine/commands/flow/CommandLogicLabel.h"
#include "engine/core/sequences/ICommandContainer.h"
#include "engine/core/sequences/SequenceProcessor.h"
#include "engine/core/sequences/SequenceReader.h"

#include <map>
#include <sstream>

namespace Fennic::Velin {

/// The names of all steps that were played, each followed by a blank.
inline std::string trace;
inline const bool hasEmptyTrace = BeforeEachTest([] { trace.clear(); });

/// Returns the trace since the last call.
inline std::string TakeTrace() {
    std::string taken = std::exchange(trace, {});
    if (!taken.empty()) {
        taken.pop_back();
    }
    return taken;
}

namespace Scripts {

class Step : public BaseCommand {
    HOST_TYPE(Step, BaseCommand, HOST_FIELD(Name))
public:
    int CommandVersion() const override { return 0; }
    Host::Task<> PlayAsync(SequenceProcessor&, Host::CancellationToken token) override {
        trace += Name + " ";
        if (Name == "wait") {
            co_await Host::NextFrame(token);
        } else if (Name == "hang") {
            co_await Host::TaskSource<>().Async(token);
        } else if (Name == "save") {
            co_await Host::Frames(40);
        } else if (Name == "fail") {
            throw CommandException("It failed.");
        }
    }
    std::string Name;
};

class Logic : public BaseCommandLogic {
public:
    int CommandVersion() const override { return 0; }
};

class If : public Logic, public virtual ICommandIndenter {
public:
    explicit If(bool isMet) : m_isMet(isMet) {}
    bool CheckIndent(SequenceProcessor&) override {
        for (const ICommandIndenter* before = LastIndenterBeforeThis(); before;
             before = before->LastIndenterBeforeThis()) {
            if (before->LastCheckIndent()) {
                return false;
            }
        }
        return m_isMet;
    }

private:
    bool m_isMet;
};

/// The command for both "elsif" and "else".
class Elsif final : public If, public ICommandDeindenter {
public:
    using If::If;
};

class End final : public Logic, public ICommandDeindenter {};

class Loop final : public Logic, public ICommandLoopIndenter {
public:
    Loop(int passes, bool isCounted) : m_passes(passes), m_isCounted(isCounted) {}
    bool CheckIndent(SequenceProcessor&) override { return true; }
    bool IsCheckInfinity() const override { return m_isCounted; }
    bool CheckLoopOnDeindent(SequenceProcessor&) override {
        if (++m_passed < m_passes) {
            return true;
        }
        m_passed = 0;
        return false;
    }
    bool OnBreak(SequenceProcessor&) override {
        trace += "left ";
        m_passed = 0;
        return true;
    }

private:
    int m_passes;
    bool m_isCounted;
    int m_passed = 0;
};

/// A command that acts a limited number of times, and is skipped after that.
class Limited : public Logic {
public:
    explicit Limited(int times) : m_left(times) {}
    void ProcessLogic(SequenceProcessor& processor) final {
        if (m_left > 0) {
            --m_left;
            Do(processor);
        } else {
            processor.IncrementPointerLogic(*this);
        }
    }

private:
    virtual void Do(SequenceProcessor& processor) = 0;
    int m_left;
};

class Break final : public Limited {
    using Limited::Limited;
    void Do(SequenceProcessor& processor) override {
        for (;; processor.CurrentPointer().PopIndent()) {
            processor.JumpToNextDeindent();
            auto* const loop = dynamic_cast<ICommandLoopIndenter*>(processor.CurrentPointer().PeekIndent().Opener);
            if (loop) {
                loop->SetIsBreak(true);
                if (loop->OnBreak(processor)) {
                    return;
                }
            }
        }
    }
};

class Jump final : public Limited {
public:
    Jump(std::string label, int times) : Limited(times), m_label(std::move(label)) {}

private:
    void InternalOnSequenceLoaded(SequenceReader& reader) override { m_destination = reader.GetLabelPointer(m_label); }
    void Do(SequenceProcessor& processor) override { processor.SetSequencePointer(m_destination); }

    std::string m_label;
    ParamSequencePointer m_destination;
};

class Return final : public Logic {
public:
    explicit Return(int value) : m_value(value) {}
    void ProcessLogic(SequenceProcessor& processor) override {
        processor.SetReturnValue(m_value);
        processor.ForcePointerToEnd();
    }

private:
    int m_value;
};

inline std::shared_ptr<BaseCommand> Make(const std::string& word, const std::string& argument, int times) {
    const bool isYes = argument == "yes";
    const auto number = [&] { return std::stoi(argument); };
    const std::map<std::string, std::function<std::shared_ptr<BaseCommand>()>> kinds = {
        {"if", [&] { return std::make_shared<If>(isYes); }},
        {"elsif", [&] { return std::make_shared<Elsif>(isYes); }},
        {"else", [&] { return std::make_shared<Elsif>(true); }},
        {"end", [&] { return std::make_shared<End>(); }},
        {"loop", [&] { return std::make_shared<Loop>(number(), false); }},
        {"while", [&] { return std::make_shared<Loop>(1'000'000, true); }},
        {"break", [&] { return std::make_shared<Break>(argument.empty() ? 1'000'000 : number()); }},
        {"jump", [&] { return std::make_shared<Jump>(argument, times); }},
        {"return", [&] { return std::make_shared<Return>(number()); }},
        {"label",
         [&] {
             auto label = std::make_shared<CommandLogicLabel>();
             label->LabelName = argument;
             return label;
         }},
    };
    if (const auto kind = kinds.find(word); kind != kinds.end()) {
        return kind->second();
    }
    auto step = std::make_shared<Step>();
    step->Name = word;
    return step;
}

}  // namespace Scripts

/// A parsed script. It is also a command container, like a sequence component of a scene.
struct Script : ICommandContainer {
    explicit Script(const std::string& text) {
        std::istringstream commands(text);
        for (std::string command; std::getline(commands >> std::ws, command, ',');) {
            const bool isDisabled = command.starts_with('-');
            std::istringstream words(command.substr(isDisabled));
            std::string word, argument;
            int times = 1'000'000;
            words >> word >> argument >> times;
            list.push_back(Scripts::Make(word, argument, words ? times : 1'000'000));
            list.back()->SetIsEnabled(!isDisabled);
        }
    }

    std::string SequenceName() const override { return "Script"; }
    int ScenarioTextIndex() const override { return 7; }
    ParamVelinValueTarget InputValueOnPlay() const override { return {}; }
    CommandListSource CommandList() const override { return {.List = list}; }

    /// Returns a processor that has loaded this script.
    std::shared_ptr<SequenceProcessor> Load(EngineRig& engine) {
        auto processor = std::make_shared<SequenceProcessor>();
        engine.Finish(processor->LoadFromCommandContainerAsync(*this));
        return processor;
    }

    ListOfCommands list;
};

}  // namespace Fennic::Velin
